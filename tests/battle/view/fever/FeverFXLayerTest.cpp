/*
 * Checks the effects shown during a fever: the messages they send as time runs out, the numbers
 * they show and the time they last. Each test brings a battle into the fever by its button and
 * then works on the layer the scene has made. Levels and statuses are set before that tap, because
 * the layer is made from them.
 */
#include "Classes/Battle/Common/Damage/FeverMessage.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Status/Look/ChangeFeverUiStatusNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Fever/PuzzleParamSetting.h"
#include "Classes/Battle/View/Fever/NirraFeverFXLayer.h"
#include "libs/framework/Battle/Message.h"
#include "platform/engine/text/Label.h"
#include "tests/battle/view/scene/RunningBattle.h"

using namespace Battle;

namespace {

class Listener : public IStateDelegate {
public:
    void hear(Message* message) {
        const int type = message->GetType();
        // Relies on the tick messages having neighbouring type numbers, with the middle one
        // between these two ends.
        if (type >= MessageType::FeverEffectTick && type <= MessageType::FeverEffectTickLast) {
            ticks.push_back(type);
        }
    }
    std::vector<int> ticks;
};

class FeverFXLayerTest : public RunningBattle<BattleSceneBase> {
protected:
    // Gives null if the battle doesn't reach the fever in time, so callers check the result before
    // they use it.
    FeverFXLayer* beginFever(int level) {
        start();
        BattleNode::getInstance()->setFeverLevel(level);
        scene->onTapFeverButton(nullptr);
        return waitFor(StateId::Fever, 600) ? scene->getFeverFXLayer() : nullptr;
    }
    // Searches depth first. A node with the given name must be a label, as the cast doesn't check
    // it, and below the root's children an empty text counts as not found, so the search goes on.
    static std::string text(Node* root, const std::string& name) {
        for (Node* child : root->getChildren()) {
            if (child->getName() == name) return static_cast<engine::Label*>(child)->getString();
            std::string found = text(child, name);
            if (!found.empty()) return found;
        }
        return "";
    }
};

TEST_F(FeverFXLayerTest, ALongFrameStillTellsOfBothRushes) {
    FeverFXLayer* effects = beginFever(50);
    ASSERT_NE(effects, nullptr) << battle().getCurrentStateName();
    Listener listener;
    battle().GetState(StateId::Any)->SetDelegatorM(State::PhaseMessage, &listener, &Listener::hear);
    // One tick jumps to half a second before the end, past the points of both rushes. Their
    // messages must still be sent, once each and in order.
    effects->tick(effects->getFeverTime() - 0.5f);
    app.stepUntil([&] { return listener.ticks.size() == 3; }, 90);
    EXPECT_EQ(listener.ticks,
              (std::vector<int>{MessageType::FeverEffectTick, MessageType::FeverEffectTickMiddle,
                                MessageType::FeverEffectTickLast}));
    EXPECT_TRUE(waitFor(StateId::PlayerInput)) << battle().getCurrentStateName();
}

TEST_F(FeverFXLayerTest, HighLevelsBringTimeAndWeigh) {
    FeverFXLayer* effects = beginFever(85);
    ASSERT_NE(effects, nullptr);
    const float plain = effects->getFeverTime();
    effects->setBlockBreackCount(7, 2);
    // Level 85 weighs 8.5: 7 * 8.5 = 59.5 for the blocks and 2 * 8.5 = 17.0 for the hearts.
    EXPECT_EQ(text(effects, "count"), "59.5");
    EXPECT_EQ(text(effects, "heart_count"), "17.0");
    // The weight shown is level / 10, without a decimal at 100. Level 80 has the same time as 85;
    // 90 adds 1 and 100 adds 2. The level is read when a layer is created, so each one needs a new
    // layer.
    for (auto [level, bonus, shown] : {std::tuple(80, 0, "8.0"), {90, 1, "9.0"}, {100, 2, "10"}}) {
        BattleNode::getInstance()->setFeverLevel(level);
        auto other = RefPtr<FeverFXLayer>(FeverFXLayer::create());
        EXPECT_EQ(other->getFeverTime(), plain + static_cast<float>(bonus)) << level;
        EXPECT_EQ(text(other, "level_val"), shown);
    }
}

TEST_F(FeverFXLayerTest, TheCollaborationsShowsItsTimeOnceItsStageIsOpen) {
    start();
    auto* look = new ChangeFeverUiStatusNode;
    Model* model = SampleBattle::add("StatusModelBase", nullptr);
    model->SetValue("option", std::string("nirra"));
    look->bind(&battle(), model);
    // The status must be there before the fever begins, as it decides which kind of effects layer
    // is made.
    battle().AddChildNow(PartyNode::currentUnit(), look);
    scene->onTapFeverButton(nullptr);
    ASSERT_TRUE(waitFor(StateId::Fever, 900)) << battle().getCurrentStateName();
    auto* effects = dynamic_cast<NirraFeverFXLayer*>(scene->getFeverFXLayer());
    ASSERT_NE(effects, nullptr);
    EXPECT_NE(text(effects, "level_val"), "") << "the timer isn't there yet";
    effects->setBlockBreackCount(4, 2);
    EXPECT_EQ(text(effects, "count1"), "6");
    EXPECT_TRUE(waitFor(StateId::PlayerInput)) << battle().getCurrentStateName();
}

}  // namespace
