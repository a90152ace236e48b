#include "Classes/Battle/View/Party/SkillDialogLayer.h"

#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/String.h"

namespace Battle {
namespace {

std::string dialogText(const char* key) {
    return Quorvane::Localized::textOf("DialogLayer", key);
}

}  // namespace

SkillDialogLayer* SkillDialogLayer::create(UnitNode* unit) {
    Model* model = unit->GetModel();
    int needed = model->GetValue<int>("max_skill_point");
    bool isReady = needed > 0 && model->GetValue<int>("skill_point") >= needed;
    std::string text = Quorvane::String::format(
        model->GetValue<std::string>("name"),
        Quorvane::Localized::textOf("BattleScene", isReady ? "SKILL_READY" : "SKILL_NOT_READY"));

    auto dialog = RefPtr<SkillDialogLayer>::adopt(new SkillDialogLayer);
    SkillDialogLayer* self = dialog;
    auto answered = [self](auto*, ButtonID button) {
        if (self->closed) self->closed();
        if (button == Yes && self->invoke) self->invoke(self->unitNode);
    };
    if (!dialog->init(text, nullptr, nullptr, answered)) return nullptr;
    if (isReady) {
        dialog->setDialogType(DialogType::YesNo, dialogText("BUTTON_YES"), dialogText("BUTTON_NO"), "");
    } else {
        dialog->setDialogType(DialogType::OK, dialogText("BUTTON_OK"), "", "");
    }
    dialog->setBackgroundColor(engine::Color4B(0, 0, 0, 150));
    dialog->unitNode = unit;
    dialog->retain();
    dialog->autorelease();
    return dialog;
}

}  // namespace Battle
