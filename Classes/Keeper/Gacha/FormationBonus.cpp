#include "Classes/Keeper/Answer/RewardRecord.h"
#include "Classes/Keeper/Gacha/FormationBonusModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"

#include <algorithm>

using Quorvane::DateTime;
using Quorvane::Fields;
using Bonus = GachaKeeper::FormationBonusModel;

namespace {

bool isOpen(const Fields& record) {
    const DateTime now = DateTime::now(true);
    return DateTime::fromString(record.text("start_date")) <= now &&
           now <= DateTime::fromString(record.text("end_date"));
}

void addQuest(std::vector<int>& ids, int id) {
    const bool isKnown = std::find(ids.begin(), ids.end(), id) != ids.end();
    if (!isKnown && AreaModel::create(id)) ids.push_back(id);
}

}  // namespace

Bonus* Bonus::create() {
    auto* bonus = new Bonus;
    bonus->autorelease();
    return bonus;
}

void GachaKeeper::getFormationBonus() {
    auto done = [this](const Fields& answer) {
        if (answer.number("gacha_id") != model->getId()) return failed(&Delegate::failGetFormationBonus)(0);
        Bonus* bonus = Bonus::create();
        for (const Fields& record : answer.list("bonuses")) {
            if (!isOpen(record)) continue;
            if (GiftItemModel* reward = readReward(record.part("bonus"))) bonus->bonusItems.pushBack(reward);
            for (const Fields& unit : record.list("units"))
                bonus->unitBonusFrameCounts[unit.number("character_id")] = unit.number("bonus_frame_count");
            for (const Fields& quest : record.list("quests"))
                addQuest(bonus->questIds, quest.number("quest_id"));
        }
        formationBonus = bonus;
        if (delegate) delegate->successGetFormationBonus();
    };
    ask("gacha/unit_formation_bonus", {{"gacha_id", model->getId()}}, done,
        failed(&Delegate::failGetFormationBonus));
}
