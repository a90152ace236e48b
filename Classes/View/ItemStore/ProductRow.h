#pragma once

namespace Drelm::Framework::UI {
class UILayer;
}
class ItemStoreProductModel;
class StoreHoldings;

// A row of an exchange store: what a product is, costs, and until when; how much of it the player has, and
// whether he can have more.
void fillProductRow(Drelm::Framework::UI::UILayer* row, ItemStoreProductModel* product,
                    StoreHoldings& holdings);

// What a product is, in a dialog with a node for each kind. A set has a picture of its own, or none.
void showProduct(Drelm::Framework::UI::UILayer* layout, const ItemStoreProductModel& product);
