// The party's hit points on the screen: previews, and the way to a new value.
#include "Classes/Battle/View/Party/PartyHpGauge.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/text/Label.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

namespace {

// The gauge stands alone in a scene without a battle, so what it knows of the party is what the
// tests tell it.
class PartyHpGaugeTest : public testing::Test {
protected:
    PartyHpGaugeTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.scene();
        gauge = engine::make<PartyHpGauge>();
        app.scene()->addChild(gauge);
    }
    // 0.3 seconds let the bar arrive, so a test begins with a gauge at rest. Where the way there
    // matters, setHPData() is called directly.
    void set(long long current, long long maximum) {
        gauge->setHPData(current, maximum);
        app.stepSeconds(0.3f);
    }
    engine::Node* part(const char* name) { return AppBox::find(gauge, name); }
    std::string text(const char* name) { return dynamic_cast<engine::Label*>(part(name))->getString(); }
    float bar() { return part("hpGauge")->getScaleX(); }
    // The timeline belongs to the layout around the bar, hence the step to the parent. Empty if
    // none is running.
    std::string timeline() {
        auto* layout = dynamic_cast<Drelm::Framework::UI::UILayer*>(part("hpGauge")->getParent());
        engine::Timeline* running = layout->getCCBAnimationManager()->running();
        return running ? running->name : "";
    }

    AppBox app;
    PartyHpGauge* gauge;
};

TEST_F(PartyHpGaugeTest, ShowsWhatThePartyHasAndTurnsRedBelowAFifth) {
    set(500, 1000);
    EXPECT_EQ(text("nowHP"), "500");
    EXPECT_EQ(text("maxHP"), "1000");
    EXPECT_FLOAT_EQ(bar(), 0.5f);
    gauge->setHPData(500, 2000);
    EXPECT_EQ(text("maxHP"), "1000") << "a new maximum counts up";
    // Three frames on the way from 1000 to 2000: the number has left neither the gauge's range nor
    // come past the middle.
    app.step(3);
    EXPECT_GT(std::stoi(text("maxHP")), 500);
    EXPECT_LT(std::stoi(text("maxHP")), 1500);
    set(199, 1000);
    // 199 of 1000 is just below a fifth; exactly 200 must not be red.
    EXPECT_EQ(timeline(), "Red");
    set(200, 1000);
    EXPECT_NE(timeline(), "Red");
    set(1200, 1000);
    EXPECT_EQ(text("nowHP"), "1000") << "no more than the maximum, unless it is over-healed";
}

TEST_F(PartyHpGaugeTest, DamageIsShownFirstAndThenCounted) {
    set(1000, 1000);
    // The label tells the full blow, although the party has just 1000.
    gauge->previewDamaged(1500, 1);
    EXPECT_EQ(text("damageLabel"), "1500");
    // Replaces the preview before it: 1000 - 300 gives a bar of 0.7, while the number waits for
    // the animation.
    gauge->previewDamaged(300, 1);
    app.stepSeconds(0.3f);
    EXPECT_NEAR(bar(), 0.7f, 0.001f);
    EXPECT_EQ(text("nowHP"), "1000");
    EXPECT_TRUE(part("damageGauge")->isVisible());

    // Damage adds 1 and heal adds 10, so the sum tells which callbacks have come.
    int ends = 0;
    gauge->startDamageAnimation([&] { ++ends; });
    app.stepSeconds(0.3f);
    EXPECT_GT(std::stoi(text("nowHP")), 700);
    EXPECT_LT(std::stoi(text("nowHP")), 1000);
    // No heal was previewed. Its callback comes at once, and the fall to 700 goes on undisturbed
    // and reports later.
    gauge->startHealAnimation([&] { ends += 10; }, false);
    EXPECT_EQ(ends, 10) << "whoever comes in between doesn't wait";
    app.stepSeconds(0.5f);
    EXPECT_EQ(ends, 11);
    EXPECT_EQ(text("nowHP"), "700");
    EXPECT_FALSE(part("damageGauge")->isVisible());
}

TEST_F(PartyHpGaugeTest, ANewPreviewOutlivesTheAnimationBeforeIt) {
    set(1000, 1000);
    gauge->previewDamaged(300, 1);
    gauge->startDamageAnimation(nullptr);
    app.stepSeconds(0.3f);
    gauge->previewDamaged(100, 1);
    // The new preview starts from the end of the running count, so the number jumps to 700 at
    // once. When that first animation would have ended, it must not hide the new damage bar.
    EXPECT_EQ(text("nowHP"), "700");
    app.stepSeconds(1);
    EXPECT_TRUE(part("damageGauge")->isVisible());
    gauge->startDamageAnimation(nullptr);
    app.stepSeconds(1);
    EXPECT_EQ(text("nowHP"), "600");
}

TEST_F(PartyHpGaugeTest, AHealThatCutsABlowShortCountsOnce) {
    set(900, 1000);
    gauge->previewDamaged(300, 1);
    // Cutting the blow short runs this callback, which sets 900 - 300 + 50 = 650. The heal of 50
    // is in it already; adding it again would show 700.
    gauge->startDamageAnimation([&] { gauge->setHPData(650, 1000); });  // the party has the heal already
    app.stepSeconds(0.3f);
    gauge->previewHealed(50, false);
    gauge->startHealAnimation(nullptr, false);
    app.stepSeconds(1);
    EXPECT_EQ(text("nowHP"), "650");
    EXPECT_FLOAT_EQ(bar(), 0.65f);
}

TEST_F(PartyHpGaugeTest, ANewMaximumEndsACountTowardsWhatWasBefore) {
    set(900, 1000);
    gauge->previewHealed(50, false);
    gauge->startHealAnimation(nullptr, false);
    app.stepSeconds(0.3f);
    // The count was heading for 900 + 50 = 950. It has to be dropped, or it would carry the number
    // past the new maximum of 700.
    gauge->setHPDataWhenMaxHpChanged(950, 700);  // what is above it counts no longer
    app.stepSeconds(1);
    EXPECT_EQ(text("nowHP"), "700");
    // Asked with the uncapped 950, the gauge still agrees, as it stands at its maximum.
    EXPECT_TRUE(gauge->leadsTo(950));
}

TEST_F(PartyHpGaugeTest, HealsStopAtTheMaximum) {
    set(400, 2000);
    // 400 + 1700 would be 2100. The label shows the whole heal, the count stops at 2000.
    gauge->previewHealed(1700, true);
    EXPECT_EQ(text("repairLabel"), "1,700");
    gauge->startHealAnimation(nullptr, false);
    app.stepSeconds(1);
    EXPECT_EQ(text("nowHP"), "2000");
    EXPECT_FLOAT_EQ(bar(), 1);
    // A heal of nothing leaves a negative preview, which can be told from a value of 0.
    gauge->previewHealed(0, false);
    EXPECT_LT(gauge->getHealPreview(), 0);
}

}  // namespace
