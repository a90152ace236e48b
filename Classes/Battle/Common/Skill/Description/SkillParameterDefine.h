#pragma once

#include <string>
#include <vector>

namespace Battle {

// The words that skill texts may use. A choice is kept as a position in its list, so new words go to the end.
// A flag puts its word in front.
class SkillParameterDefine {
public:
    using Words = std::vector<std::string>;

    // Whom an effect reaches.
    static Words getUnitTargetParam();
    static Words getEnemyTargetParam();
    static Words getAllTargetParam();  // both sides
    static Words without(Words words, const Words& unwanted);
    static Words withoutNeighbors(Words words);  // units to the right and left
    static Words onlyOthers(Words words);        // nor "myself"

    static Words getColorParam(bool withNone, bool withAll);
    static Words getTribeParam();
    static Words getTypeParam();
    static Words getAbnormalStateParam();
    static Words getDamageSkillEffect();  // animations

    // Panels.
    static Words getMultiColorParam();
    static Words getBlockColorParam(bool withAll);
    static Words getBlockTypeParam(bool withAll);
    static Words getIgnoreBlockParam(bool withAll);
    static Words getAllBlockParam(bool withAll);
    static Words getNegaPosParam();
    static Words getBlockStatusParam();
};

}  // namespace Battle
