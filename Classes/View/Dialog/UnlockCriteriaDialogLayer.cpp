/*
 * Shows a locked feature's criteria with two buttons, the first of which leads to the place that
 * opens it. The answer callback runs the challenge first and the caller's close function second,
 * so a transition has already been requested when the caller hears of it.
 */
#include "Classes/View/Dialog/UnlockCriteriaDialogLayer.h"

#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/models/Guide/UnlockContentsModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/base/Make.h"

namespace {

constexpr int kFirstGuideQuest = 53, kLastGuideQuest = 57;  // cleared by guide missions

}  // namespace

UnlockCriteriaDialogLayer* UnlockCriteriaDialogLayer::showDialog(UnlockContentsModel* feature, Node* parent,
                                                                 bool replace) {
    // Takes its own reference, as the answer comes long after showDialog has returned and the
    // caller may have let go of the feature.
    auto answered = [feature = RefPtr<UnlockContentsModel>(feature), replace](auto* dialog, ButtonID button) {
        if (button == Button1) challenge(feature, replace);
        // Looked up only now, which is why setCloseCallback can be called after the dialog is
        // shown.
        const auto closed = static_cast<UnlockCriteriaDialogLayer*>(dialog)->closed;
        if (closed && (button == Button1 || button == Button2)) closed();
    };
    auto* dialog =
        engine::make<UnlockCriteriaDialogLayer>(feature->getUnlockCriteriaText(), nullptr, nullptr, answered);
    if (!dialog) return nullptr;
    auto text = [](const char* key) { return Quorvane::Localized::textOf("DefaultTransition", key); };
    dialog->setDialogType(DialogType::TwoButton, text("CAPTION_CHALLENGE"), text("CAPTION_CANCEL"), "");
    dialog->show(parent);
    return dialog;
}

void UnlockCriteriaDialogLayer::challenge(UnlockContentsModel* feature, bool replace) {
    const int quest = feature->getAreaId();
    // Both ends belong to the range: 53 and 57 open the guide missions, 52 and 58 go on to the
    // stage's area.
    if (quest >= kFirstGuideQuest && quest <= kLastGuideQuest)
        return DefaultTransition::transitTo(TransitViews::GuideMission, {replace});
    StageModel* stage = StageModel::create(quest, feature->getStageId(), nullptr);
    if (stage) DefaultTransition::transitTo(stage->getArea(), nullptr, {replace});
}
