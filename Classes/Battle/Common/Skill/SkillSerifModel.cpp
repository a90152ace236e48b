#include "Classes/Battle/Common/Skill/SkillSerifModel.h"

namespace Battle {

void SkillSerifModel::InitModelParams() {
    AddParams({
        {String, "serifId", ""},
        {String, "serif", ""},
        {String, "frame", ""},  // of the balloon: "maru", "giza" or "kumo"
    });
}

}  // namespace Battle
