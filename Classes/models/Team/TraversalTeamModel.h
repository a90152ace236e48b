#pragma once

#include "Classes/models/Team/TeamModel.h"

// A party of four for a traversal board, saved under the board's quest id.
class TraversalTeamModel : public TeamModel {
public:
    static TraversalTeamModel* create();
    static TraversalTeamModel* create(int questId);  // null when there is none

    UnitModel* getFourth() { return unitAt(3); }
    int setFourth(UnitModel* unit) { return place(3, unit); }
    UnitModel* getUnit(int index) override { return index == 3 ? getFourth() : TeamModel::getUnit(index); }
    void setUnit(int index, UnitModel* unit) override {
        index == 3 ? void(setFourth(unit)) : TeamModel::setUnit(index, unit);
    }
    int getCost() override { return costOf(4); }

    bool selectValues(Quorvane::SQLiteManager* db, int questId) override;
    bool replaceValues(Quorvane::SQLiteManager* db) override;
    // A negative id stands for all boards.
    static std::vector<Row> selectValuesInternal(Quorvane::SQLiteManager* db, int questId);
    static void copyValues(const Row& row, TraversalTeamModel* team);
    static bool deleteValues(Quorvane::SQLiteManager* db, int questId);
    static bool deleteTeam(int questId);
};
