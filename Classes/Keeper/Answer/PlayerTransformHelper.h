#pragma once

#include "libs/Quorvane/Network/Fields.h"

class PlayerModel;
class RaidAreaModel;

// Balances that many answers carry, written into the signed-in player's record. What a block doesn't name
// stays.
class PlayerTransformHelper {
public:
    static void transformPolygons(const Quorvane::Fields& answer);  // "polygons": the four kinds
    // "stamina": energy, and the time to the next point. Into a record that may not be the signed-in player's
    // yet.
    static void transformEnergy(const Quorvane::Fields& answer, PlayerModel& player);
    // "raid_status", with the tickets' timer, and how many the first open raid allows.
    static void transformRaids(const Quorvane::Fields& answer);
    static void takeRaidLimits(const RaidAreaModel& raid);
    static void transformTotalWars(const Quorvane::Fields& answer);  // "total_war_status"
    // "beginners_bonus_items" come with two quests, of which pictures tell at home.
    static void transformBeginnersBonus(const Quorvane::Fields& answer);
};
