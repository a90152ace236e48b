#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Enemy/EnemyStateDataNode.h"
#include "Classes/Battle/View/Enemy/EnemySkillTriggerIconUpdater.h"
#include "Classes/Battle/View/Enemy/MultiSkillIconUpdater.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "platform/engine/node/Scene.h"
#include "tests/battle/Common/Skill/SkillDuel.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

using namespace Battle;

namespace {

// The icon that each place shows; -1: none.
std::vector<int> shown(Node* row) {
    std::vector<int> items;
    std::function<void(Node*)> look = [&](Node* node) {
        if (node->getName() == "icon") items.push_back(node->getParent()->isVisible() ? node->getTag() : -1);
        for (Node* child : node->getChildren()) look(child);
    };
    look(row);
    return items;
}

TEST(MultiSkillIconUpdaterTest, OneIconForEachKindAndTurnsWhereTheRowIsShort) {
    AppBox app;
    Drelm::Framework::CCBI::CCBIAutoLoader::Init();
    SkillDuel duel({{Fighter::Red, 3000, 1000, 100}}, {{Fighter::Green, 100000, 500, 300}});
    Node* row = Node::create();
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

    duel.useSkill(duel.enemy(1), "[effect:enhance_enemy, target:enemy_all, turn:3, status:attack, val:1.5]");
    duel.useSkill(duel.enemy(1), "[effect:enhance_enemy, target:enemy_all, turn:4, status:attack, val:2]");
    updater->updateStatus(true);
    ASSERT_EQ(updater->getIcons().size(), 3u) << "both strengthen the attack";
    EXPECT_EQ(shown(row), (std::vector<int>{0, 1}));
    ASSERT_TRUE(app.stepUntil([&] { return shown(row) == std::vector<int>{2, -1}; }, 150));
    EXPECT_TRUE(app.stepUntil([&] { return shown(row) == std::vector<int>{0, 1}; }, 150));
}

TEST(EnemySkillTriggerIconUpdaterTest, NamesWhatTheEnemyAnswers) {
    using Icons = EnemySkillTriggerIconUpdater;
    struct Case {
        Icons::Type type;
        BlockAttribute color;
        BlockType panel;
        const char* status;
        const char* name;
    } cases[] = {
        {Icons::PanelBreak, BlockAttribute::Red, BlockType::Normal, "", "icon_TD_normal_red.png"},
        {Icons::PanelBreak, BlockAttribute::None, BlockType::Jammer, "", "icon_TD_jammer_all.png"},
        {Icons::PanelBreak, BlockAttribute::Red, BlockType::Normal, "protect", "icon_TP_protect_all.png"},
        {Icons::PanelRemain, BlockAttribute::Heal, BlockType::Normal, "", "icon_TP_normal_pink.png"},
        {Icons::UnitSkill, BlockAttribute::None, BlockType::None, "", "icon_T_skill_all.png"},
        {Icons::LockPanelUpper, BlockAttribute::None, BlockType::None, "", "icon_TP_durable_all_upper.png"}};
    for (const Case& c : cases) {
        Icons::TriggerModel trigger;
        trigger.type = c.type;
        trigger.panelAttribute = c.color;
        trigger.panelType = c.panel;
        trigger.panelStatus = c.status;
        EXPECT_EQ(Icons::getTriggerIconTextureName(trigger), c.name);
    }

    AppBox app;
    SkillDuel duel({{Fighter::Red, 3000, 1000, 100}}, {{Fighter::Green, 100000, 500, 300}});
    auto* skill = duel.addSkill<EnemySkillNodeBase>(duel.enemy(1)->GetChild<EnemyStateDataNode>(),
                                                    "[effect:spread, val:1]");
    for (auto [key, value] : {std::pair("invoke_times", -1),
                              {"invoke_upper_lock_panel_count", 5},
                              {"invoke_lower_lock_panel_count", 3}}) {
        skill->GetModel()->SetValue(key, value);
    }
    auto row = RefPtr<Node>(Node::create());
    auto updater = RefPtr<Icons>::adopt(new Icons(row));
    updater->addOwner(duel.enemy(1));
    updater->updateStatus(false);
    ASSERT_EQ(updater->getTriggers().size(), 2u);
    EXPECT_EQ(updater->getTriggers()[0].panelCount, 5);
    EXPECT_EQ(updater->getTriggers()[1].panelCount, 3);
    EXPECT_EQ(updater->getTriggers()[0].state, Icons::New);
    updater->updateStatus(false);
    EXPECT_EQ(updater->getTriggers()[0].state, Icons::Noticed);
}

}  // namespace
