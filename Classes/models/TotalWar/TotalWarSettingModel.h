#pragma once

#include "platform/engine/base/Value.h"

#include <string>

// How the total war is set up: the numbers and names that designers tune, from the master data. They are read
// at the first question, and again when other master data have come.
class TotalWarSettingModel {
public:
    static TotalWarSettingModel* getInstance();

    std::string getDefaultCorpsName() const { return text("DEFAULT_CORPS_NAME", "Corp%d"); }
    std::string getDefaultUnionUnitName() const { return text("DEFAULT_UNION_UNIT_NAME", "Combine Unit%d"); }
    int getMaxCorpsCount() const { return number("DEFAULT_MAX_CORPS_COUNT", 3); }  // of a player
    int getMaxTeamCount() const { return number("DEFAULT_MAX_TEAM_COUNT", 3); }    // of a corps
    int getMaxUnionCount() const { return number("DEFAULT_MAX_UNION_COUNT", 4); }  // of a team
    std::string getOverKillItemCode() const { return text("ITEM_CODE_OVERKILL", ""); }
    std::string getReattackItemCode() const { return text("ITEM_CODE_REATTACK", ""); }
    int getMaxStatusWeight() const { return number("MAX_STATUS_WEIGHT", 10); }
    int getDefaultStatusWeight() const { return number("DEFAULT_STATUS_WEIGHT", 5); }
    int getExchangeItemPossessItemCount() const { return number("EXCHANGE_ITEM_POSSESS_MAX_COUNT", 50000); }

    bool load();  // false: no rows, and the settings stay as they are

private:
    TotalWarSettingModel() { load(); }
    std::string text(const char* name, const char* fallback) const;
    int number(const char* name, int fallback) const;

    engine::ValueMap settings;
};
