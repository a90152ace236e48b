// The page that plays any effect and gives it to the current unit's skill.
#include "Classes/Battle/Common/Skill/ReplaceSkill.h"
#include "Classes/Battle/Common/Skill/SkillFactorNode.h"
#include "Classes/Battle/Common/Skill/SkillModelBase.h"
#include "Classes/Battle/Common/Skill/UnitSkillModelBase.h"
#include "Classes/Battle/Common/Skill/UnitSkillNodeBase.h"
#include "Classes/debug/Menu/MainDebugLayer.h"
#include "Classes/debug/OnScreen.h"
#include "tests/debug/DebugBattle.h"

using namespace Battle;

namespace {

class EffectPreviewTest : public DebugBattle {};

TEST_F(EffectPreviewTest, TheChosenEffectPlaysAndBecomesTheSkills) {
    models.unit->AddChild(makeSkill(UnitSkillModelBase::kTypeName,
                                    "[effect:heal, target:party, val:10, animation:heal05]", "", ""));
    models.unit->SetValue("max_skill_point", 7);
    DebugSetting::getInstance()->saveDebugData("EventLog", true);
    start();
    openMenu();
    app->tapText("▷ ｽｷﾙｴﾌｪｸﾄ");
    app->step(2);
    EXPECT_EQ(OnScreen::nodesShowing("heal05").size(), 2u);
    app->tapText("▶");
    EXPECT_TRUE(app->stepUntil([] { return !OnScreen::nodesShowing("END").empty(); }));
    app->tapText("◀");
    app->tapText("◀");
    app->tapText("OK");
    app->step(2);
    EXPECT_FALSE(OnScreen::nodesShowing("◇ 敵全滅").empty());
    UnitNode* unit = PartyNode::currentUnit();
    auto* effect = unit->GetChild<UnitSkillNodeBase>()->GetChild<SkillFactorNode>();
    EXPECT_NE(effect->getAnimationId(""), "heal05");
    EXPECT_NE(effect->getAnimationId(""), "");
    EXPECT_EQ(unit->GetModel()->GetValue<int>("skill_point"), 7);
}

}  // namespace
