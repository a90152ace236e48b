#pragma once

#include "Classes/View/Widget/Thumbnail/UnitIcon.h"

class UnitModel;

// How many bugs a unit has, and whether it can have more.
class BugIcon : public UnitIcon {
public:
    static BugIcon* create();
    bool init() override;

    void show(UnitModel* unit);
    void showNormal(UnitModel* unit);
    void showShine(UnitModel* unit);
    void showGray(UnitModel* unit);
    void showJump(UnitModel* unit, const Ended& ended);
    void showFail(UnitModel* unit, const Ended& ended);
    // From the balloons' places in the layout; another offset takes the place of this one.
    void addBalloonPosition(const Vec2& offset);
};
