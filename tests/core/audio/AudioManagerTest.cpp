/*
 * Plays effects, voices and music through the real manager and judges them by two things: the
 * callbacks that report an end, and the loudness of single mixed samples. The fixture packs a
 * small bank of sounds with known lengths and levels, so expected times and sums can be worked out
 * by hand. Time moves on through the app's steps, and options are kept in the settings store.
 * Hooks and the designed time are shared by the whole process and are put back after each test.
 */
#include "libs/Quorvane/Application/GameHooks.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/android/AndroidHost.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"
#include "platform/kits/audio/AudioOutput.h"
#include "platform/kits/audio/CkSound.h"
#include "tests/support/AppBox.h"
#include "tests/support/WavFile.h"
#include "tests/support/ZipFile.h"

using engine::SettingsStore;
using Quorvane::AudioManager;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The largest 16-bit sample. A level of kFull / 10 is heard as about 0.1 and kFull / 2 as about
// 0.5.
constexpr short kFull = 32767;

class AudioManagerTest : public testing::Test {
protected:
    // As the host starts it. Most effects are silent, so that it can be heard how loud the others are.
    void SetUp() override {
        engine::AndroidHost::getInstance().launch();
        std::vector<std::pair<std::string, std::string>> sounds;
        auto add = [&](const std::string& name, int milliseconds, short level) {
            sounds.emplace_back(name + ".wav", wavFile(milliseconds, 1000, level));
        };
        add("tone", 10000, kFull / 10);
        add("click", 500, 0);
        add("voice", 2000, 0);
        add("otoko_soiya", 500, 0);
        for (int i = 0; i < 12; ++i) add("other" + std::to_string(i), 1000, 0);
        writeZip(app.dataFolder() + "effect.ckb", sounds);
        ASSERT_TRUE(manager()->loadBank((app.dataFolder() + "effect.ckb").c_str(), true));
        music = app.write("music.cks", wavFile(20000, 1000, kFull / 2));
    }
    void TearDown() override {
        Quorvane::GameHooks::shared() = {};
        Quorvane::DateTime::resetForTest();
    }

    static AudioManager* manager() { return AudioManager::getInstance(); }
    void play(const std::string& name, int maxSame = 3) {
        // The callback notes the name as it was asked for, so `ended` shows the order of the ends.
        // It points to the fixture.
        manager()->playEffect(
            name.c_str(), maxSame, false, 1, false, 1, [this, name] { ended.push_back(name); }, false);
    }
    // Whether it was refused, or nothing of that name is there.
    bool endsAtOnce(const std::string& name, int maxSame = 3) {
        // Works because the callback of a refused or replaced effect runs before playEffect()
        // returns.
        std::size_t before = ended.size();
        play(name, maxSame);
        return ended.size() > before;
    }
    // Plays one sample.
    static float heard() {
        // The mixer writes a left and a right value; the left one is enough here.
        float pair[2];
        engine::AudioOutput::get().mix(pair, 1, 1000);
        return pair[0];
    }

    AppBox app;
    std::string music;
    std::vector<std::string> ended;
};

}  // namespace

// One folder in front and an extension are ignored. A leading slash or a second folder makes the
// name unknown.
TEST_F(AudioManagerTest, NamesMayBeWrittenAsFiles) {
    for (const char* name : {"BGM/click.mp3", "sounds/click", "click.wav"})
        EXPECT_FALSE(endsAtOnce(name)) << name;
    for (const char* name : {"/sounds/click", "a/b/click", "missing", ""})
        EXPECT_TRUE(endsAtOnce(name)) << name;
    // The refused names were noted as well and have to go before the real ends are awaited. A
    // click lasts 0.5 s, so none has ended at 0.45 s and all three have at 0.55 s.
    ended.clear();
    app.stepSeconds(0.45f);
    EXPECT_THAT(ended, IsEmpty());
    app.stepSeconds(0.1f);
    EXPECT_THAT(ended, ElementsAre("BGM/click.mp3", "sounds/click", "click.wav"));
}

