#include "Classes/Battle/View/Dialog/ConfirmGameOverLayer.h"

#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/text/Label.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;

ConfirmGameOverLayer* ConfirmGameOverLayer::showResetGiveupDialog(const Callback& callback) {
    return show({"BUTTON_TURN_RESET", "BUTTON_GIVEUP"}, callback);
}

ConfirmGameOverLayer* ConfirmGameOverLayer::showContinueGiveupDialog(const Callback& callback) {
    return show({"BUTTON_CONTINUE", "BUTTON_GIVEUP"}, callback);
}

ConfirmGameOverLayer* ConfirmGameOverLayer::showResetContinueGiveupDialog(const Callback& callback) {
    return show({"BUTTON_TURN_RESET", "BUTTON_CONTINUE", "BUTTON_GIVEUP"}, callback);
}

ConfirmGameOverLayer* ConfirmGameOverLayer::show(std::initializer_list<const char*> buttons,
                                                 const Callback& callback) {
    auto dialog = RefPtr<ConfirmGameOverLayer>::adopt(new ConfirmGameOverLayer);
    if (!dialog->init("", nullptr, nullptr, callback)) return nullptr;
    std::string captions[3];
    std::string* caption = captions;
    for (const char* key : buttons) *caption++ = Quorvane::Localized::textOf("BattleScene", key);
    dialog->setDialogType(buttons.size() == 3 ? DialogType::ThreeButton : DialogType::TwoButton, captions[0],
                          captions[1], captions[2]);
    dialog->setTextAliment();
    engine::pooled(dialog);
    dialog->DialogLayerBase::show(nullptr);
    auto* question =
        CCBManager::getInstance()->readFile<UILayer>("asset/interface/ui/duv_FailedDialogItem_.ccbi");
    if (question) dialog->setContent(question);
    return dialog;
}

void ConfirmGameOverLayer::setTextAliment() {
    for (const char* name : {"labLeftBtn2", "labRightBtn2", "labLeftBtn3", "labCenterBtn3", "labRightBtn3"}) {
        auto* label = layout->GetUIComponentAtAll<engine::Label>(name);
        if (label) label->setAlignment(engine::HAlign::center);
    }
}
