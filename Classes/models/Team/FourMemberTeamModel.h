#pragma once

#include "Classes/models/Team/TeamModel.h"

// A party of four that is never saved. Its cost is that of the first three.
class FourMemberTeamModel : public TeamModel {
public:
    static FourMemberTeamModel* create();

    UnitModel* getFourth() { return unitAt(3); }
    int setFourth(UnitModel* unit) { return place(3, unit); }
    UnitModel* getUnit(int index) override { return index == 3 ? getFourth() : TeamModel::getUnit(index); }
    void setUnit(int index, UnitModel* unit) override {
        index == 3 ? void(setFourth(unit)) : TeamModel::setUnit(index, unit);
    }
};
