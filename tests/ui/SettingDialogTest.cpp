// The dialogs with the player's settings.
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Setting/AudioSettingDialogLayer.h"
#include "Classes/View/Setting/MultiSettingDialogLayer.h"
#include "Classes/View/Setting/ReduceEffectDialogLayer.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/node/Scene.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

using engine::SettingsStore;

namespace {

// Opens each settings dialog on an empty scene, works its switches by node name and leaves by OK
// or Cancel. What was kept is then read from SettingsStore or AudioManager rather than from the
// dialog.
class SettingDialogTest : public testing::Test {
protected:
    SettingDialogTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.scene();
    }
    // The 30 frames let the dialog react, or close, before the next tap or check.
    void tap(const char* name) {
        app.tap(name);
        app.step(30);
    }
    AppBox app;
    // Black with an alpha of 204 out of 255, which is 80 percent.
    static constexpr engine::Color4B kVeil{0, 0, 0, 204};
    static constexpr const char *kOk = "btnLeft2", *kCancel = "btnRight2";
};

TEST_F(SettingDialogTest, OnlyOkKeepsWhatWasChosen) {
    // Cancel has to come first: it leaves the setting at its default of true, and OK then turns it
    // to false. In the other order the stored false would still be there after Cancel.
    for (const char* button : {kCancel, kOk}) {
        ASSERT_NE(MultiSettingDialogLayer::showDialog(kVeil), nullptr);
        app.step(60);
        tap("ActiveVibrateSwitch");
        tap(button);
        EXPECT_EQ(SettingsStore::getBool("MULTI_ACTIVE_VIBRATE", true), button == kCancel);
        EXPECT_EQ(app.scene()->getChildrenCount(), 0);
    }
}

TEST_F(SettingDialogTest, LongAttacksHaveNothingToSkip) {
    // Falls back to true, so false means that the dialog really stored it.
    auto skips = [] { return SettingsStore::getBool("AUTO_SKIP_ATTACK_ANIMATION", true); };
    ASSERT_NE(ReduceEffectDialogLayer::showDialog(kVeil), nullptr);
    app.step(60);
    tap("SkipSwitch");
    // Turning SkipSwitch off disables this switch, so the tap is ignored. OK nevertheless stores
    // false for it, as there is nothing left to skip.
    app.tap(AppBox::find(app.scene(), "AutoSkipSwitch"));  // takes no taps now
    tap("EffectSwitch");
    tap(kOk);
    EXPECT_FALSE(SettingsStore::getBool("SKIP_ATTACK_ANIMATION", true));
    EXPECT_FALSE(skips());
    EXPECT_TRUE(SettingsStore::getBool("REDUCE_EFFECT"));

    // Skipping as a whole is still stored as off, so the dialog opens with this choice hidden. It
    // must come back once SkipSwitch is on, and OK must keep it.
    SettingsStore::setBool("AUTO_SKIP_ATTACK_ANIMATION", true);
    ReduceEffectDialogLayer::showDialog(kVeil);
    app.step(60);
    tap("SkipSwitch");  // brings the stored choice back
    tap(kOk);
    EXPECT_TRUE(skips());
}

TEST_F(SettingDialogTest, SoundsAreHeardAtOnceButForgottenWithoutOk) {
    auto* audio = Quorvane::AudioManager::getInstance();
    for (bool isKept : {false, true}) {
        ASSERT_NE(AudioSettingDialogLayer::showDialog(kVeil), nullptr);
        app.step(60);
        tap("bgmControlSwitch");
        // A tap hits the middle of the slider, hence a volume of about 0.5.
        tap("seControlSlider");
        EXPECT_TRUE(audio->isMutingBackgroundMusic());
        EXPECT_NEAR(audio->getEffectsVolume(), 0.5f, 0.05f);
        tap(isKept ? kOk : kCancel);
        // Both changes are heard before the dialog closes, so Cancel has to undo them. It runs
        // first and must lead back to unmuted and full volume, from which the second round starts.
        EXPECT_EQ(audio->isMutingBackgroundMusic(), isKept);
        EXPECT_NEAR(audio->getEffectsVolume(), isKept ? 0.5f : 1.0f, 0.05f);
    }
    // The manager is shared, so what OK kept would carry over into later tests.
    audio->muteBackgroundMusic(false);
    audio->setEffectsVolume(1);
}

}  // namespace
