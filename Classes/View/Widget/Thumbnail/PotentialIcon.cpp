/*
 * Shows the potential of a unit as a number of steps, which stepsOf() counts and the base class
 * displays in a normal or a shining state.
 */
#include "Classes/View/Widget/Thumbnail/PotentialIcon.h"

#include "Classes/models/Unit/Skill/PotentialAbilityModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "platform/engine/base/Make.h"

PotentialIcon* PotentialIcon::create() {
    return engine::make<PotentialIcon>();
}

bool PotentialIcon::init() {
    // Built at the first call and shared by the icons made after it.
    static const Parts parts{"View/Common_PotentialAbilityItem02.ccbi",
                             "anime",
                             {"normal", "shine"},
                             {"value_normal", "value_shine"},
                             {"balloon_normal"}};
    return UnitIcon::init(parts);
}

void PotentialIcon::show(UnitModel* unit) {
    showState(stepsOf(unit), "normal", "anime");
}

void PotentialIcon::showShine(UnitModel* unit) {
    showState(stepsOf(unit), "shine", "shine");
}

void PotentialIcon::addBalloonPosition(const Vec2& offset) {
    moveBalloons(offset);
}

// The unit must not be null. Unlock values 10, 10, 20, all valid, give 2 steps: the first counts,
// the second equals the one before it, the third differs. Without valid potentials the result is
// 0.
int PotentialIcon::stepsOf(UnitModel* unit) {
    const Vector<PotentialAbilityModel*> valid = unit->getValidPotentials();
    const Vector<PotentialAbilityModel*>& all = unit->getPotentials();
    int steps = 0;
    for (int i = 0; i < static_cast<int>(valid.size()); ++i) {
        // The predecessor is taken from the full list, so the valid potentials have to be its
        // beginning, in the same order.
        if (i == 0 || valid[i]->getUnlockValue() != all[i - 1]->getUnlockValue()) ++steps;
    }
    return steps;
}
