// The party above the board of a running battle.
#include "Classes/Battle/Common/Factory/ReleaseCreator.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Status/Enhance/EnhanceStatusNode.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Party/UnitLayer.h"
#include "Classes/debug/Character/DebugPartyLayer.h"
#include "Classes/debug/DebugTools.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/UI/UISpriteButton.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/text/Label.h"
#include "tests/battle/view/scene/RunningBattle.h"

using namespace Battle;

namespace {

// Fights with a party of three: the sample unit at index 1 and two more from the constructor. They
// are added before start(), which each test calls itself after its own changes.
class PartyLayerTest : public RunningBattle<BattleSceneBase> {
protected:
    PartyLayerTest() {
        for (int index : {2, 3}) {
            Model* unit = SampleBattle::add("UnitModel", models.unit->GetParent());
            unit->SetValue("index", index);
            unit->SetValue("attribute", index);
            unit->SetValue("max_hp", 450LL);
            unit->SetValue("max_tap_count", 1);
            unit->SetValue("current_tap_count", 1);
        }
        // The round figure the tests reckon with; loseAll() takes exactly this much.
        models.unit->GetParent()->SetValue("hp", 1000LL);
    }
    PartyLayer& party() { return *scene->getPartyLayer(); }
    std::string text(engine::Node* below, const char* name) {
        return dynamic_cast<engine::Label*>(AppBox::find(below, name))->getString();
    }
    // The status is bound to a fresh model and added at once, so the next update of a panel finds
    // it. The model is returned because callers fill in its values afterwards.
    template <class Status>
    Model* addStatus(UnitNode* unit) {
        auto* status = new Status;
        Model* model = SampleBattle::add("StatusModelBase", nullptr);
        status->bind(&battle(), model);
        battle().AddChildNow(unit, status);
        return model;
    }
    // The battle goes on while the gauge still counts.
    void loseAll(int next) {
        // The party loses its points before the gauge is told, and the message posted last decides
        // which state comes next.
        PartyNode::ofBattle()->damaged(1000);
        party().showDamage(1000, 0);
        battle().PostMessage(new Drelm::Framework::Battle::Message(next));
        battle().goToNextState();
        // With at most 10 frames here and 3 below, callers see the gauge shortly after the battle
        // has moved on, long before a count is over.
        ASSERT_TRUE(app.stepUntil([&] { return state() != StateId::PlayerInput; }, 10));
        app.step(3);
    }
    // Follows the order of the layers on the screen, so a rotation shows as {1, 2, 3} becoming {2,
    // 3, 1}.
    std::vector<int> order() {
        std::vector<int> indices;
        for (UnitLayer* unit : party().getUnitLayers()) indices.push_back(unit->getIndex());
        return indices;
    }
};

TEST_F(PartyLayerTest, TheNextUnitStepsForwardBeforeTheBattleGoesOn) {
    start();
    EXPECT_EQ(order(), (std::vector{1, 2, 3}));
    UnitLayer* first = party().getUnitLayerAtIndex(1);
    UnitLayer* second = party().getUnitLayerAtIndex(2);
    EXPECT_EQ(first->getPositionX(), 10);
    // The unit in front has a wider place: 300 to the second, but 110 from there to the third.
    EXPECT_EQ(second->getPositionX(), 310);
    EXPECT_EQ(party().getUnitLayerAtIndex(3)->getPositionX(), 420);

    scene->skipPlayerInput();
    ASSERT_TRUE(waitFor(StateId::PartyRotate));
    int frames = 0;
    // The condition is asked once per frame, so it counts the frames as well; 12 of them are 0.2
    // seconds.
    EXPECT_TRUE(app.stepUntil([&] { return ++frames, state() != StateId::PartyRotate; }, 60));
    EXPECT_GE(frames, 12) << "0.2 seconds";
    EXPECT_EQ(order(), (std::vector{2, 3, 1}));
    EXPECT_EQ(second->getPositionX(), 10);
    // The one who was in front goes to the last place, where the third stood.
    EXPECT_EQ(first->getPositionX(), 420);
    EXPECT_EQ(first->getUnitNode()->viewIndex, 3) << "attack orders read it";
    // Places count from 1; an index that isn't in the party gives -1.
    EXPECT_EQ(party().getUiRotationIndex(2), 1);
    EXPECT_EQ(party().getUiRotationIndex(9), -1);
}

TEST_F(PartyLayerTest, DamageAddsUpAndHoldsTheBattleWhileTheBarFalls) {
    start();
    // Here previews add up, 100 + 50, whereas the gauge by itself replaces one with the next.
    party().previewDamageData(100, 1);
    party().previewDamageData(50, 2);
    EXPECT_EQ(text(&party(), "damageLabel"), "150");
    // The model has the new value before the gauge is asked to count, as it is the goal of the
    // count.
    PartyNode::ofBattle()->GetModel()->SetValue("hp", 850LL);
    Drelm::Framework::Battle::Message other(MessageType::Tap), over(MessageType::NoEnemyLeftToAct);
    // A tap is no reason to start counting, so the number stays. The message that no enemy is left
    // to act starts it.
    party().onPartyDamageUpdate(&other);
    EXPECT_EQ(text(&party(), "nowHP"), "1000");
    party().onPartyDamageUpdate(&over);
    scene->skipPlayerInput();
    // The player's turn is over, but 20 frames later the battle still waits for the bar. It goes
    // on once the count is through, with 850 on the gauge.
    app.step(20);
    EXPECT_EQ(state(), StateId::PlayerInput);
    EXPECT_TRUE(app.stepUntil([&] { return state() != StateId::PlayerInput; }, 60));
    EXPECT_EQ(text(&party(), "nowHP"), "850");
}

TEST_F(PartyLayerTest, ALossThatBeatsThePartyIsCountedToItsEnd) {
    start();
    loseAll(MessageType::ToPartyDead);
    // The state has changed and the number is still on its way. It must reach 0 all the same and
    // not stop where the change caught it.
    EXPECT_GT(std::stoi(text(&party(), "nowHP")), 500);
    app.stepSeconds(0.8f);
    EXPECT_EQ(text(&party(), "nowHP"), "0");
}

TEST_F(PartyLayerTest, WhoIsRaisedAtOnceHasAFullGauge) {
    constexpr int kToContinue = 20065;
    start();
    loseAll(kToContinue);
    // The same loss as in the test above, but with this message the fall is dropped and the full
    // number stands there three frames later.
    EXPECT_EQ(text(&party(), "nowHP"), "1000");
}

TEST_F(PartyLayerTest, OverHealStandsInABarOfItsOwnAndGoesFirst) {
    start();
    // Kept in a variable for the whole test, so the battle doesn't move on during the seconds
    // stepped below.
    const auto held = BattleManager::holdState();  // something is being shown
    PartyNode* party_ = PartyNode::ofBattle();
    auto rate = [&](const char* bar) { return AppBox::find(&party(), bar)->getScaleX(); };
    auto preview = [&](long long damage) {
        party().showDamage(damage, 0);
        app.stepSeconds(0.3f);
    };
    party_->setOverHealed(200);
    party().updateHp();
    app.stepSeconds(0.3f);
    // 1000 and 200 on top; the second bar is measured against the maximum too, 200 / 1000 = 0.2.
    EXPECT_EQ(text(&party(), "nowHP"), "1200");
    EXPECT_TRUE(AppBox::find(&party(), "overHealGauge")->isVisible());
    EXPECT_NEAR(rate("overHealGauge"), 0.2f, 0.001f);
    EXPECT_FLOAT_EQ(rate("hpGauge"), 1);

    // What the panels take may reach below the maximum while the party is still over-healed.
    preview(300);
    // The 300 take the 200 of over-heal first and then 100 from the party's own points, which
    // leaves 900 of 1000.
    EXPECT_EQ(rate("overHealGauge"), 0);
    for (const char* bar : {"hpGauge", "hpGauge_White"}) EXPECT_NEAR(rate(bar), 0.9f, 0.001f) << bar;
    app.stepSeconds(1);
    EXPECT_EQ(text(&party(), "nowHP"), "900");

    // Nothing was taken from the party so far, just shown, so this brings the gauge back to 1200
    // for the second round.
    party().updateHp();
    // The other order: the party has lost the 300 before they are shown. The bars must end at 0.9
    // again; taking the blow off twice would give 0.6.
    party_->damaged(300);  // the battle knows it first
    preview(300);
    for (const char* bar : {"hpGauge", "hpGauge_White"}) EXPECT_NEAR(rate(bar), 0.9f, 0.001f) << bar;
    app.stepSeconds(1);
    EXPECT_FALSE(AppBox::find(&party(), "overHealGauge")->isVisible());
}

TEST_F(PartyLayerTest, CrashPointsOfASecondTapAddToThoseOfTheFirst) {
    start();
    UnitLayer* panel = party().getCurrentUnitLayer();
    // Adds points to the preview of the current unit and returns what its panel then says. Calls
    // build on each other until the preview is hidden.
    auto burst = [&](float points) {
        party().showPreviewCrashPanelCountDuringCrash(panel->getUnitNode(), points);
        return text(panel, "countA");
    };
    EXPECT_EQ(burst(1), "2") << "shown twofold";
    EXPECT_EQ(burst(1), "4");
    party().hidePreviewCrashPanelCount();
    DamageController* damage = battle().getDamageController();
    damage->addCrashSkillInvoker(panel->getUnitNode(), 10);
    // Read back from the controller, so the test needn't know how 10 panels become a rate.
    const float first = damage->getCrashInvokers().back().rate;
    ASSERT_GT(first, 0);
    // The preview was cleared, yet the first tap still counts through its invoker: its rate and
    // the 2 new points are added, doubled and cut to a whole number.
    EXPECT_EQ(burst(2), std::to_string(static_cast<int>(2 * (first + 2))));
}

TEST_F(PartyLayerTest, ATapAsksForTheSkillAndALongPressDoesNot) {
    start();
    // The question is a window that hangs in the scene under a fixed tag; two frames give it time
    // to appear.
    auto isAsked = [this] {
        app.step(2);
        return scene->getChildByTag(BattleSceneBase::kWindowTag) != nullptr;
    };
    UnitLayer* second = party().getUnitLayerAtIndex(2);
    const engine::Vec2 place = second->convertToWorldSpace({50, 60});
    // From a point to the same point over 20 frames, which is a long press without movement.
    app.drag(place, place, 20);
    EXPECT_FALSE(isAsked());
    // Lets what the long press has opened come in fully, so the count of children below is steady.
    app.stepSeconds(1);
    const int shown = scene->getChildrenCount();
    engine::input::touchBegan(0, place);
    app.step(2);
    // The touch ends before it has become a long press. Cancelling must also stop the wait for
    // one, or a second status would open within the next second.
    engine::input::touchCancelled(0);
    app.stepSeconds(1);
    EXPECT_EQ(scene->getChildrenCount(), shown) << "its status opens although the finger has gone";
    // The same tap is tried with the switch off and on, so the first result is due to the switch
    // and not to the place.
    second->setShortTouchEnabled(false);
    app.tap(place);
    EXPECT_FALSE(isAsked());
    second->setShortTouchEnabled(true);
    app.tap(place);
    EXPECT_TRUE(isAsked());
}

TEST_F(PartyLayerTest, AnAttackIsSkippedByItselfOnlyIfThePlayerWantsIt) {
    start();
    int skips = 0;
    party().setMultiEffectSkipCallBack([&] { ++skips; });
    // False has to come first: the counter isn't reset between the passes and must still be 0 in
    // the first.
    for (bool isWanted : {false, true}) {
        party().autoSkipAttackAnimation = isWanted;
        ASSERT_TRUE(waitFor(StateId::PlayerInput));
        scene->skipPlayerInput();
        ASSERT_TRUE(app.stepUntil([&] { return state() == StateId::PartyAttack; }, 600)) << isWanted;
        app.step();
        EXPECT_EQ(skips, isWanted ? 1 : 0);
        EXPECT_EQ(party().isAttackSkipped(), isWanted);
    }
}

TEST_F(PartyLayerTest, TheButtonThatSkipsAnAttackLeavesWithIt) {
    start();
    // Otherwise the attack would be skipped by itself, and there would be no time to look at its
    // button.
    party().autoSkipAttackAnimation = false;
    auto isShown = [&](const char* button) { return AppBox::find(&party(), button)->isVisible(); };
    scene->skipPlayerInput();
    ASSERT_TRUE(app.stepUntil([&] { return state() == StateId::PartyAttack; }, 600));
    party().setCountSkipButtonEnable(true);
    EXPECT_TRUE(isShown("countSkip") && !isShown("tapSkip"));
    // The buttons have to change back when the state ends, without another call from here.
    ASSERT_TRUE(app.stepUntil([&] { return state() != StateId::PartyAttack; }, 600));
    EXPECT_TRUE(isShown("tapSkip") && !isShown("countSkip"));
}

TEST_F(PartyLayerTest, BeginnersCannotSkip) {
    start();
    // Set before the layer is made, since a progress of 1 stands for a tutorial that is under way.
    My::player()->setTutorialProgress(1);
    // This layer isn't added to a scene, so the reference here is what keeps it.
    engine::RefPtr<PartyLayer> layer = PartyLayer::create(nullptr);
    // Even an express request to enable the button must lose against the tutorial: it takes no
    // touch and its disabled look covers it.
    layer->setSkipButtonEnable(true);
    auto* button = AppBox::find(layer, "button_tap");
    EXPECT_FALSE(dynamic_cast<Drelm::Framework::UI::Component::UISpriteButton*>(button)->isTouchEnabled());
    EXPECT_TRUE(AppBox::find(layer, "disable_tap")->isVisible());
}

TEST_F(PartyLayerTest, APanelTellsItsUnitsValuesWithWhatStatusesAdd) {
    models.unit->SetValue("attack", 1000LL);
    start();
    UnitNode* unit = PartyNode::currentUnit();
    auto enhance = [&](const char* calculation, float value) {
        Model* model = addStatus<EnhanceStatusNode>(unit);
        model->SetValue("status", std::string("attack"));
        model->SetValue("calc", std::string(calculation));
        model->SetValue("val", value);
    };
    // A fifth of 1000 is 200, and the 50 below make it the +250 that stands beside the unit's own
    // value.
    enhance("mul", 0.2f);
    enhance("add", 50);
    UnitLayer* panel = party().getCurrentUnitLayer();
    panel->updateStatus();
    EXPECT_EQ(text(panel, "attackLabel"), "1000");
    EXPECT_EQ(text(panel, "plusAttackLabel"), "+250");
    // 1250 is above this limit, so the main label shows the capped sum of 1200 and the second says
    // so instead of giving a number.
    models.unit->SetValue("limit_attack_point", 1200);
    panel->updateStatus();
    EXPECT_EQ(text(panel, "attackLabel"), "1200");
    EXPECT_EQ(text(panel, "plusAttackLabel"), "limit");
}

// Statuses whose icons are known here
struct Fast : StatusNodeBase {
    std::string getIconName() const override { return "ico_Speed.png"; }
};
struct Slow : StatusNodeBase {
    // With a kind and an icon other than those of Fast, it gives the panel a second icon to switch
    // to.
    Slow() { statusType = Debuff; }
    std::string getIconName() const override { return "ico_Sleep.png"; }
};

TEST_F(PartyLayerTest, StatusIconsTakeTurnsAndLikeOnesShareOne) {
    start();
    UnitNode* unit = PartyNode::currentUnit();
    UnitLayer* panel = party().getCurrentUnitLayer();
    engine::Node* icons = AppBox::find(panel, "status");
    auto turns = [&] {
        panel->updateStatusIcon();
        return text(icons, "turn");
    };
    // Without a status the icons are hidden; the text it returns doesn't matter here.
    turns();
    EXPECT_FALSE(icons->isVisible());
    addStatus<Fast>(unit)->SetValue("turn", 2);
    addStatus<Fast>(unit)->SetValue("turn", 5);
    // Two statuses with the same icon share it, and the longer one, 5 over 2, gives the number.
    EXPECT_EQ(turns(), "5");
    EXPECT_TRUE(icons->isVisible());
    Model* endless = addStatus<Fast>(unit);
    // A turn of -1 has no end. It outranks the 5 and leaves the number empty.
    endless->SetValue("turn", -1);
    EXPECT_EQ(turns(), "");
    // With this effect the status is left out of the icons, so the 5 of the others comes back.
    endless->SetValue("effect", std::string("dark"));
    EXPECT_EQ(turns(), "5") << "the board tells of that one";

    addStatus<Slow>(unit)->SetValue("turn", 3);
    EXPECT_EQ(turns(), "5");
    // Updating starts again with the first icon. From there they alternate, and 120 frames are the
    // most a change may take.
    for (const char* next : {"3", "5", "3"}) {
        EXPECT_TRUE(app.stepUntil([&] { return text(icons, "turn") == next; }, 120)) << next;
    }
}

TEST_F(PartyLayerTest, LongOwnersNamesAreCutOnSmallPanels) {
    start();
    UnitLayer* panel = party().getUnitLayerAtIndex(2);
    // A panel has a large and a small look, both with a label of this name; the names come in the
    // order of the children.
    auto names = [&] {
        std::vector<std::string> found;
        for (engine::Node* look : panel->getChildren()) {
            engine::Node* label = AppBox::find(look, "MultiName_text");
            if (label) found.push_back(dynamic_cast<engine::Label*>(label)->getString());
        }
        return found;
    };
    panel->setOwnerName("Mérla");
    EXPECT_EQ(names(), (std::vector<std::string>{"Mérla", "Mérla"}));
    panel->setOwnerName("Mérlan");
    // The small look has room for five characters. A sixth makes it four and the dots, and the é
    // counts as one, although it takes two bytes in UTF-8.
    EXPECT_EQ(names(), (std::vector<std::string>{"Mérlan", "Mérl…"}));
}

TEST_F(PartyLayerTest, TheCreatorDecidesWhichLayersABattleHas) {
    // Has to come before start(), where the creator is asked for the layers.
    installDebugTools();
    start();
    // The factory is shared by the tests that follow, so the release creator goes back in before
    // the check. The party layer already built stays as it is.
    BattleFactory::getInstance()->setCreator(std::make_unique<ReleaseCreator>());
    EXPECT_TRUE(dynamic_cast<DebugPartyLayer*>(&party()));
}

}  // namespace
