#include "Classes/Keeper/Coop/RoomFilter.h"

#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"

using engine::lookup;
using Store = TemporaryStoreModel;
using Invitation = BattleInformationModel::InvitationMode;

namespace {

// Null where the player has switched it off, or never chose.
const Store* stored() {
    return Store::getBoolForKey("ROOM_FILTER_ENABLED", false) ? Store::create("ROOM_FILTER_DATA") : nullptr;
}

bool isFast(const engine::ValueMap& chosen) {  // older ones don't say
    return !chosen.count("filter_battle_speed") || lookup(chosen, "filter_battle_speed").asBool();
}

}  // namespace

std::map<std::string, std::string> RoomFilter::searchProperties(const BattleInformationModel& battle) {
    const Store* filter = battle.getInvitationMode() == Invitation::Public ? stored() : nullptr;
    if (!filter || Store::getBoolForKey("ROOM_PASSWORD_ENABLED", false)) return {};
    const engine::ValueMap chosen = filter->getValueAsMap();
    const std::string rank = std::to_string(battle.getMyOwnModel()->getPlayerRank());
    std::map<std::string, std::string> properties;
    // The last of those that are on counts.
    for (const auto& [name, property, value] : {std::tuple<const char*, const char*, const char*>{
                                                    "filter_near_rank", "seekOptionRank", rank.c_str()},
                                                {"filter_rare5", "seekOptionRare", "5"},
                                                {"filter_rare6", "seekOptionRare", "6"},
                                                {"filter_level", "seekOptionLevel", "1"},
                                                {"filter_skill_level", "seekOptionSkillLevel", "1"},
                                                {"filter_bug30", "seekOptionBug", "30"},
                                                {"filter_bugmax", "seekOptionBugMax", "1"}}) {
        if (lookup(chosen, name).asBool()) properties[property] = value;
    }
    const engine::ValueMap& colors = lookup(chosen, "filter_color").asMap();
    if (lookup(colors, "filter_all").asBool()) return properties;
    int sum = 0;
    for (const auto& [name, value] :
         {std::pair("filter_red", 1), {"filter_green", 2}, {"filter_blue", 4}, {"filter_yellow", 8}}) {
        if (lookup(colors, name).asBool()) sum += value;
    }
    properties["seekOptionColor"] = std::to_string(sum);
    return properties;
}

float RoomFilter::battleSpeed() {
    const Store* filter = stored();
    return !filter || isFast(filter->getValueAsMap()) ? 2 : 1;
}

void RoomFilter::writeSwitches(const BattleInformationModel& battle, CoopPlayerModel* host) {
    const engine::ValueMap chosen = stored() ? stored()->getValueAsMap() : engine::ValueMap();
    const bool isInvited = battle.getInvitationMode() == Invitation::Line;
    host->setEnableLobbyChat(isInvited || lookup(chosen, "filter_lobby_chat").asBool());
    host->setEnableBattleSpeed(isFast(chosen));
}
