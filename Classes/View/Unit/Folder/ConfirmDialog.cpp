#include "Classes/View/Unit/Folder/ConfirmDialog.h"

#include "Classes/View/Dialog/DialogParts.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"

using Dialog = UnitDisposalView::ConfirmDialog;

Dialog* Dialog::showDialog(const Vector<ThumbnailViewModel*>& units, const std::string& text,
                           const Answered& answered) {
    auto* dialog = engine::make<ConfirmDialog>(units, text, answered);
    if (!dialog) return nullptr;
    dialog->setDialogType(DialogType::OKCancel);
    dialog->show();
    return dialog;
}

bool Dialog::init(const Vector<ThumbnailViewModel*>& units, const std::string& text,
                  const Answered& answered) {
    constexpr float kWidth = 528, kGap = 20;
    constexpr UnitRows kUnits{5, Size(95, 95), 0.85f, 475, 0, 285};
    auto report = [answered](DialogLayerBase*, ButtonID button) {
        if (answered) answered(button);
    };
    if (!DialogLayer::init("", nullptr, nullptr, report)) return false;
    setCloseButtonVisible(false);
    setBackgroundColor(engine::Color4B(255, 255, 255, 204));
    auto* label = dialogText(text);
    Node* list = dialogUnits(units, kUnits);
    const float textHeight = label->getContentSize().height;
    label->setPosition(kWidth / 2, textHeight / 2);
    list->setPosition((kWidth - kUnits.width) / 2, textHeight + kGap);
    auto* content = Node::create();
    content->setContentSize(Size(kWidth, textHeight + 2 * kGap + list->getContentSize().height));
    content->addChild(list);
    content->addChild(label);
    setContent(content);
    return true;
}
