#pragma once

namespace Drelm::Framework::UI {
class UILayer;
}
class ItemStoreModel;

// A row of the list of exchange stores, "View/ShopView_ListItem.ccbi": until when it is open, what it takes
// and how much of that the player has, and whether it has something that he hasn't seen yet.
void fillStoreRow(Drelm::Framework::UI::UILayer* row, const ItemStoreModel& store);

// It closes within five days.
bool isClosingSoon(const ItemStoreModel& store);

// Some hide from players who have nothing of what their products cost.
bool isStoreListed(const ItemStoreModel& store);
bool hasUnseenProducts(const ItemStoreModel& store);
