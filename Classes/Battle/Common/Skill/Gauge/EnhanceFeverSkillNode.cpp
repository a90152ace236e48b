#include "Classes/Battle/Common/Skill/Gauge/EnhanceFeverSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

void EnhanceFeverSkillNode::invoke(CharacterNode* performer) {
    const bool isFixed = has("fix_val");
    const int amount = whole(isFixed ? "fix_val" : "val");
    if (amount < 1) return;
    give({PartyNode::ofBattle()}, [&](Model& status) {
        status.SetValue("count", amount);
        status.SetValue("type", isFixed ? 1 : 0);
        status.SetValue("turn", -1);
    });
}

EnhanceFeverSkillNode::Parameters EnhanceFeverSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(IntegerParameter("val", false, 0, 1000), IntegerParameter("fix_val", false, 1, 5890),
                      SelectableParameter("animation", false, {"fevergauge_up03", "fevergauge_up04"}));
}

std::string EnhanceFeverSkillNode::getDescription(SkillCategory category) const {
    return describeFeverGaugeGain(*this, category);
}

std::string describeFeverGaugeGain(const SkillFactorNode& effect, SkillCategory category) {
    using Quorvane::Number;
    const bool isFixed = effect.has("fix_val");
    if (!isFixed && !effect.has("val")) throw std::string("エラー: パラメータの設定が不足しています");
    if (category == SkillCategory::Enemy) return "フィーバーゲージ増加";
    return "フィーバーゲージを" +
           (isFixed ? Number::toString(effect.whole("fix_val"))
                    : Number::toString(effect.real("val") / 1000 * 100, "%g") + "%") +
           "UP";
}

}  // namespace Battle
