#pragma once

#include "Classes/models/Quest/Area/AreaModel.h"
#include "libs/Quorvane/Time/Time.h"

// A bonus of a quest. One of the type `None` stands for no bonus.
class AreaModel::IQuestBonus : public Quorvane::ModelBase {
public:
    virtual CampaignBonusType getType() const { return type; }
    virtual Quorvane::DateTime getEnd() const = 0;
    virtual Quorvane::TimeSpan getTimeRemaining() const = 0;
    virtual float getValue() const { return value; }
    virtual bool isUnlimited() const { return false; }

    BonusType group = BonusType::Normal;
    CampaignBonusType type = CampaignBonusType::None;
    float value = 0;
};

// From one date to another.
class AreaModel::Bonus : public AreaModel::IQuestBonus {
public:
    static Bonus* create();

    Quorvane::DateTime getEnd() const override { return end; }
    Quorvane::TimeSpan getTimeRemaining() const override;
    bool isUnlimited() const override { return end.isUnlimited(); }

    Quorvane::DateTime start = Quorvane::DateTime::now(true), end = start;
};

// Every week on one day, between two times of day.
class AreaModel::AutomaticBonus : public AreaModel::IQuestBonus {
public:
    static AutomaticBonus* create();

    Quorvane::DateTime getEnd() const override;
    Quorvane::TimeSpan getTimeRemaining() const override;

    Quorvane::DayOfWeek day = Quorvane::DayOfWeek::Sunday;
    Quorvane::Time start, end;
};
