/*
 * Starts four cut-ins in a row and checks their places, the width of the portrait and that they
 * are gone after two seconds.
 */
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Message/PuzzleSkillCutinLayer.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"
#include "tests/battle/view/scene/RunningBattle.h"

using namespace Battle;

namespace {

using PuzzleSkillCutinLayerTest = RunningBattle<BattleSceneBase>;

TEST_F(PuzzleSkillCutinLayerTest, ThreeStandOneBelowTheOtherAndLeave) {
    start();
    PuzzleSkillCutinLayer* cutins = scene->getCutinLayer();
    // A height of 350 in three parts of about 116.7: the fourth cut-in finds no part left and
    // starts at the top again.
    for (float top : {350.0f, 233.4f, 116.7f, 350.0f}) {
        const float y = cutins->calcCutinPosY();
        EXPECT_TRUE(y < top && y >= top - 117) << y << " of " << top;
        cutins->startStandAloneCutinAnimation(PartyNode::currentUnit());
    }
    ASSERT_EQ(cutins->getChildrenCount(), 4);
    auto* portrait =
        dynamic_cast<engine::Sprite*>(AppBox::find(cutins->getChildren().front(), "characterImage"));
    ASSERT_NE(portrait, nullptr);
    // Size times scale, so the portrait is 768 wide whatever its picture measures.
    EXPECT_FLOAT_EQ(portrait->getContentSize().width * portrait->getScaleX(), 768);
    app.stepSeconds(2);
    EXPECT_EQ(cutins->getChildrenCount(), 0);
}

}  // namespace
