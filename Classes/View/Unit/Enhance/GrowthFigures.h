#pragma once

#include "platform/engine/Names.h"

namespace Drelm::Framework::UI {
class UILayer;
}
class UnitModel;

// A unit's figures now and after it has grown, on a layout that has labels for them: "NowHP", "AfterHP",
// "NowPlusHP", "AfterPlusHP", the same for Attack and Repare (healing), "NowDefense" and "AfterDefense".
// Besides the gauges of its experience and its icons.
class GrowthFigures {
public:
    // The gauge is full as the layout draws it.
    void setLayout(Drelm::Framework::UI::UILayer* layout);
    // `gain`: the experience that the materials give.
    void show(UnitModel* now, UnitModel* after, long long gain) const;
    // `needed`: for the next level, 0 at the highest.
    void showExperience(double experience, long long needed, long long gain) const;

    // Without a skill there is nothing to raise.
    static bool isSkillFull(UnitModel* unit);

private:
    void showValue(const char* name, long long now, long long after) const;
    void showPlus(const char* name, int now, int after, bool isNowFull, bool isAfterFull) const;
    void showGauge(const char* name, double experience, long long needed) const;

    Drelm::Framework::UI::UILayer* layout = nullptr;
    float gaugeWidth = 0, gaugeInsets = 0;
};
