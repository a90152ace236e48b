/*
 * Checks the icons and texts that tell a player what state an enemy is in and what sets off its
 * skills. A small duel supplies real units and skills; the tests change them, have an updater
 * refresh a row of icons, and then walk the node tree to read what is there. Refreshing is itself
 * part of what is tested: an icon plays one timeline when new and another on the next update, so
 * the number and order of updateStatus() calls matter. The last test reads the same conditions as
 * words from a pop-up.
 */
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Enemy/EnemyStateDataNode.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "Classes/Battle/View/Enemy/EnemySkillTriggerIconUpdater.h"
#include "Classes/Battle/View/Enemy/EnemyStatusLayer.h"
#include "Classes/Battle/View/Enemy/MultiSkillIconUpdater.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/text/Label.h"
#include "tests/battle/Common/Skill/SkillDuel.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

using namespace Battle;

namespace {

// Hidden ones too.
void forEachNode(Node* from, const std::function<void(Node*)>& look) {
    // Parent first, then the children in their order, which gives the order of the lists built
    // from it. The callback must not add or remove children, as the loop runs over the live list.
    look(from);
    for (Node* child : from->getChildren()) forEachNode(child, look);
}

// The icon that each place shows; -1: none.
std::vector<int> shown(Node* row) {
    std::vector<int> items;
    forEachNode(row, [&](Node* node) {
        // The tag holds the icon's index, and the place is shown or hidden through the icon's
        // parent, so it is the parent's visibility that counts.
        if (node->getName() == "icon") items.push_back(node->getParent()->isVisible() ? node->getTag() : -1);
    });
    return items;
}

TEST(MultiSkillIconUpdaterTest, OneIconForEachKindAndTurnsWhereTheRowIsShort) {
    AppBox app;
    Drelm::Framework::CCBI::CCBIAutoLoader::Init();
    SkillDuel duel({{Fighter::Red, 3000, 1000, 100}}, {{Fighter::Green, 100000, 500, 300}});
    Node* row = Node::create();
    // Wide enough for two places, so a third icon has to wait for its turn.
    row->setContentSize(Size(70, 30));
    app.scene()->addChild(row);
    auto updater = RefPtr<MultiSkillIconUpdater>::adopt(new MultiSkillIconUpdater(row));
    updater->addOwner(duel.enemy(1));
    updater->updateStatus(true);
    EXPECT_TRUE(shown(row).empty());

    duel.useSkill(duel.unit(1), "[effect:virus, target:enemy_all, turn:2, rate:1, val:300, damage_type:fix]");
    duel.useSkill(duel.unit(1), "[effect:sleep, target:enemy_all, turn:2, rate:1]");
    EXPECT_TRUE(updater->hasVirus());
    EXPECT_FALSE(updater->hasCounter());
    ASSERT_EQ(updater->getIcons().size(), 2u);
    EXPECT_EQ(shown(row), (std::vector<int>{0, 1}));

    // Two effects of different length and strength, but of one kind: with virus and sleep that
    // makes three icons, not four.
    duel.useSkill(duel.enemy(1), "[effect:enhance_enemy, target:enemy_all, turn:3, status:attack, val:1.5]");
    duel.useSkill(duel.enemy(1), "[effect:enhance_enemy, target:enemy_all, turn:4, status:attack, val:2]");
    updater->updateStatus(false);
    updater->updateStatus(true);  // shows what the first has found
    ASSERT_EQ(updater->getIcons().size(), 3u) << "both strengthen the attack";
    EXPECT_EQ(shown(row), (std::vector<int>{0, 1}));
    // Three icons take turns in two places: 0 and 1, then 2 beside an empty place, then 0 and 1
    // again.
    ASSERT_TRUE(app.stepUntil([&] { return shown(row) == std::vector<int>{2, -1}; }, 150));
    EXPECT_TRUE(app.stepUntil([&] { return shown(row) == std::vector<int>{0, 1}; }, 150));
}

TEST(EnemySkillTriggerIconUpdaterTest, NamesWhatTheEnemyAnswers) {
    using Icons = EnemySkillTriggerIconUpdater;
    // A status takes the place of colour and type in the name: the red normal panel with "protect"
    // gives protect_all. Without one, type and colour are both named, and no colour reads "all".
    struct Case {
        TriggerModel::Type type;
        BlockAttribute color;
        BlockType panel;
        const char* status;
        const char* name;
    } cases[] = {
        {TriggerModel::PanelBreak, BlockAttribute::Red, BlockType::Normal, "", "icon_TD_normal_red.png"},
        {TriggerModel::PanelBreak, BlockAttribute::None, BlockType::Jammer, "", "icon_TD_jammer_all.png"},
        {TriggerModel::PanelBreak, BlockAttribute::Red, BlockType::Normal, "protect",
         "icon_TP_protect_all.png"},
        {TriggerModel::PanelRemain, BlockAttribute::Heal, BlockType::Normal, "", "icon_TP_normal_pink.png"},
        {TriggerModel::UnitSkill, BlockAttribute::None, BlockType::None, "", "icon_T_skill_all.png"},
        {TriggerModel::LockPanelUpper, BlockAttribute::None, BlockType::None, "",
         "icon_TP_durable_all_upper.png"}};
    for (const Case& c : cases) {
        // A new trigger for each case, so that no field is left over from the one before.
        TriggerModel trigger;
        trigger.type = c.type;
        trigger.panelAttribute = c.color;
        trigger.panelType = c.panel;
        trigger.panelStatus = c.status;
        EXPECT_EQ(Icons::getTriggerIconTextureName(trigger), c.name);
    }
}

// Gives each test an enemy in a duel and a row of icons that follows it. Skills made by add() hang
// below the enemy's state data, where the updater and the pop-up find them through their owner.
// Members are built in the order they stand in, so the app exists before the duel and the row.
class AnnouncedSkillTest : public testing::Test {
protected:
    AnnouncedSkillTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        row->setContentSize(Size(140, 40));
        app.scene()->addChild(row);
        updater = RefPtr<EnemySkillTriggerIconUpdater>::adopt(new EnemySkillTriggerIconUpdater(row));
        updater->addOwner(duel.enemy(1));
    }
    EnemySkillNodeBase* add(const std::vector<std::pair<const char*, int>>& values) {
        auto* skill = duel.addSkill<EnemySkillNodeBase>(duel.enemy(1)->GetChild<EnemyStateDataNode>(),
                                                        "[effect:spread, val:1]");
        skill->GetModel()->SetValue("invoke_times", -1);
        skill->GetModel()->SetValue("invoke_rate", 100.0f);
        skill->GetModel()->SetValue("attention_type", 0);
        // Comes last, so that a test can override the defaults set above.
        for (auto [key, value] : values) skill->GetModel()->SetValue(key, value);
        return skill;
    }
    // "timeline number" of each icon
    std::vector<std::string> icons() {
        std::vector<std::string> found;
        forEachNode(row, [&](Node* node) {
            auto* icon = dynamic_cast<Drelm::Framework::UI::UILayer*>(node);
            if (!icon) return;
            // Expects each layer in the row to have a timeline running; there is no check for
            // null.
            std::string text = icon->getCCBAnimationManager()->running()->name;
            auto* number = icon->GetUIComponent<engine::Label>("turnCount");
            // The label may hold a text even when it is not shown, so the number counts only while
            // "count" is visible.
            if (icon->GetUIComponent("count")->isVisible()) text += " " + number->getString();
            found.push_back(text);
        });
        return found;
    }
    using Texts = std::vector<std::string>;

