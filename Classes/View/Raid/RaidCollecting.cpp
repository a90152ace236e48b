#include "Classes/View/Raid/RaidCollecting.h"

#include "Classes/View/Raid/RaidRewardDialogLayer.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"

using Bonus = RaidCollectModel::AccessionBonus;
using Quorvane::Number;

namespace {

constexpr engine::Color4B kNoVeil(0, 0, 0, 0), kVeil(255, 255, 255, 204);

std::string text(const char* key) {
    return Quorvane::Localized::textOf("RaidBossListView", key);
}

std::string messageOf(const Bonus& bonus) {
    std::string message;
    const char* key = bonus.kind == Bonus::DefeatedEnemies ? "PRE_DEFEATED_REWARDS"
                      : bonus.kind == Bonus::Points        ? "PRE_POINT_REWARDS"
                                                           : nullptr;
    if (key) message = Quorvane::String::format(Number::separate(bonus.threshold), text(key));
    for (const std::string& title : bonus.rewardTitles) message += "\n【" + title + "】";
    return message + "\n" + text("SUF_REWARDS");
}

void showMilestones(const Vector<Bonus*>& bonuses, std::size_t next) {
    if (next >= bonuses.size()) return;
    auto* dialog =
        DialogLayer::showOneButtonDialog(messageOf(*bonuses[next]), text("DIALOG_CLOSE"),
                                         [bonuses, next](auto*, auto) { showMilestones(bonuses, next + 1); });
    if (dialog) dialog->setBackgroundColor(kNoVeil);
}

void giveHeader(DialogLayer* dialog) {
    if (!dialog) return;
    dialog->setHeaderVisible(true);
    dialog->setHeaderTitle(text("RAID_FINISH_REWARD"));
    dialog->setBackgroundColor(kNoVeil);
}

}  // namespace

void showRaidRewards(RaidCollectModel* rewards) {
    if (!rewards->isWin()) return showRaidConsolation(rewards->getLinks());
    const Vector<Bonus*> bonuses = rewards->getAccessionBonus();
    giveHeader(RaidRewardDialogLayer::showDialog(
        rewards, [bonuses](auto*, auto) { showMilestones(bonuses, 0); }, kVeil));
}

void showRaidConsolation(int links) {
    giveHeader(DialogLayer::showOneButtonDialog(Number::format(links, text("DIALOG_LOOSE_LINKS")),
                                                text("DIALOG_CLOSE"), nullptr));
}
