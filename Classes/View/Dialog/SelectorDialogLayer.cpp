/*
 * Puts a select box of texts into the common dialog in place of its message, and passes on the
 * selected text if the first button is the answer. Both show functions build the dialog through
 * init and differ only in the type that present sets before showing. The select box keeps the
 * selection; the cards behind its rows only mirror it.
 */
#include "Classes/View/Dialog/SelectorDialogLayer.h"

#include "libs/Quorvane/View/Button.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/Quorvane/View/List/SelectBox.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/NineSlice.h"

#include <memory>

namespace {

// Its rows become cards, the chosen one with a rim.
RefPtr<Quorvane::SelectBox> makeRows(const SelectorDialogLayer::Items& items) {
    constexpr float kWidth = 400, kHeight = 64, kGap = 8;
    // Shared, because the box gets its callback before there are cards, and the callback still
    // needs them after this function has returned.
    auto cards = std::make_shared<std::vector<Node*>>();
    const auto mark = [items, cards](const std::string& chosen) {
        for (std::size_t i = 0; i < cards->size(); ++i) (*cards)[i]->setVisible(items[i] == chosen);
    };
    RefPtr<Quorvane::SelectBox> box = Quorvane::SelectBox::create(items, mark);
    std::vector<Quorvane::Button*> buttons;
    // Gathered before any card is added, since adding children would disturb a walk over them.
    for (Node* child : box->getChildren()) {
        if (auto* button = dynamic_cast<Quorvane::Button*>(child)) buttons.push_back(button);
    }
    const auto addCard = [&](const char* picture, float y) {
        auto* card = engine::NineSlice::create(picture);
        card->setContentSize(Size(kWidth, kHeight));
        card->setPosition(kWidth / 2, y);
        box->addChild(card, -1);
        return card;
    };
    float y = kHeight / 2;
    for (Quorvane::Button* button : buttons) {  // from the last item up
        button->setContentSize(Size(kWidth, kHeight));
        button->setPosition(kWidth / 2, y);
        addCard("00_common/card.png", y);
        // Goes in at the front, so the cards end up in the order of items, by which mark finds
        // them. Added after the plain card at the same depth, it covers that one while visible.
        cards->insert(cards->begin(), addCard("00_common/card_Chosen.png", y));
        y += kHeight + kGap;
    }
    // For three items y ends at 248, and 248 - 32 - 8 = 208: three rows of 64 and two gaps of 8.
    box->setContentSize(Size(kWidth, y - kHeight / 2 - kGap));
    mark(box->getSelectedItem());
    return box;
}

}  // namespace

bool SelectorDialogLayer::init(const Items& items, const Picked& picked) {
    RefPtr<Quorvane::SelectBox> box = makeRows(items);
    auto answered = [box, picked](DialogLayerBase*, ButtonID button) {
        if (button == Button1 && picked) picked(box->getSelectedItem());
    };
    if (!DialogLayer::init("", nullptr, nullptr, answered)) return false;
    // The list stands where the message would, and is measured like one.
    RefPtr<Node> message = messageLabel;
    // The reference taken above keeps the label alive should the scroll view let go of it here.
    scrollView->setContainer(box);
    contents->addChild(message);
    messageLabel->setContentSize(box->getContentSize());
    setDialogSize(Size(528, 370));
    return true;
}

SelectorDialogLayer* SelectorDialogLayer::present(SelectorDialogLayer* dialog, DialogType type,
                                                  Node* parent) {
    if (!dialog) return nullptr;
    dialog->setDialogType(type);
    dialog->show(parent);
    return dialog;
}

SelectorDialogLayer* SelectorDialogLayer::showOkDialog(const Items& items, const Picked& picked,
                                                       Node* parent) {
    return present(engine::make<SelectorDialogLayer>(items, picked), DialogType::OneButton, parent);
}

SelectorDialogLayer* SelectorDialogLayer::showOkCancelDialog(const Items& items, const Picked& picked,
                                                             Node* parent) {
    return present(engine::make<SelectorDialogLayer>(items, picked), DialogType::TwoButton, parent);
}
