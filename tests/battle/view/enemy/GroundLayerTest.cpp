/*
 * Checks the ground behind the enemies: its floor numbers and its background. One test walks
 * through three floors by killing the enemy on each and records the states the battle enters, to
 * see that each floor calls its enemies once. The others attach background statuses to the party,
 * post a message so that the ground takes notice, and look at the sprites found under it during
 * and after the change.
 */
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/Look/SetBackgroundStatusNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/View/Enemy/AreaLayer.h"
#include "Classes/Battle/View/Enemy/EnemyLayer.h"
#include "Classes/Battle/View/Enemy/FloorLayer.h"
#include "Classes/Battle/View/Enemy/GroundLayer.h"
#include "Classes/Battle/View/Scene/BattleLayer.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/Battle/Message.h"
#include "platform/engine/drawing/TextureCache.h"
#include "platform/engine/text/Label.h"
#include "tests/battle/view/scene/RunningBattle.h"

#include <algorithm>

using namespace Battle;
using Quorvane::QuorSprite;

namespace {

class GroundLayerTest : public RunningBattle<BattleSceneBase> {
protected:
    GroundLayer* ground() { return scene->getBattleLayer()->getGroundLayer(); }
    std::string text(const char* label) {
        auto* found = dynamic_cast<engine::Label*>(AppBox::find(ground(), label));
        return found ? found->getString() : "missing";
    }
    // The sprites sit two levels below the ground, inside its direct children. While a change
    // runs, both the old and the new one are found.
    std::vector<QuorSprite*> backgrounds() {
        std::vector<QuorSprite*> found;
        for (engine::Node* child : ground()->getChildren()) {
            for (engine::Node* inner : child->getChildren()) {
                if (auto* sprite = dynamic_cast<QuorSprite*>(inner)) found.push_back(sprite);
            }
        }
        return found;
    }
    void tell() {
        // The ground looks at the statuses again when this message arrives; the two steps let it
        // be delivered.
        battle().PostMessage(new Message(MessageType::ChangeBackground));
        app.step(2);
    }
    struct Background : SetBackgroundStatusNode {
        std::string getBgPath() const override { return "00_common/bg_night.png"; }
        int getSwitchingMode() const override { return mode; }
        float getSwitchingDuration() const override { return 0.5f; }
        int mode = AtOnce;
    };
    Background* addBackground(int mode) {
        auto* status = new Background;
        status->mode = mode;
        status->bind(&battle(), SampleBattle::add("StatusModelBase", nullptr));
        battle().AddChildNow(BattleNode::getInstance()->getPartyNode(), status);
        tell();
        return status;
    }
};

}  // namespace

TEST_F(GroundLayerTest, EnemiesAreCalledOnceForEachFloor) {
    models = SampleBattle(3);
    start();
    EXPECT_EQ(text("m_pStageNum001"), "3");
    std::vector<int> states;
    battle().stateBegins = [&] { states.push_back(state()); };
    auto count = [&](int id) { return std::count(states.begin(), states.end(), id); };
    for (int floor = 2; floor <= 3; ++floor) {
        // Cleared for each floor, so that the counts below cover one way only: Progression leads
        // to floor 2, and BossFloorStart to floor 3, the last.
        states.clear();
        scene->getBattleLayer()->getAreaLayer()->getFloorLayer()->getEnemyLayers().front()->suddenDeath();
        battle().ChangeState(StateId::EnemyDeadJudge);
        app.step(5);
        ASSERT_TRUE(waitFor(StateId::PlayerInput)) << battle().getCurrentStateName();
        app.stepSeconds(2);  // the way's own end calls nobody
        EXPECT_EQ(state(), StateId::PlayerInput);
        EXPECT_EQ(count(floor == 3 ? StateId::BossFloorStart : StateId::Progression), 1);
        EXPECT_EQ(count(StateId::AppearEnemy), 1);
        EXPECT_EQ(text("m_pCurrentNum001"), std::to_string(floor));
        EXPECT_EQ(text("m_pOldNum001"), std::to_string(floor - 1));
    }
}

TEST_F(GroundLayerTest, StatusesBringAnotherBackgroundAndTakeItAway) {
    start();
    // This sprite lives through all the changes. A second one exists only while a transition runs,
    // and what remains at the end is this one with another texture.
    QuorSprite* stage = backgrounds().at(0);
    const engine::Texture* usual = stage->getTexture();
    for (int mode = SetBackgroundStatusNode::AtOnce; mode <= SetBackgroundStatusNode::ZoomOut; ++mode) {
        SCOPED_TRACE(mode);
        Background* status = addBackground(mode);
        EXPECT_EQ(backgrounds().size(), mode == SetBackgroundStatusNode::AtOnce ? 1u : 2u);
        app.stepSeconds(0.2f);
        // A second message 0.2 seconds into a change of 0.5 begins it anew without leaving another
        // sprite behind; 0.6 seconds later it must be over.
        tell();  // starts over
        app.stepSeconds(0.6f);
        ASSERT_EQ(backgrounds().size(), 1u);
        EXPECT_EQ(stage->getTexture(),
                  engine::TextureCache::getInstance()->getTextureForKey("00_common/bg_night.png"));
        // Whatever the transition did to the sprite, it has to end opaque, in its place and at the
        // scale that fits its present texture.
        EXPECT_EQ(stage->getOpacity(), 255);
        EXPECT_EQ(stage->getPosition(), Vec2());
        EXPECT_FLOAT_EQ(stage->getScale(), ground()->getStageSpriteScale(stage->getContentSize()));
        battle().DestroyNodeNow(status);
        // Taking the background away needs no 0.5 seconds: the usual one is back after two steps,
        // whatever the mode.
        tell();
        EXPECT_EQ(stage->getTexture(), usual);
        EXPECT_FLOAT_EQ(stage->getScale(), ground()->getStageSpriteScale(stage->getContentSize()));
    }
}

TEST_F(GroundLayerTest, ASeasonsBackgroundMakesRoomForThatOfAStatus) {
    models.area->SetValue("options", "april2023");
    start();
    QuorSprite* stage = backgrounds().at(0);
    EXPECT_FALSE(stage->isVisible());
    addBackground(SetBackgroundStatusNode::AtOnce);
    EXPECT_TRUE(stage->isVisible());
    // One child left means that the season's background is gone, not just covered.
    EXPECT_EQ(stage->getParent()->getChildren().size(), 1u);
}