// With 9 playing nothing is reused. With 10, a name that has reached its maxSame is, and three
// copies suffice even where 9 are wanted. Two of three wanted copies are left alone among 12 but
// not among 13. In the last case no click plays that could start anew.
TEST_F(AudioManagerTest, AmongManyEffectsTheOldestOfANameStartsAnew) {
    const struct {
        int others, same, maxSame;
        bool isReused;
    } cases[] = {{6, 3, 3, false}, {7, 3, 3, true},   {7, 3, 9, true},  {9, 1, 1, true},
                 {8, 1, 1, false}, {10, 2, 3, false}, {11, 2, 3, true}, {12, 0, 3, false}};
    for (const auto& each : cases) {
        // Each case counts from nothing. The stopped effects may report their end too, which is
        // why `ended` is compared by size.
        manager()->stopAllEffects();
        for (int i = 0; i < each.others; ++i) play("other" + std::to_string(i));
        for (int i = 0; i < each.same; ++i) play("click");
        EXPECT_EQ(endsAtOnce("click", each.maxSame), each.isReused)
            << each.same << " of " << each.others + each.same << ", wanted " << each.maxSame;
    }
    manager()->stopAllEffects();
    ended.clear();
    // The clicks start at 0, 0.2 and 0.4 s. The third finds 13 playing and restarts the first,
    // which now ends at 0.9 s instead of 0.5 s. So at 0.75 s only the second has ended, and at
    // 0.95 s both have.
    for (int i = 0; i < 11; ++i) play("other" + std::to_string(i));
    play("click");
    app.stepSeconds(0.2f);
    play("click");
    app.stepSeconds(0.2f);
    play("click");  // the first one ends last now
    ended.clear();
    app.stepSeconds(0.35f);
    EXPECT_THAT(ended, ElementsAre("click"));
    app.stepSeconds(0.2f);
    EXPECT_THAT(ended, ElementsAre("click", "click"));
}

// Ten requests under two spellings leave two tones of 0.1 each. They wait for the next step, and
// the step after it must not start them again.
TEST_F(AudioManagerTest, ManyRequestsInOneFrameAreLimited) {
    for (int i = 0; i < 5; ++i) {
        manager()->playEffectFrameMax("tone", 2);
        manager()->playEffectFrameMax("tone.wav", 0);
    }
    EXPECT_EQ(heard(), 0);
    app.step();
    EXPECT_NEAR(heard(), 0.2f, 0.001f);
    app.step();
    EXPECT_NEAR(heard(), 0.2f, 0.001f);
}

// The callbacks change the list of effects while the manager is busy ending some of them, and one
// end can set off the next. Still, each click must report exactly once.
TEST_F(AudioManagerTest, TheEndOfAnEffectMayStartAndStopOthers) {
    int ends = 0;
    auto* audio = manager();
    for (int i = 0; i < 3; ++i) {
        audio->playEffect(
            "click", 3, false, 1, false, 1,
            [&] {
                ++ends;
                audio->stopEffect("click");
                audio->playEffect("voice");
                if (ends == 2) audio->stopAllEffects();
            },
            false);
    }
    app.stepSeconds(0.6f);
    EXPECT_EQ(ends, 3);
    // A voice of 2 s that started at about 0.5 s has 1.9 s left at 0.6 s.
    EXPECT_NEAR(audio->getLongestSecond(), 1.9f, 0.1f);
}

