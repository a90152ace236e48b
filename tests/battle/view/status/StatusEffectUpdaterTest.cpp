/*
 * Runs a real duel and watches how its statuses appear as children of a panel. An updater gets the
 * panel and a unit, and updateStatus() brings the panel in line with the statuses that the unit
 * has by then. Skills add statuses and deleting their nodes takes them away, so updateStatus()
 * follows such a change before the panel is looked at.
 */
#include "Classes/Battle/Common/Status/Hindrance/HungupStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/SleepStatusNode.h"
#include "Classes/Battle/View/Status/StatusEffectUpdater.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/node/Scene.h"
#include "tests/battle/Common/Skill/SkillDuel.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

using namespace Battle;

TEST(StatusEffectUpdaterTest, StatusesTakeTurnsOverTheirOwner) {
    AppBox app;
    Drelm::Framework::CCBI::CCBIAutoLoader::Init();
    SkillDuel duel({{Fighter::Red, 3000, 1000, 100}}, {{Fighter::Green, 100000, 500, 300}});
    Node* panel = Node::create();
    app.scene()->addChild(panel);
    auto updater = RefPtr<StatusEffectUpdater>::adopt(new StatusEffectUpdater(panel, {20, 30}));
    updater->addNode(duel.unit(1));
    // By the last part of each layout: "lock" of a bound unit, "second" of a sleeper.
    auto seen = [&] {
        // A visible child needs at least one part of its own, since back() of an empty list is
        // undefined.
        std::string names;
        for (Node* child : panel->getChildren()) {
            if (child->isVisible()) names += child->getChildren().back()->getName() + " ";
        }
        return names;
    };
    duel.useSkill(duel.unit(1),
                  "[effect:enhance_unit, target:myself, turn:3, status:attack, val:2, calc:mul]");
    updater->updateStatus();
    EXPECT_TRUE(panel->getChildren().empty()) << "most statuses have none";

    duel.useSkill(duel.enemy(1), "[effect:hungup, target:unit_all, turn:3, rate:1, animation:hungup04]");
    duel.useSkill(duel.enemy(1), "[effect:sleep, target:unit_all, turn:3, rate:1]");
    updater->updateStatus();
    EXPECT_EQ(seen(), "lock ");
    EXPECT_TRUE(app.stepUntil([&] { return seen() == "second "; }, 150));
    // An update without a change must not send the turn back to "lock".
    updater->updateStatus();
    EXPECT_EQ(seen(), "second ") << "it plays on";

    updater->setEffectVisible(false);
    EXPECT_EQ(seen(), "");
    // Time passes while hidden, yet nothing may come into view by itself.
    app.stepSeconds(3);
    EXPECT_EQ(seen(), "");
    updater->setEffectVisible(true);
    EXPECT_EQ(seen(), "lock ") << "from the first again";

    duel.unit(1)->GetChild<HungupStatusNode>()->deleteNodeImmediately();
    updater->updateStatus();
    EXPECT_EQ(seen(), "second ");
    // With one status left there is nobody to hand over to, so it stays.
    app.stepSeconds(5);
    EXPECT_EQ(seen(), "second ");
    duel.unit(1)->GetChild<SleepStatusNode>()->deleteNodeImmediately();
    updater->updateStatus();
    EXPECT_TRUE(panel->getChildren().empty());
}
