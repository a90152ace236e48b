/*
 * Checks the numbers that pop up when an enemy is hit, first one label alone and then the node
 * that stacks many of them. The helpers look inside a label's layout for the text of its number
 * and for the timeline that is running, which tells which look was chosen. The stacking test is
 * one long sequence: its hits build on the labels left by earlier ones, so their order matters.
 */
#include "Classes/Battle/View/Enemy/EnemyDamageLabel.h"
#include "Classes/Battle/View/Enemy/PluralEnemyDamageLabel.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/text/Label.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

using Drelm::Framework::UI::UILayer;

namespace {

class EnemyDamageLabelTest : public testing::Test {
protected:
    EnemyDamageLabelTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.scene();
    }
    EnemyDamageLabel* make() {
        auto* label = EnemyDamageLabel::create();
        app.scene()->addChild(label);
        label->setVisible(true);
        return label;
    }
    // Relies on the layout being the label's first child; the cast is unchecked.
    static UILayer* layout(EnemyDamageLabel* label) {
        return static_cast<UILayer*>(label->getChildren().front());
    }
    static std::string number(EnemyDamageLabel* label) {
        return layout(label)->GetUIComponentAtAll<engine::Label>("mNumber01")->getString();
    }
    // A hidden layer reads "-" even if a timeline still runs in it, so "-" means that nothing is
    // to be seen.
    static std::string running(UILayer* layer) {
        engine::Timeline* timeline = layer->getCCBAnimationManager()->running();
        return timeline && layer->isVisible() ? timeline->name : "-";
    }

    AppBox app;
};

TEST_F(EnemyDamageLabelTest, AddsUpUntilItIsCleared) {
    EnemyDamageLabel* label = make();
    // Hits on one label add up, 1200 + 3400 giving "4,600", until clear() starts again from zero.
    // Extra damage joins the same sum but puts a plus sign before it: 500 + 1000 reads "+1,500".
    auto hit = [&](long long damage) {
        label->addDamage(damage, 1, false, CharacterUtility::None, false, false, -1, 1, false);
    };
    hit(1200);
    hit(3400);
    EXPECT_EQ(number(label), "4,600");
    label->clear();
    hit(500);
    EXPECT_EQ(number(label), "500");
    label->addExtraDamage(1000);
    EXPECT_EQ(number(label), "+1,500");
}

TEST_F(EnemyDamageLabelTest, ShowsHowWellAHitWorked) {
    constexpr auto None = CharacterUtility::None, Good = CharacterUtility::Good, Bad = CharacterUtility::Bad;
    struct Row {
        long long damage;
        bool isLast;
        CharacterUtility::AttributeAffinity affinity;
        bool isKiller;
        int type;
        const char *timeline, *badge;
    };
    // The killer timeline wins over the one for affinity, while the badge still tells the
    // affinity. Before the last hit, type 1 shows no badge but type 3 does. A last hit of 0 reads
    // "Block" whatever else is set.
    for (const Row& row : {
             Row{50, false, Good, false, 1, "Normal_Attack", "-"},
             Row{50, false, Good, false, 3, "Normal_Attack", "Weak"},
             Row{50, false, Bad, true, 3, "Normal_Attack_Killer", "Guard"},
             Row{50, true, None, false, 1, "Attack_End_Normal", "-"},
             Row{50, true, Good, false, 1, "Attack_End_Up", "Weak"},
             Row{50, true, Bad, false, 1, "Attack_End_Down", "Guard"},
             Row{50, true, Bad, true, 1, "Attack_End_Killer", "Guard"},
             Row{0, true, Good, true, 1, "Attack_End_Normal", "Block"},
         }) {
        // A new label for each row, since damage would otherwise add up and the 0 of the last row
        // would not be a total of 0.
        EnemyDamageLabel* label = make();
        label->addDamage(row.damage, 2, row.isLast, row.affinity, row.isKiller, false, -1, row.type, false);
        EXPECT_EQ(running(layout(label)), row.timeline);
        EXPECT_EQ(running(layout(label)->GetChildLayer("affinity")), row.badge) << row.timeline;
    }
}

TEST_F(EnemyDamageLabelTest, StacksTheNumbersOfUnitsAndColours) {
    auto* all = PluralEnemyDamageLabel::create(engine::Size(200, 360));
    app.scene()->addChild(all);
    all->setPosition(320, 0);
    auto hit = [&](int attacker, int attribute, int type, bool isExtra = false) {
        all->addDamage(10, attacker, type, attribute, false, CharacterUtility::None, false, false, -1,
                       isExtra);
        // Takes the newest child, which is the label just hit only if the hit made a new one or
        // joined the newest.
        return all->getChildren().back()->getPosition();
    };
    EXPECT_EQ(hit(1, 1, 1), engine::Vec2(0, -60));
    hit(1, 1, 1);
    ASSERT_EQ(all->getChildren().size(), 1u);
    EXPECT_EQ(number(static_cast<EnemyDamageLabel*>(all->getChildren().front())), "20");
    // Another attacker or another attribute gets a line of its own, 36 above the last: -60, -24,
    // 12.
    EXPECT_EQ(hit(2, 3, 1), engine::Vec2(0, -24));
    EXPECT_EQ(hit(1, 3, 1), engine::Vec2(0, 12));
    EXPECT_EQ(hit(2, 3, 3), engine::Vec2(70, 180));  // skills: each hit beside the enemy
    EXPECT_EQ(hit(1, 3, 3), engine::Vec2(-70, 36));
    EXPECT_EQ(hit(1, 3, 3, true), engine::Vec2(-70, 36));
    for (const int unit : {1, 2}) {  // at the edge of the screen: over the others, and not cut off
        all->setPosition(unit == 1 ? 50 : 590, 0);
        const engine::Vec2 place = hit(unit, 3, 3);
        // Unit 1 must stay right of 0 (50 + x) and unit 2 left of 640 (590 + x). The height of 48
        // is one step of 36 above the top line at 12.
        EXPECT_GT(unit == 1 ? place.x : -place.x, -50);
        EXPECT_GE(place.y, 48);
    }

    const auto wordOf = [&](std::size_t line) {
        return running(
            layout(static_cast<EnemyDamageLabel*>(all->getChildren()[line]))->GetChildLayer("affinity"));
    };
    all->clear();
    // Long enough for the cleared labels to be removed; the child indexes below count from 0 only
    // then.
    app.stepSeconds(2.1f);
    for (int unit = 0; unit < 4; ++unit)
        all->addDamage(10, unit, 1, 1, true, CharacterUtility::Bad, false, false, -1, false);
    all->addDamage(10, 2, 1, 1, true, CharacterUtility::Bad, false, false, -1, false);
    EXPECT_EQ(wordOf(2), "-") << "behind the next number";
    EXPECT_EQ(wordOf(3), "Guard");
    // At the usual step of 36 the fourth line would stand at 48, so a stack this high has to sit
    // lower.
    EXPECT_LE(all->getChildren()[3]->getPositionY(), 14) << "the log's button hangs over it";

    all->clear();
    // No wait after clear() here: the new number takes the lowest place although old labels may
    // still be fading.
    EXPECT_EQ(hit(1, 1, 1), engine::Vec2(0, -60));
    app.stepSeconds(2.1f);
    EXPECT_EQ(all->getChildren().size(), 1u);  // the former ones have gone
}

}  // namespace
