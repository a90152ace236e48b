#include "Classes/View/TotalWar/Enemy/TotalWarRewardDialogLayer.h"

#include "Classes/View/Dialog/BossRewardColumn.h"
#include "Classes/models/TotalWar/TotalWarCollectModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "platform/engine/base/Make.h"

namespace {

constexpr const char* kTexts = "TotalWar";

std::string experienceText(int experience) {
    if (experience <= 0) return Quorvane::Localized::textOf(kTexts, "RECEIVED_EXPERIENCE");
    return Quorvane::String::format(Quorvane::Number::separate(experience), "%s EXP");
}

}  // namespace

TotalWarRewardDialogLayer* TotalWarRewardDialogLayer::showDialog(TotalWarCollectModel* collect,
                                                                 const Callback& callback,
                                                                 const engine::Color4B& background,
                                                                 Node* owner) {
    auto* dialog = engine::make<TotalWarRewardDialogLayer>(collect, background, callback);
    if (!dialog) return nullptr;
    dialog->setDialogType(DialogType::OK, Quorvane::Localized::textOf(kTexts, "DIALOG_CLOSE"), "", "");
    dialog->show(nullptr, owner);
    return dialog;
}

bool TotalWarRewardDialogLayer::init(TotalWarCollectModel* collect, const engine::Color4B& background,
                                     const Callback& callback) {
    if (!BossRewardDialogLayer::init(createContents(collect), background, callback)) return false;
    if (collect->getStartRank() != collect->getEndRank())
        announceRank(kTexts, collect->getStartRank(), collect->getEndRank());
    return true;
}

Node* TotalWarRewardDialogLayer::createContents(TotalWarCollectModel* collect) {
    BossRewardColumn column("View/TotalWar/TotalWar_RewardDialog_list.ccbi",
                            "View/TotalWar/TotalWar_RewardDialog_ltem.ccbi");
    column.addSum(collect->getPoints(), collect->getChips(), collect->getItems());
    column.addRewards("MVP", collect->getChips(), collect->getItems());
    if (collect->shouldShowExperience()) {
        column.addReason("discover", false);
        column.addExperience(experienceText(collect->getExperience()));
    }
    column.addPoints("attack", collect->getPoints());
    return column.finish();
}
