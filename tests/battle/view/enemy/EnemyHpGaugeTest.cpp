/*
 * Checks the enemy's hit point gauge: its bar, its percentage, the preview of a heal and the arrow
 * for the next skill. Each test makes a gauge that has already settled, changes its hit points and
 * reads the parts by name. The bar and the hit points change at once, while the percentage and the
 * lost part wait for startDecreaseDamageAnimation(), so tests that read the number start that
 * animation and step the time past its length.
 */
#include "Classes/Battle/Common/Skill/EnemySkillNodeBase.h"
#include "Classes/Battle/View/Enemy/EnemyHpGauge.h"
#include "Classes/Battle/View/Resource/BattleResourceLoader.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/debug/Character/DebugEnemyHpGauge.h"
#include "Classes/debug/DebugSetting.h"
#include "Classes/debug/SampleBattle.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/text/Label.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

using namespace Battle;

namespace {

class EnemyHpGaugeTest : public testing::Test {
protected:
    EnemyHpGaugeTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        BattleResourceLoader::getInstance().forceLoad();
        app.scene();
    }
    // Both calls with a time of 0 settle the gauge at once, so that a test can read the percentage
    // without stepping the app.
    template <class Gauge = EnemyHpGauge>
    Gauge* make(long long hp, long long maxHp, int further = 0) {
        auto* gauge = Gauge::create(EnemyHpGauge::Usual, 0, further);
        app.scene()->addChild(gauge);
        gauge->setHpData(hp, maxHp);
        gauge->updateGauge(0);
        gauge->startDecreaseDamageAnimation(0);
        return gauge;
    }
    static std::string percent(EnemyHpGauge* gauge) {
        return gauge->getHpLayer()
            ->GetChildLayer("hp_percent")
            ->GetUIComponent<engine::Label>("rest_hp")
            ->getString();
    }
    static engine::Node* part(EnemyHpGauge* gauge, const char* name) {
        return gauge->getHpLayer()->GetUIComponent(name);
    }

    AppBox app;
};

TEST_F(EnemyHpGaugeTest, TellsFullAndEmptyOnlyWhenItIsSo) {
    struct Row {
        long long hp, maxHp;
        const char* shown;
    };
    // The percentage is rounded up, so 50.1 reads 51 and 0.01 reads 1, but anything short of full
    // stops at 99: 99.99 would otherwise read 100.
    for (const Row& row : {Row{10000, 10000, "100"}, Row{9999, 10000, "99"}, Row{5010, 10000, "51"},
                           Row{1, 10000, "1"}, Row{0, 10000, "0"}}) {
        EXPECT_EQ(percent(make(row.hp, row.maxHp)), row.shown) << row.hp;
    }
}

TEST_F(EnemyHpGaugeTest, LosesAtOnceWhatThePercentageCountsDown) {
    EnemyHpGauge* gauge = make(1000, 1000);
    gauge->addDamage(300);
    gauge->addDamage(100);
    // 300 + 100 of 1000 are lost: the bar drops to 0.6 and the lost part covers the other 0.4,
    // while the number stays at 100 until the countdown is started.
    EXPECT_FLOAT_EQ(part(gauge, "enemyHpGauge")->getScaleX(), 0.6f);
    EXPECT_TRUE(part(gauge, "enemyHpAnime")->isVisible());
    EXPECT_NEAR(part(gauge, "enemyHpAnime")->getScaleX(), 0.4f, 1e-5f);
    EXPECT_EQ(percent(gauge), "100");

    gauge->startDecreaseDamageAnimation(0.5f);
    // Halfway through the 0.5 seconds the number must lie strictly between both ends; 0.6 seconds
    // in all leave a margin for the last frame.
    app.stepSeconds(0.25f);
    EXPECT_GT(std::stoi(percent(gauge)), 60);
    EXPECT_LT(std::stoi(percent(gauge)), 100);
    app.stepSeconds(0.35f);
    EXPECT_EQ(percent(gauge), "60");
    EXPECT_FALSE(part(gauge, "enemyHpAnime")->isVisible());

    // Far more than the 600 left; the hit points stop at 0 and do not go negative.
    gauge->addDamage(5000);
    EXPECT_EQ(gauge->getCurrentHp(), 0);
    EXPECT_EQ(part(gauge, "enemyHpGauge")->getScaleX(), 0);
}

// 62 % to 60 %: on the way down the number meets 60.9, which reads 61.
TEST_F(EnemyHpGaugeTest, CountsDownToTheExactPercentage) {
    struct Row {
        long long from, damage;
        const char* shown;
    };
    // The last number must come from the exact hit points: 620 - 20 is 60 %, 15 - 5 is 1 %, and
    // 999 of 1000 reads 99.
    for (const Row& row : {Row{620, 20, "60"}, Row{15, 5, "1"}, Row{1000, 1, "99"}, Row{300, 300, "0"}}) {
        EnemyHpGauge* gauge = make(row.from, 1000);
        gauge->addDamage(row.damage);
        gauge->startDecreaseDamageAnimation(0.5f);
        app.stepSeconds(0.6f);
        EXPECT_EQ(percent(gauge), row.shown) << row.from;
    }
}