    AppBox app;
    SkillDuel duel{{{Fighter::Red, 3000, 1000, 100}}, {{Fighter::Green, 100000, 500, 300}}};
    RefPtr<Node> row = Node::create();
    RefPtr<EnemySkillTriggerIconUpdater> updater;
};

TEST_F(AnnouncedSkillTest, EachConditionHasAnIconWithItsNumber) {
    // An upper and a lower bound make two icons for one skill. A new icon plays "upper", and the
    // next update turns it to "default".
    add({{"invoke_upper_lock_panel_count", 5}, {"invoke_lower_lock_panel_count", 3}});
    updater->updateStatus(true);
    EXPECT_EQ(icons(), (Texts{"upper 5", "upper 3"}));
    // With both bounds at 4 the two conditions merge into one of type LockPanelEqual. It comes
    // third, after the two of the first skill, and it alone is new.
    add({{"invoke_upper_lock_panel_count", 4}, {"invoke_lower_lock_panel_count", 4}});
    updater->updateStatus(true);
    EXPECT_EQ(icons(), (Texts{"default 5", "default 3", "upper 4"}));
    EXPECT_EQ(updater->getTriggers()[2].type, TriggerModel::LockPanelEqual);
}

TEST_F(AnnouncedSkillTest, TellsHowNearTheSkillIs) {
    EnemySkillNodeBase* skill =
        add({{"invoke_unit_skill_trigger", 1}, {"invoke_panel_break_count", 1}, {"invoke_panel_count", 7}});
    // Each call updates the icons once, so two calls with nothing changed between them still
    // differ: "upper" first, then "default".
    auto expect = [&](const Texts& texts) {
        updater->updateStatus(true);
        EXPECT_EQ(icons(), texts);
    };
    expect({"upper", "upper 7"});
    expect({"default", "default 7"});
    // Meets the condition on unit skills but not the one on seven panels, so only the first icon
    // changes.
    duel.statistic->SetValue("skill_in_turn", 1);
    expect({"buff_repeat", "default 7"});
    // Only the kind of attention changes here, and with it the timeline goes from buff to debuff.
    skill->GetModel()->SetValue("attention_type", 2);
    expect({"debuff_repeat", "default 7"});
    skill->GetModel()->SetValue("invoke_panel_count", 0);  // so that it can be chosen
    // With no turns left and every condition met, the enemy can pick the skill; once picked, both
    // icons leave the repeating timeline.
    duel.enemy(1)->setTurn(0, false);
    duel.enemy(1)->decideInvokeSkill();
    expect({"debuff", "debuff 0"});
}

