#include "Classes/Battle/Common/Model/TutorialBattleModel.h"

namespace Battle {

void TutorialBattleModel::InitModelParams() {
    AddParams({
        {Int, "version", 0},
        {Int, "state", 0},                 // the step of the script
        {Float, "skill_expected_fps", 0},  // of the skill animation
        {Float, "skill_expected_duration", 0},
        {Float, "skill_actual_fps", 0},
        {Float, "skill_actual_duration", 0},
        {Float, "fever_expected_fps", 0},  // of the fever animation
        {Float, "fever_expected_duration", 0},
        {Float, "fever_actual_fps", 0},
        {Float, "fever_actual_duration", 0},
    });
}

}  // namespace Battle
