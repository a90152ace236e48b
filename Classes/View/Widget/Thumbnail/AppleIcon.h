#pragma once

#include "Classes/View/Widget/Thumbnail/UnitIcon.h"

class UnitModel;

// How far limit-breaks have raised a unit's plus limit.
class AppleIcon : public UnitIcon {
public:
    static AppleIcon* create();
    bool init() override;

    void show(UnitModel* unit);
    void showNormal(UnitModel* unit);
    void showShine(UnitModel* unit);
    void showJump(UnitModel* unit, const Ended& ended);
};