TEST_F(AudioManagerTest, ThePlayersVolumeStaysThePlayers) {
    auto* audio = manager();
    audio->setBackgroundMusicVolume(0.8f);
    audio->playBackgroundMusic(music.c_str(), true);
    // The music is written at half of the full level, so doubling the sample gives the volume it
    // plays at.
    auto volume = [] { return heard() * 2; };
    EXPECT_NEAR(volume(), 0.8f, 0.001f);
    // The voice pushes the music down to 0.8 * 0.5 = 0.4, and it climbs back over the voice's 2 s:
    // 0.6 halfway, 0.8 at the end. The same figures must come out at double battle speed, so the
    // climb does not follow the time scale.
    for (float battleSpeed : {1.0f, 2.0f}) {
        engine::Director::getInstance()->getScheduler()->setTimeScale(battleSpeed);
        audio->playEffect("voice", 3, true, 0.5f, false, 1, nullptr, false);
        EXPECT_NEAR(volume(), 0.4f, 0.001f);
        app.stepSeconds(1);
        EXPECT_NEAR(volume(), 0.6f, 0.01f);
        // Muting in the middle of the climb must not store the lowered 0.6 as the player's choice.
        // Store and getter keep 0.8.
        audio->muteEffects(true);
        EXPECT_FLOAT_EQ(SettingsStore::getFloat("volumeBGM"), 0.8f);
        EXPECT_FLOAT_EQ(audio->getBackgroundMusicVolume(), 0.8f);
        EXPECT_NEAR(volume(), 0.6f, 0.01f);
        audio->muteEffects(false);
        app.stepSeconds(1.02f);
        EXPECT_NEAR(volume(), 0.8f, 0.001f);
    }
    audio->playEffect("voice", 3, true, 0.5f, false, 1, nullptr, false);
    // The new choice counts at once, and the end of the voice must not bring back 0.8.
    audio->setBackgroundMusicVolume(0.2f);  // the player turns it down meanwhile
    EXPECT_NEAR(volume(), 0.2f, 0.001f);
    app.stepSeconds(2.1f);
    EXPECT_NEAR(volume(), 0.2f, 0.001f);
    // An effect that can't play must not lower anything, as no end would raise it again.
    audio->playEffect("missing", 3, true, 0.5f, true, 0.5f, nullptr, false);
    EXPECT_NEAR(volume(), 0.2f, 0.001f);
}

// The tone drops from 0.1 to 0.05 during a voice. The second voice starts at 1 s and lasts until 3
// s, so the end of the first at 2 s must not raise the tone yet. At 3.1 s it is back at 0.1.
TEST_F(AudioManagerTest, EffectsMakeWayForVoicesUntilTheLastHasEnded) {
    auto* audio = manager();
    audio->playEffect("tone");
    auto speak = [&] { audio->playEffect("voice", 3, false, 1, true, 0.5f, nullptr, false); };
    speak();
    EXPECT_NEAR(heard(), 0.05f, 0.001f);
    app.stepSeconds(1);
    speak();
    EXPECT_NEAR(heard(), 0.05f, 0.001f);
    app.stepSeconds(1.1f);
    audio->playEffect("click");
    EXPECT_NEAR(heard(), 0.05f, 0.001f);
    app.stepSeconds(1);
    EXPECT_NEAR(heard(), 0.1f, 0.001f);
    // The last argument exempts this tone: 0.1 for it and 0.05 for the older one make 0.15. The
    // option itself stays at 1 throughout.
    audio->playEffect("tone", 3, false, 1, false, 1, nullptr, true);
    speak();
    EXPECT_NEAR(heard(), 0.15f, 0.001f) << "one of the two stays loud";
    EXPECT_FLOAT_EQ(audio->getEffectsVolume(), 1);
}

TEST_F(AudioManagerTest, OptionsAreKeptOnceSaved) {
    auto restart = [] {
        // Stands for a new start of the game: the next instance has just the settings store to go
        // by. Pointers from before must be replaced, so the result is assigned each time.
        AudioManager::resetForTest();
        return AudioManager::getInstance();
    };
    AudioManager* audio = restart();
    EXPECT_EQ(audio->getEffectsVolume() + audio->getCloudSEVolume() + audio->getBackgroundMusicVolume(), 3);
    EXPECT_FALSE(audio->isMutingEffects() || audio->isMutingCloudSE() || audio->isMutingBackgroundMusic());
    SettingsStore::setFloat("volumeSE", 0.5f);
    SettingsStore::setBool("mutingSE", true);
    audio = restart();
    EXPECT_EQ(audio->getCloudSEVolume(), 0.5f) << "as the effects until the player chooses";
    EXPECT_TRUE(audio->isMutingCloudSE());
    // With false as the last argument the change holds for now but is not stored, so reloading
    // brings back the stored values.
    audio->setCloudSEVolume(0.25f, false);
    audio->muteBackgroundMusic(true, false);
    audio->reloadMusicOption();
    EXPECT_EQ(audio->getCloudSEVolume(), 0.5f);
    EXPECT_FALSE(audio->isMutingBackgroundMusic());
    audio->setCloudSEVolume(0.25f);
    audio->muteBackgroundMusic(true);
    audio = restart();
    EXPECT_EQ(audio->getCloudSEVolume(), 0.25f);
    EXPECT_TRUE(audio->isMutingBackgroundMusic());
}