// The same conditions in words; a line lies between two skills.
TEST_F(AnnouncedSkillTest, ThePopUpListsWhatSetsThemOff) {
    const auto lines = [&] {
        // A new pop-up for each reading, so that it shows the skill's values as they are now. It
        // may be null, and the list then stays empty.
        auto* popUp = EnemyStatusLayer::create(duel.enemy(1), {});
        Texts found;
        const auto read = [&](Node* node) {
            auto* text = dynamic_cast<engine::Label*>(node);
            if (text && node->getName() == "textEnemy")
                found.push_back(node->isVisible() ? text->getString() : "-");
        };
        if (popUp) forEachNode(popUp, read);
        return found;
    };
    EXPECT_EQ(lines(), Texts());
    EnemySkillNodeBase* panels = add({{"invoke_panel_break_count", 1}, {"invoke_panel_count", 5}});
    const auto asks = [&](const char* color, const char* type, const char* status) {
        // All three values are set on each call, so nothing remains from the question before.
        panels->GetModel()->SetValue("invoke_panel_attribute", std::string(color));
        panels->GetModel()->SetValue("invoke_panel_type", std::string(type));
        panels->GetModel()->SetValue("invoke_panel_status", std::string(status));
        return lines();
    };
    // The colour stands before the noun, the type replaces "panels", and a status is put as an
    // adjective.
    EXPECT_EQ(asks("red", "", ""), Texts{"Red panels broken: 5 or more"});
    EXPECT_EQ(asks("red", "jammer", ""), Texts{"Red jammers broken: 5 or more"});
    EXPECT_EQ(asks("", "", "freeze"), Texts{"Frozen panels broken: 5 or more"});
    // Removed at once, or its line would also appear in the lists below.
    duel.manager->DestroyNodeNow(panels);
    add({{"invoke_upper_lock_panel_count", 5}, {"invoke_lower_lock_panel_count", 2}});
    const Texts first{"A locked panel at 5 or less", "A locked panel at 2 or more"};
    EXPECT_EQ(lines(), first);
    add({{"invoke_upper_lock_panel_count", 3}, {"invoke_lower_lock_panel_count", 3}});
    // The second skill has equal bounds, so it adds one line, "exactly 3", after the gap, where
    // the first has two.
    EXPECT_EQ(lines(), (Texts{first[0], first[1], "-", "A locked panel at exactly 3"}));
}

}  // namespace
