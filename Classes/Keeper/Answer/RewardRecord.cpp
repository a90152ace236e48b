#include "Classes/Keeper/Answer/RewardRecord.h"

#include "platform/engine/base/Log.h"

using Quorvane::Fields;

GiftItemModel::Numbers readRewardNumbers(const Fields& record, const std::string& prefix) {
    return {record.number(prefix + "value"),
            record.number(prefix + "count"),
            record.number("level"),
            record.number("hp_plus"),
            record.number("attack_plus"),
            record.number("defense_plus"),
            record.number("heal_plus"),
            record.number("limit_plus"),
            record.number("skill_level"),
            record.number("bug"),
            record.number("potential_points"),
            record.number("potential_bug")};
}

GiftItemModel* readReward(const Fields& record, const std::string& prefix) {
    const std::string type = record.text(prefix + "type");
    GiftItemModel* reward = GiftItemModel::create();
    reward->initItem(type, readRewardNumbers(record, prefix));
    if (reward->getType() != GiftType::None) return reward;
    engine::log(engine::LogPriority::warning, "answer", "no reward \"%s\" %d", type.c_str(),
                record.number(prefix + "value"));
    return nullptr;
}
