#pragma once

#include "Classes/View/Widget/Thumbnail/UnitIcon.h"

class UnitModel;

// How many steps of its potential a unit has reached.
class PotentialIcon : public UnitIcon {
public:
    static PotentialIcon* create();
    bool init() override;

    void show(UnitModel* unit);
    void showShine(UnitModel* unit);
    // From the balloon's place in the layout; another offset takes the place of this one.
    void addBalloonPosition(const Vec2& offset);

    // Potentials that the same points unlock make one step.
    static int stepsOf(UnitModel* unit);
};
