#pragma once

namespace Battle {

// What one tap of a unit gives: an attack from panels of the four colours, or a heal from hearts.
struct AttackInfo {
    long long point = 0;
    int count = 0;  // panels
    int ownAttributeCount = 0;
    bool isCrash = false;         // a crash panel's blast broke some
    bool isOwnAttribute = false;  // some have the unit's colour, and none was blown up
    float rate = 0.5f;
    int evaluation = 0;  // see BlockUtility::getBlockEvaluation
};

}  // namespace Battle
