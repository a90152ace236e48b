#include "Classes/Keeper/Answer/RewardRecord.h"

#include "platform/engine/base/Log.h"

GiftItemModel* readReward(const Quorvane::Fields& record) {
    std::string type = record.text("type");
    GiftItemModel* reward = GiftItemModel::create(
        type, record.number("value"), record.number("count"), record.number("level"),
        record.number("hp_plus"), record.number("attack_plus"), record.number("defense_plus"),
        record.number("heal_plus"), record.number("limit_plus"), record.number("skill_level"),
        record.number("bug"), record.number("potential_points"), record.number("potential_bug"));
    if (reward->getType() != GiftType::None) return reward;
    engine::log(engine::LogPriority::warning, "answer", "no reward \"%s\" %d", type.c_str(),
                record.number("value"));
    return nullptr;
}