// The first load fails for want of the file, and that failure must not be remembered.
TEST_F(AudioManagerTest, DownloadedSoundsHaveTheirOwnVolume) {
    auto* audio = manager();
    const std::string path = app.dataFolder() + "cloud.ckb";
    EXPECT_FALSE(audio->loadCloudBank(path, true));
    writeZip(path,
             {{"voice_1.wav", wavFile(1000, 1000, kFull / 2)}, {"click.wav", wavFile(1000, 1000, kFull)}});
    EXPECT_TRUE(audio->loadCloudBank(path, true)) << "tried again";
    EXPECT_TRUE(audio->isCloudCkSound("voice_1"));
    EXPECT_FALSE(audio->isDefaultCkSound("voice_1"));
    EXPECT_THAT(audio->getCloudSEList(), ElementsAre("voice_1", "click"));
    audio->setEffectsVolume(0.1f);
    audio->setCloudSEVolume(0.5f);
    // Both banks have a click. The packaged one is silent and goes first; the downloaded one would
    // be heard.
    audio->playEffect("click");  // the packaged one
    EXPECT_EQ(heard(), 0);
    audio->playEffect("voice_1");
    // Level 0.5 times the downloaded sounds' volume 0.5. The effects' volume of 0.1 has no part in
    // it.
    EXPECT_NEAR(heard(), 0.25f, 0.001f);
    audio->muteCloudSE(true);
    EXPECT_EQ(heard(), 0);
}

// The bank has no LoginBonus, so it can play only when another sound takes its place. That season
// includes its first second, 06:00:00, and excludes the 06:00:00 at its end.
TEST_F(AudioManagerTest, SoundsChangeWithTheStageAndTheSeason) {
    const struct {
        const char* now;
        bool isSeason;
    } cases[] = {{"2022-03-25 05:59:59", false},
                 {"2022-03-25 06:00:00", true},
                 {"2022-04-08 05:59:59", true},
                 {"2022-04-08 06:00:00", false}};
    for (const auto& each : cases) {
        Quorvane::DateTime::setDesignedTime(each.now);
        EXPECT_EQ(endsAtOnce("LoginBonus"), !each.isSeason) << each.now;
    }
    ended.clear();
    // The stage option turns the panel's sound into the one sound of the new bank. Loading that
    // bank replaces the old one, so click is gone.
    Quorvane::GameHooks::shared().hasStageOption = [](const std::string& option) {
        return option == "varnek";
    };
    writeZip(app.dataFolder() + "effect.ckb", {{"tos_varnek_panel_break.wav", wavFile(1000, 1000, 0)}});
    manager()->loadBank((app.dataFolder() + "effect.ckb").c_str(), true);
    EXPECT_FALSE(endsAtOnce("sse_PanelBreak_01"));
    EXPECT_TRUE(endsAtOnce("click"));
}

TEST_F(AudioManagerTest, TheGamesOwnSoundsPlay) {
    ASSERT_TRUE(manager()->loadBank("BGM/effect.ckb", false));
    EXPECT_TRUE(manager()->isDefaultCkSound("sse_PanelBreak_01"));
    for (const std::string& name : manager()->getEffectSEList()) {
        engine::CkSound* sound = manager()->getCkSound(name);
        ASSERT_NE(sound, nullptr) << name;
        // In milliseconds; an effect outside this range would point to a badly read bank.
        EXPECT_TRUE(sound->getLength() >= 100 && sound->getLength() < 4000) << name;
        sound->destroy();
    }
    manager()->playBackgroundMusicMainTheme();
    EXPECT_EQ(manager()->isBackgroundMusicPlaying("BGM/00_System"), 1);
    app.stepSeconds(1);
    EXPECT_NE(heard(), 0);
}
