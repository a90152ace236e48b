#pragma once

#include "Classes/models/Mission/MissionModel.h"

enum class MissionCategoryType {
    None,
    Tutorial,
    Beginner,
    Daily,
    Weekly,
    Special,
    Achievement,
    Guide,
    Panel,
    TotalWar
};

// A kind of missions, with a page of its own.
//
// Stand-in: the master data aren't read yet, so there is none.
class MissionModel::Category : public Quorvane::ModelBase {
public:
    // Those of an id, or of a type; `None` stands for any.
    static engine::Vector<Category*> getCategories(int id, MissionCategoryType type) { return {}; }

    MissionCategoryType getType() const { return type; }
    const Quorvane::DateTime& getStart() const { return start; }
    const Quorvane::DateTime& getEnd() const { return end; }
    bool isClosed() const { return end < Quorvane::DateTime::now(true); }
    engine::Vector<MissionModel*>& getMissions() { return missions; }
    int getTotalMissionCount() const { return static_cast<int>(missions.size()); }

private:
    MissionCategoryType type = MissionCategoryType::None;
    Quorvane::DateTime start = Quorvane::DateTime::min(), end = Quorvane::DateTime::max();
    engine::Vector<MissionModel*> missions;
};
