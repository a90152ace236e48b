#pragma once

namespace Drelm::Framework::UI {
class UILayer;
}
namespace Quorvane {
class PurchaseModel;
}

// Fills "View/Shop_BuyItem.ccbi": what is sold for money, what comes along, for how long and how often.
// Dialogs also tell what it costs else.
void showProductRow(Drelm::Framework::UI::UILayer* row, const Quorvane::PurchaseModel& product,
                    bool withOriginalPrice = false);