TEST_F(EnemyHpGaugeTest, DamageCountsWhileTheBarStillHeals) {
    EnemyHpGauge* gauge = make(200, 1000);
    gauge->heal(600);
    // Short enough that the heal is still running when the damage arrives. The result must be 200
    // + 600 - 500 = 300, not a value taken from the bar halfway.
    app.stepSeconds(0.2f);
    gauge->addDamage(500);
    gauge->startDecreaseDamageAnimation(0.1f);
    app.stepSeconds(1);
    EXPECT_FLOAT_EQ(part(gauge, "enemyHpGauge")->getScaleX(), 0.3f);
}

TEST_F(EnemyHpGaugeTest, PreviewsWhatPanelsWillHealAndForgetsItWithTheHeal) {
    EnemyHpGauge* gauge = make(500, 1000);
    engine::Node* preview = part(gauge, "enemyHpHealAnime");
    gauge->previewHeal(200);
    app.stepSeconds(0.3f);
    EXPECT_TRUE(preview->isVisible());
    EXPECT_NEAR(preview->getScaleX(), 0.2f, 1e-4f);
    gauge->previewHeal(900);  // no more than the enemy can hold
    app.stepSeconds(0.3f);
    EXPECT_NEAR(preview->getScaleX(), 0.5f, 1e-4f);

    gauge->addDamage(100);
    // The wish for 900 is remembered, not the 500 it was cut to: with 400 hit points left there is
    // room for 600, so the preview grows to 0.6.
    gauge->recalcPreviewHeal();
    app.stepSeconds(0.3f);
    EXPECT_NEAR(preview->getScaleX(), 0.6f, 1e-4f);

    // The real heal is 300, less than was previewed, so 400 becomes 700 and the preview goes.
    gauge->heal(300);
    app.stepSeconds(0.6f);
    EXPECT_FALSE(preview->isVisible());
    EXPECT_EQ(gauge->getCurrentHp(), 700);
    EXPECT_FLOAT_EQ(part(gauge, "enemyHpGauge")->getScaleX(), 0.7f);
    EXPECT_EQ(percent(gauge), "70");
}

TEST_F(EnemyHpGaugeTest, MarksWhereTheNextSkillThreatens) {
    BattleFactory::getInstance()->initNodeFactories();
    EnemySkillNodeBase skills[2];
    std::vector<EnemySkillNodeBase*> list;
    for (int i = 0; i < 2; ++i) {
        Model* model = SampleBattle::add("EnemySkillModelBase", nullptr);
        model->SetValue("invoke_upper_hp_rate", i == 0 ? 30 : 50);
        skills[i].bind(nullptr, model);
        list.push_back(&skills[i]);
    }
    struct Row {
        long long hp;
        int percent;  // 0: none
    };
    // The arrow marks the highest threshold still below the hit points: 60 meets 50 first, 40 has
    // only 30 ahead, and 20 is already under both.
    for (const Row& row : {Row{60, 50}, Row{40, 30}, Row{20, 0}}) {
        EnemyHpGauge* gauge = make(row.hp, 100);
        gauge->resetEnemyHpSkillTriggerStatus();
        gauge->updateEnemyHpSkillTriggerStatus(list);
        engine::Node *arrow = part(gauge, "hpTriggerArrow_upper"), *bar = part(gauge, "enemyHpGauge");
        EXPECT_EQ(arrow->isVisible(), row.percent > 0) << row.hp;
        // A hidden arrow has no place worth checking.
        if (row.percent == 0) continue;
        // The place is measured from the bar's own x along its unscaled width, so damage to the
        // bar does not shift the mark.
        EXPECT_FLOAT_EQ(
            arrow->getPositionX(),
            bar->getPositionX() + bar->getContentSize().width * static_cast<float>(row.percent) / 100)
            << row.hp;
    }
    // The test frees the models itself, after the last row has used the skills bound to them.
    for (EnemySkillNodeBase& skill : skills) delete skill.GetModel();
}

TEST_F(EnemyHpGaugeTest, EnemiesThatCannotDieKeepOneHitPointWhileDebugged) {
    auto* gauge = make<DebugEnemyHpGauge>(100, 100);
    DebugSetting::getInstance()->saveDebugData("EnemyUndeadMode", true);
    gauge->addDamage(500);
    EXPECT_EQ(gauge->getCurrentHp(), 1);
    // The setting lives in a singleton and would otherwise carry over into later tests. EXPECT
    // does not leave the test, so this line is reached even if the check above fails.
    DebugSetting::getInstance()->saveDebugData("EnemyUndeadMode", false);
    gauge->addDamage(500);
    EXPECT_EQ(gauge->getCurrentHp(), 0);
}

}  // namespace
