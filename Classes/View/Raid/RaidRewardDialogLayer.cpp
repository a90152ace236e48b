#include "Classes/View/Raid/RaidRewardDialogLayer.h"

#include "Classes/View/Dialog/BossRewardColumn.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Raid/RaidCollectModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "platform/engine/base/Make.h"

namespace {

constexpr const char* kTexts = "RaidRewardDialogLayer";

std::string experienceText(const RaidCollectModel& model) {
    if (model.getHostExperience() < 1) return Quorvane::Localized::textOf(kTexts, "RECEIVED_EXPERIENCE");
    if (model.getStartRank() >= PlayerModel::getRankMax()) return "EXP : -";
    return Quorvane::String::format(Quorvane::Number::separate(model.getHostExperience()), "%s EXP");
}

void addDiscovery(BossRewardColumn& column, RaidCollectModel& model) {
    if (model.getChipsDiscovery() <= 0 && model.getItemsDiscovery().empty()) return;
    column.addReason("discover");
    if (model.isMy() && model.shouldShowExperience()) column.addExperience(experienceText(model));
    column.addReceived(model.getChipsDiscovery(), model.getItemsDiscovery());
}

}  // namespace

RaidRewardDialogLayer* RaidRewardDialogLayer::showDialog(RaidCollectModel* model, const Callback& callback,
                                                         const engine::Color4B& color) {
    auto* dialog = engine::make<RaidRewardDialogLayer>(model, color, callback);
    if (!dialog) return nullptr;
    dialog->setDialogType(DialogType::OK, Quorvane::Localized::textOf("RaidBossListView", "DIALOG_CLOSE"), "",
                          "");
    dialog->show();
    return dialog;
}

bool RaidRewardDialogLayer::init(RaidCollectModel* model, const engine::Color4B& color,
                                 const Callback& answered) {
    if (!BossRewardDialogLayer::init(createContents(model), color, answered)) return false;
    if (model->isMy() && model->getHostExperience() >= 1 && model->getStartRank() != model->getEndRank())
        announceRank(kTexts, model->getStartRank(), model->getEndRank());
    return true;
}

Node* RaidRewardDialogLayer::createContents(RaidCollectModel* model) {
    const int bonus = model->getPointsInviteBonus();
    BossRewardColumn column("View/RaidQuest_RewardDialog_list.ccbi", "View/RaidQuest_RewardDialog_ltem.ccbi");
    column.addSum(
        model->getPointsDamage() + model->getPointsRemainingMinutes() + static_cast<long long>(bonus),
        model->getChipsMvp() + model->getChipsSemiMvp() + model->getChipsDiscovery() +
            model->getChipsParticipation(),
        model->getItems());
    column.addRewards("MVP", model->getChipsMvp(), model->getItemsMvp());
    column.addRewards("semiMVP", model->getChipsSemiMvp(), {});
    addDiscovery(column, *model);
    if (bonus > 0) column.addPoints("FriendBonus", bonus);
    column.addPoints("time", model->getPointsRemainingMinutes());
    column.addRewards("joined", model->getChipsParticipation(), model->getItemsParticipation());
    column.addPoints("attack", model->getPointsDamage());
    return column.finish();
}
