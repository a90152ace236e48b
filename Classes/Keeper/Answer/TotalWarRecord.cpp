#include "Classes/Keeper/Answer/TotalWarRecord.h"

#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/TotalWar/TotalWarCorpsListModel.h"
#include "Classes/models/TotalWar/TotalWarModel.h"
#include "Classes/models/TotalWar/TotalWarSettingModel.h"

namespace {

void setCount(const std::string& code, int count) {
    if (ItemModel* item = My::itemOf(code)) item->setCount(count);
}

}  // namespace

void readTotalWar(const Quorvane::Fields& record, TotalWarModel& enemy) {
    const struct {
        const char* name;
        long long TotalWarModel::*figure;
    } figures[] = {{"player_total_war_discovery_id", &TotalWarModel::discoveryId},
                   {"max_damage", &TotalWarModel::maxDamage},
                   {"hp", &TotalWarModel::hp},
                   {"max_hp", &TotalWarModel::maxHp},
                   {"total_damage", &TotalWarModel::totalDamage}};
    for (const auto& [name, figure] : figures) {
        if (record.has(name)) enemy.*figure = record.bigNumber(name);
    }
    if (record.has("count")) enemy.attackCount = record.number("count");
    if (record.has("character_id")) enemy.characterId = record.number("character_id");
    if (record.has("color")) enemy.color = static_cast<int>(UnitModel::toColor(record.text("color")));
    if (const auto date = record.date("open_date")) enemy.openDate = *date;
    if (record.isList("corps")) My::TotalWarCorpsList()->setCorpsFromResponse(record.values("corps"));
    const TotalWarSettingModel* rules = TotalWarSettingModel::getInstance();
    if (record.has("overkill_item_count"))
        setCount(rules->getOverKillItemCode(), record.number("overkill_item_count"));
    if (record.has("reattack_item_count"))
        setCount(rules->getReattackItemCode(), record.number("reattack_item_count"));
}
