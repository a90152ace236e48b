// The pages that change characters of a running battle, and give them other skills.
#include "Classes/Battle/Common/Skill/EnemySkillNodeBase.h"
#include "Classes/Battle/Common/Skill/ReplaceSkill.h"
#include "Classes/Battle/Common/Skill/SkillModelBase.h"
#include "Classes/debug/Character/DebugEnemyNode.h"
#include "Classes/debug/Character/EnemyDebugLayer.h"
#include "Classes/debug/Character/PartyDebugLayer.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/debug/Skill/SkillTextRows.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/text/Label.h"
#include "platform/engine/widget/EditBox.h"
#include "tests/debug/DebugBattle.h"

using namespace Battle;

namespace {

// Collects every T below the node, each one before those inside it; the node itself is not looked
// at.
template <class T>
std::vector<T*> allBelow(Node* node) {
    std::vector<T*> found;
    for (Node* child : node->getChildren()) {
        if (auto* one = dynamic_cast<T*>(child)) found.push_back(one);
        for (T* one : allBelow<T>(child)) found.push_back(one);
    }
    return found;
}

class CharacterDebugTest : public DebugBattle {
protected:
    // Goes from the area to its first floor, to the enemy counted from 1, to its first state data.
    // It changes the models, so it belongs before start.
    void addSkill(int enemy, const char* text) {
        Model* form = models.area->children()
                          .front()
                          ->children()[static_cast<std::size_t>(enemy - 1)]
                          ->children()
                          .front();
        form->AddChild(makeSkill("EnemySkillModelBase", text, "own", ""));
    }
    void open(const char* page) {
        openMenu();
        app->tapText(page);
        app->step(2);
    }
    // The first, or the second …, in the strip.
    void choose(int index) {
        // Places are 120 apart and the first is at x = 140. The place of a dead enemy stays empty,
        // so index is the enemy's number, not its rank among the living.
        app->tap(Vec2(70 + 70 + 120 * static_cast<float>(index - 1), 88 + 750 + 75));
        app->step(2);
    }
    // Fills the boxes of this character alone, found by its model. If no page shows it, nothing is
    // typed and nothing fails here.
    void type(const Model* character, const char* parameter, const char* text) {
        for (CharacterStatusLayer* status : allBelow<CharacterStatusLayer>(scene)) {
            if (status->getModel() == character) status->getEditBox(parameter)->setText(text);
        }
    }
    // The cast is unchecked, so it needs a battle whose enemies are made as DebugEnemyNode.
    DebugEnemyNode* debugEnemy(int index) { return static_cast<DebugEnemyNode*>(enemy(index)); }
    const Model* formOf(int index) { return enemy(index)->getCurrentStateData()->GetModel(); }
    // The line that is edited when no row can be made of it.
    void giveSkill(const char* text) {
        choose(1);
        app->tapText("スキル");
        app->step(2);
        std::vector<engine::EditBox*> boxes = allBelow<engine::EditBox>(scene);
        // The width of 500 tells the line of the skill from the other edit boxes in the scene.
        for (engine::EditBox* box : boxes) {
            if (box->getContentSize().width == 500) box->setText(text);
        }
        const Vec2 ok = OnScreen::middleOf(OnScreen::nodesShowing("OK").front());
        app->tap(ok);
        app->step(10);
    }
};

TEST_F(CharacterDebugTest, EnemiesGetOtherValues) {
    start();
    enemy(2)->setHp(0);
    open("▷ エネミー");
    std::vector<float> places;
    for (const engine::MenuItem* item : allBelow<engine::MenuItem>(scene)) {
        if (item->getContentSize() == Size(100, 100)) places.push_back(item->getPosition().x);
    }
    EXPECT_EQ(places, (std::vector<float>{70, 310})) << "the second is dead";
    choose(1);
    type(formOf(1), "max_hp", "1234");
    type(formOf(1), "speed", "2");
    type(formOf(3), "max_hp", "none");
    // Cancelling must drop what was typed: still 1,000 hit points and 3 turns.
    app->tapText("CANCEL");
    app->step(2);
    EXPECT_EQ(enemy(1)->getMaxHp(), 1000);
    EXPECT_EQ(enemy(1)->getTurn(), 3);

    app->tapText("▷ エネミー");
    app->step(2);
    type(formOf(1), "max_hp", "1234");
    type(formOf(1), "speed", "2");
    // Text that is no number must not kill: the third enemy ends at 1.
    type(formOf(3), "max_hp", "none");
    app->tapText("OK");
    app->step(2);
    // The enemy was at its full 1,000 and is at the new maximum now; the typed speed has become
    // its turns left as well.
    EXPECT_EQ(enemy(1)->getHp(), 1234);
    EXPECT_EQ(enemy(1)->getMaxHp(), 1234);
    EXPECT_EQ(enemy(1)->getTurn(), 2);
    EXPECT_EQ(enemy(2)->getHp(), 0) << "the dead stay dead";
    EXPECT_EQ(enemy(3)->getHp(), 1) << "nobody lives without hit points";
}

TEST_F(CharacterDebugTest, AnEnemyUsesTheSkillThatItWasGivenLast) {
    for (int i = 0; i < 2; ++i) addSkill(1, "[effect:normal, val:1]");
    start();
    ASSERT_EQ(debugEnemy(1)->getEnemySkills().size(), 2u);
    // Both skills have the same text, so the one that must survive is remembered by its node.
    const EnemySkillNodeBase* second = debugEnemy(1)->getEnemySkills()[1];
    open("▷ エネミー");
    giveSkill("[effect:spread, val:1]");
    // This gift replaces the one before it and not the enemy's other skill, so there are still
    // two.
    giveSkill("[effect:heal, target:enemy_all, val:0.5]");
    const auto skills = debugEnemy(1)->getEnemySkills();
    ASSERT_EQ(skills.size(), 2u);
    EXPECT_TRUE(skills[0] == second || skills[1] == second);
    ASSERT_TRUE(debugEnemy(1)->debugNormalSkill);
    EXPECT_EQ(debugEnemy(1)->debugNormalSkill->GetModel()->GetValue<std::string>("skill_comment"),
              "[effect:heal, target:enemy_all, val:0.5]");

    app->tapText("CANCEL");
    enemy(1)->setHp(100);
    // With one turn left, the enemy acts as soon as the player's turn is over.
    debugEnemy(1)->getCurrentStateData()->setTurn(1);
    scene->skipPlayerInput();
    // Lets the battle leave PlayerInput first; otherwise waitFor could find that state still
    // running and return at once.
    app->step(60);
    ASSERT_TRUE(waitFor(StateId::PlayerInput));
    // 100 plus half of the maximum of 1,000.
    EXPECT_EQ(enemy(1)->getHp(), 600);
}

// The player's turn may end, and a skill change, while somebody still edits it.
TEST_F(CharacterDebugTest, ASkillThatHasGoneIsLeftAlone) {
    addSkill(1, "[effect:normal, val:1]");
    start();
    open("▷ エネミー");
    choose(1);
    app->tapText("スキル");
    app->step(2);
    // The open page now edits a skill that the enemy has no more; OK below must neither bring it
    // back nor change its successor.
    replaceSkill(debugEnemy(1)->getEnemySkills()[0],
                 makeSkill("EnemySkillModelBase", "[effect:normal, val:2]", "other", ""));
    scene->skipPlayerInput();
    app->step(60);
    ASSERT_TRUE(waitFor(StateId::PlayerInput));
    app->tap(OnScreen::middleOf(OnScreen::nodesShowing("OK").front()));
    app->step(10);
    ASSERT_EQ(debugEnemy(1)->getEnemySkills().size(), 1u);
    EXPECT_EQ(debugEnemy(1)->getEnemySkills()[0]->getSkillName(), "other");
}

TEST_F(CharacterDebugTest, UnitsGetOtherValues) {
    models.unit->SetValue("max_hp", 7300LL);
    models.unit->SetValue("hp", 7300LL);
    start();
    open("▷ ユニット");
    choose(1);
    type(models.unit, "max_hp", "5000");
    type(models.unit, "max_hp_plus", "100");
    app->tapText("OK");
    app->step(2);
    // 5,000 and the extra 100 add up, and the party of this one unit has the same total, all of it
    // left.
    EXPECT_EQ(models.unit->GetValue<long long>("hp"), 5100);
    EXPECT_EQ(PartyNode::ofBattle()->getMaxHp(), 5100);
    EXPECT_EQ(PartyNode::ofBattle()->getCurrentHp(), 5100);
}

// Text, then label; a line that says neither is none's fault.
TEST_F(CharacterDebugTest, ATestersFileBringsMoreSkills) {
    app->write("TestUnitSkill.txt", "[effect:heal, target:party, val:10]@Warm soup\n:@\n");
    models.unit->AddChild(makeSkill("UnitSkillModelBase", "[effect:heal, target:party, val:1]", "own", ""));
    start();
    open("▷ ユニット");
    choose(1);
    // Leaves Text as the one category that is on, so the list offers what the file brings and OK
    // takes Warm soup without a choice being made.
    for (const char* category : {"Attack", "Heal", "Enhance", "Puzzle", "Others", "Text"}) {
        DebugSetting::getInstance()->saveDebugData(std::string("DebugCategory") + category,
                                                   std::string(category) == "Text");
    }
    app->tapText("スキル");
    app->step(2);
    EXPECT_FALSE(OnScreen::nodesShowing("Warm soup").empty());
    app->tap(OnScreen::middleOf(OnScreen::nodesShowing("OK").front()));
    app->step(10);
    UnitNode* unit = PartyNode::ofBattle()->getUnitList().front();
    EXPECT_EQ(unit->getSkillName(), "Warm soup");

    // Now all six categories are off, and the skill comes from the line that giveSkill fills.
    DebugSetting::getInstance()->saveDebugData("DebugCategoryText", false);
    giveSkill("");
    EXPECT_TRUE(unit->getSkillComment().empty()) << unit->getSkillComment();
}

TEST(SkillTextRowsTest, TextsSurvive) {
    const std::string twice =
        "[effect:color_gain, turn:6, val:100, block_color:block_red],[effect:color_gain, turn:6, val:100, "
        "block_color:block_blue]";
    // Two effects of four parameters each make 8 rows. Rows 4 to 7 are effect, turn, val and
    // block_color of the second, so row 6 is its val.
    SkillTextRows rows = splitSkillText(twice);
    ASSERT_EQ(rows.size(), 8u);
    rows[6].second = "50";
    // The spaces after the commas are not kept.
    EXPECT_EQ(joinSkillText(rows),
              "[effect:color_gain,turn:6,val:100,block_color:block_red],[effect:color_gain,turn:6,val:50,"
              "block_color:block_blue]");
    // One bad part spoils the whole text, such as a missing effect, a name without a value or an
    // empty piece: the result is empty, not partial.
    for (const char* other :
         {"", "none", "[val:1]", "[effect:heal, val]", "[effect:heal,,val:1]", "[effect:]", "@"})
        EXPECT_TRUE(splitSkillText(other).empty()) << other;
}

}  // namespace
