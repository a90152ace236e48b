/*
 * Checks the row of status icons for an enemy while skills add statuses to it: one icon for each
 * kind, and pages that take turns where the row is too short for all. A duel supplies the statuses
 * by using skills, and shown reads the result back from the node tree.
 */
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
    // A std::function, so that the lambda can call itself by name. A parent comes before its
    // children, and they in their order, which fixes the order of the list.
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
    // A width of 70 holds two icons, so a third has to wait for its turn.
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

    // This skill and the next share one icon, so virus, sleep and attack make three. The two
    // places show 0 and 1 first, then 2 beside an empty place, then 0 and 1 again.
    duel.useSkill(duel.enemy(1), "[effect:enhance_enemy, target:enemy_all, turn:3, status:attack, val:1.5]");
    duel.useSkill(duel.enemy(1), "[effect:enhance_enemy, target:enemy_all, turn:4, status:attack, val:2]");
    updater->updateStatus(true);
    ASSERT_EQ(updater->getIcons().size(), 3u) << "both strengthen the attack";
    EXPECT_EQ(shown(row), (std::vector<int>{0, 1}));
    ASSERT_TRUE(app.stepUntil([&] { return shown(row) == std::vector<int>{2, -1}; }, 150));
    EXPECT_TRUE(app.stepUntil([&] { return shown(row) == std::vector<int>{0, 1}; }, 150));
}

}  // namespace
