#include "Classes/View/Dialog/SelectorDialogLayer.h"

#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/Quorvane/View/List/SelectBox.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "platform/engine/base/Make.h"

bool SelectorDialogLayer::init(const Items& items, const Picked& picked) {
    RefPtr<Quorvane::SelectBox> box = Quorvane::SelectBox::create(items, nullptr);
    auto answered = [box, picked](DialogLayerBase*, ButtonID button) {
        if (button == Button1 && picked) picked(box->getSelectedItem());
    };
    if (!DialogLayer::init("", nullptr, nullptr, answered)) return false;
    // The list stands where the message would, and is measured like one.
    RefPtr<Node> message = messageLabel;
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
