#pragma once

#include "Classes/View/Dialog/StandInDialog.h"

class GiftItemModel;

// Offers one thing, with its picture and a description.
// Stand-in: the title alone shows, and nothing is bought.
class ItemTradeDialog : public DialogLayer {
public:
    enum BUTTON_STATES { Refused, Accepted };
    using Result = std::function<void(ItemTradeDialog* dialog, BUTTON_STATES answer)>;

    static ItemTradeDialog* showOKDialog(Node* owner, GiftItemModel* model, const std::string& title,
                                         const std::string& description, const Result& result) {
        return showStandInDialog<ItemTradeDialog>(title, nullptr, [result](auto* dialog, auto) {
            if (result) result(static_cast<ItemTradeDialog*>(dialog), Refused);
        });
    }
    static ItemTradeDialog* showYesNoDialog(Node* owner, GiftItemModel* model, const std::string& title,
                                            const std::string& description, const Result& result) {
        return showOKDialog(owner, model, title, description, result);
    }
};
