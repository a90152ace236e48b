#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/base/Vector.h"

enum class ConfigType {
    // How much more likely than usual.
    EnhanceBigSuccessBonus = 1,
    EnhanceSuperSuccessBonus,
    // What a level costs, and what it does at the highest.
    EnhanceBaseCost,
    EnhanceMaxCost,
    WeaponEnhanceBigSuccessBonus,
    WeaponEnhanceSuperSuccessBonus
};

// A figure of enhancement that the calendar sets. My::configs keeps those of now.
class ConfigModel : public Quorvane::ModelBase {
public:
    static ConfigModel* create();
    // Those of now: all, or those of one kind.
    static engine::Vector<ConfigModel*> getConfigs();
    static engine::Vector<ConfigModel*> getEnhanceBonuses();
    static engine::Vector<ConfigModel*> getEnhanceCosts();
    static engine::Vector<ConfigModel*> getWeaponEnhanceBonuses();

    ConfigType getType() const { return type; }
    void setType(ConfigType value) { type = value; }
    const Quorvane::DateTime& getStartDate() const { return startDate; }
    void setStartDate(const Quorvane::DateTime& date) { startDate = date; }
    const Quorvane::DateTime& getEndDate() const { return endDate; }
    void setEndDate(const Quorvane::DateTime& date) { endDate = date; }
    float getValue() const { return value; }
    void setValue(float factor) { value = factor; }

private:
    ConfigType type = ConfigType();
    Quorvane::DateTime startDate = Quorvane::DateTime::now(true), endDate = startDate;
    float value = 0;
};
