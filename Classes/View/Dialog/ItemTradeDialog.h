/*
 * Declares a dialog that offers an item with one button or with two, and tells a callback whether
 * the player took it. The show methods build, fill and show it in one call, and return null if it
 * can't be built. The setters need an init() that has succeeded.
 */
#pragma once

#include "Classes/View/Dialog/DialogLayer.h"

class GiftItemModel;

// Offers one thing, with its picture and a description.
class ItemTradeDialog : public DialogLayer {
public:
    // Refused stands for each button other than OK and Yes.
    enum BUTTON_STATES { Refused, Accepted };
    using Result = std::function<void(ItemTradeDialog* dialog, BUTTON_STATES answer)>;

    static ItemTradeDialog* showOKDialog(Node* owner, GiftItemModel* model, const std::string& title,
                                         const std::string& description, const Result& result);
    static ItemTradeDialog* showYesNoDialog(Node* owner, GiftItemModel* model, const std::string& title,
                                            const std::string& description, const Result& result);
    bool init(const Result& result);

    void setModel(GiftItemModel* model);  // nothing for null
    void setItemTitle(const std::string& text);
    void setDescription(const std::string& text);

private:
    static ItemTradeDialog* make(GiftItemModel* model, const std::string& title,
                                 const std::string& description, const Result& result);

    // Both are set by init(); the label lies inside the layout.
    Drelm::Framework::UI::UILayer* offer = nullptr;
    Quorvane::MultiColorLabel* description = nullptr;
};
