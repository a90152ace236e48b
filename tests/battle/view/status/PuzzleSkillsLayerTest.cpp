// What shapes the board: which statuses are told beside the party's hit points, and in which order.
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Status/Drop/DropBlockStatusNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Message/SystemMessageLayer.h"
#include "Classes/Battle/View/Status/PuzzleSkillsLayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/text/Label.h"
#include "tests/battle/view/scene/RunningBattle.h"

using namespace Battle;

namespace {

// Runs a battle with two units, Fox and Bear, and turns what the adapter reports into text.
// Statuses are cast after start(), because their owners are looked up in the running battle.
class PuzzleSkillsLayerTest : public RunningBattle<BattleSceneBase> {
protected:
    PuzzleSkillsLayerTest() {
        models.unit->SetValue("name", std::string("Fox"));
        // Added before a test calls start(), so that the party's unit list holds both units.
        Model* second = SampleBattle::add("UnitModel", models.unit->GetParent());
        second->SetValue("index", 2);
        second->SetValue("attribute", 2);
        second->SetValue("name", std::string("Bear"));
        second->SetValue("max_hp", 450LL);
    }
    // Fills the model before bind, then hangs the new status on its owner: a unit, the party or
    // the board.
    template <class Status = StatusNodeBase>
    Model* cast(NodeBase* owner, const char* effect, int turns, int kind = StatusNodeBase::Skill) {
        auto* status = new Status;
        Model* model = SampleBattle::add("StatusModelBase", nullptr);
        model->SetValue("effect", std::string(effect));
        model->SetValue("turn", turns);
        model->SetValue("skill_kind_type", kind);
        status->bind(&battle(), model);
        battle().AddChildNow(owner, status);
        return model;
    }
    static std::string effects() {
        std::string text;
        for (StatusNodeBase* status : PuzzleSkillsAdapter::GetStatuses(true))
            text += status->getEffect() + " ";
        return text;
    }
    // "[name]" a unit, "-" none, "3" the turns of a status, in brackets while it isn't in force.
    static std::string lines() {
        std::string text;
        for (const auto& item : PuzzleSkillsAdapter::GetDetailedStatuses()) {
            const std::string turns = std::to_string(item.turn);
            // The kind is settled first, so active matters only for a status.
            text += item.kind == item.Unit      ? "[" + item.unitName + "] "
                    : item.kind == item.Nothing ? "- "
                    : item.active               ? turns + " "
                                                : "(" + turns + ") ";
        }
        return text;
    }
};

TEST_F(PuzzleSkillsLayerTest, TheBoardsThenThePartysThenEachUnitsFromTheOneInTurn) {
    start();
    std::vector<UnitNode*> units = PartyNode::ofBattle()->getUnitList();
    ASSERT_EQ(units.size(), 2u);
    cast(units[0], "dark", 2);
    cast(units[1], "panel_max", 3);
    cast(units[1], "enhance", 9);                              // no matter of the board
    cast(units[0], "time_limit", 9, StatusNodeBase::Ability);  // abilities stand elsewhere
    cast(PartyNode::ofBattle(), "change_panel_ratio", 4);
    // The party's dark stays out of both lists although a unit's dark is told, so this 9 doesn't
    // appear below.
    cast(PartyNode::ofBattle(), "dark", 9);
    cast(PuzzleNode::getInstance(), "anything", -1);
    // The order follows the owners and not the casts: board, party, Fox, Bear.
    EXPECT_EQ(effects(), "anything change_panel_ratio dark panel_max ");
    EXPECT_EQ(lines(), "-1 4 [Fox] 2 [Bear] (3) ");
    // This matches Bear's index, so Bear moves ahead of Fox, its 3 loses the brackets and Fox's 2
    // gains them.
    PartyNode::ofBattle()->GetModel()->SetValue("current", 2);
    EXPECT_EQ(lines(), "-1 4 [Bear] 3 [Fox] (2) ");
    // Passing false leaves out what isn't in force: of the four statuses above, Fox's dark drops
    // out and three remain.
    EXPECT_EQ(PuzzleSkillsAdapter::GetStatuses(false).size(), 3u) << "the first unit's waits";
}

TEST_F(PuzzleSkillsLayerTest, TenIconsAndTheirTextsWhileAFingerHoldsThem) {
    start();
    auto* panel = PuzzleSkillsLayer::create();
    scene->addChild(panel, 5000);
    // Turns 0 to 9 make ten statuses, which fit without the ellipsis; the eleventh brings it out.
    for (int i = 0; i < 10; ++i) cast(PartyNode::currentUnit(), "dark", i);
    panel->reloadData();
    EXPECT_FALSE(AppBox::find(panel, "ellipsis")->isVisible());
    cast(PartyNode::currentUnit(), "dark", 10);
    panel->reloadData();
    EXPECT_TRUE(AppBox::find(panel, "ellipsis")->isVisible());

    engine::Node* button = AppBox::find(panel, "openDetailsButton");
    engine::Node* window = AppBox::find(panel, "window");
    const engine::Vec2 place = button->convertToWorldSpace({20, 19});
    engine::input::touchBegan(0, place);
    app.stepSeconds(0.3f);
    EXPECT_TRUE(window->isVisible());
    // The finger slides 600 away, then lifts at the starting point. The window is checked only
    // after both, so the test doesn't tell which of them closes it.
    engine::input::touchMoved(0, place + engine::Vec2(0, -600));
    app.step();
    engine::input::touchEnded(0, place);
    app.stepSeconds(0.3f);
    EXPECT_FALSE(window->isVisible());
}

TEST_F(PuzzleSkillsLayerTest, TwoNoticesAtATimeTheOldestMarked) {
    start();
    auto* notices = engine::make<SystemMessageLayer>();
    scene->addChild(notices, 5000);
    for (const char* text : {"1", "2", "3", "4"}) notices->entryMessage(0, text);
    // Reads the visible places in child order and adds "!" where the sprite shows, so "1!2" is two
    // notices with the first marked.
    auto seen = [&] {
        std::string text;
        for (engine::Node* place : notices->getChildren()) {
            if (!place->isVisible()) continue;
            text += dynamic_cast<engine::Label*>(AppBox::find(place, "m_pOtherLabel"))->getString();
            if (AppBox::find(place, "system_message_sprite")->isVisible()) text += "!";
        }
        return text;
    };
    EXPECT_EQ(seen(), "1!2");
    // Four notices entered at once are shown in pairs: after 3.1 seconds the first two have given
    // way to the next two, and as long again empties the layer.
    app.stepSeconds(3.1f);
    EXPECT_EQ(seen(), "3!4");
    app.stepSeconds(3.1f);
    EXPECT_EQ(seen(), "");
}

}  // namespace
