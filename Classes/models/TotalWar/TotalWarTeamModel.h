/*
 * Describes a team as a row of union units that `create` fills. Its totals are added up from the
 * units at each call and not cached, so a change to a unit shows at once.
 */
#pragma once

#include "Classes/models/TotalWar/TotalWarUnionUnitModel.h"

// A team of a corps: union units, each in its place.
class TotalWarTeamModel : public Quorvane::ModelBase {
public:
    static TotalWarTeamModel* create(int teamNo);

    const engine::Vector<TotalWarUnionUnitModel*>& getUnionUnits() const { return unionUnits; }
    // Null when there is none.
    TotalWarUnionUnitModel* getUnionUnitFromIndex(int index) const;
    // By the number within the corps, not within the team: that of team 2 doesn't start at 1
    // again.
    TotalWarUnionUnitModel* getUnionUnitFromUnionNo(int unionNo) const;

    std::int64_t getTotalHP() const { return sum(&TotalWarUnionUnitModel::getTotalHP); }
    std::int64_t getTotalAttack() const { return sum(&TotalWarUnionUnitModel::getTotalAttack); }
    std::int64_t getTotalHeal() const { return sum(&TotalWarUnionUnitModel::getTotalHeal); }
    std::int64_t getTotalDefense() const { return sum(&TotalWarUnionUnitModel::getTotalDefense); }
    // Without an argument it reads the folder from the database, once for all its units.
    bool isValid(const TotalWarUnionUnitModel::Folder& folder = TotalWarUnionUnitModel::readFolder()) const;

    // The places keep their numbers.
    void swapUnionUnit(int a, int b);

    const int teamNo;

private:
    explicit TotalWarTeamModel(int teamNo) : teamNo(teamNo) {}
    void init();
    std::int64_t sum(std::int64_t (TotalWarUnionUnitModel::*figure)()) const;

    engine::Vector<TotalWarUnionUnitModel*> unionUnits;
};
