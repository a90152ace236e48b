/*
 * Follows the music from the request to the loudness that is mixed: pieces that go on, pieces that
 * arrive later, fades, and the choice by calendar. Two pieces of different loudness lie in the
 * app's folder, so one sample tells which of them plays and how loud. A download is played out in
 * two separate steps, writing the file and sending the event, so that a test can leave out either.
 */
#include "libs/Quorvane/Application/GameHooks.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Resource/ResourceDownloadedEvent.h"
#include "platform/android/AndroidHost.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/runtime/Director.h"
#include "platform/kits/audio/AudioOutput.h"
#include "tests/support/AppBox.h"
#include "tests/support/ErrorReports.h"
#include "tests/support/WavFile.h"

using Quorvane::AudioManager;

namespace {

class BackgroundMusicTest : public testing::Test {
protected:
    void SetUp() override {
        engine::AndroidHost::getInstance().launch();
        audio = AudioManager::getInstance();
        calm = write("calm", 100);
        wild = write("wild", 10);
    }
    void TearDown() override { Quorvane::GameHooks::shared() = {}; }

    // A piece of two seconds that can be told by its loudness, in hundredths. Its name lacks the extension.
    std::string write(const std::string& name, int loudness) {
        // The factor 163 belongs to the 201 in heard(): loudness 100 becomes 16300, about 0.497 of
        // the full level, and 0.497 * 201 rounds to 100 again. Beyond 201 the product no longer
        // fits into a short.
        app.write("images/BGM/" + name + ".cks", wavFile(2000, 1000, static_cast<short>(loudness * 163)));
        return pathOf(name);
    }
    std::string pathOf(const std::string& name) { return app.dataFolder() + "images/BGM/" + name; }
    static void downloaded(const std::string& path) {
        // Tells of a download without making a file, so a test can also report one that brought
        // nothing.
        Quorvane::ResourceDownloadedEvent event(path, path);
        engine::Director::getInstance()->getEventDispatcher()->dispatch(event);
    }
    // In hundredths; plays one sample.
    static int heard() {
        float pair[2];
        engine::AudioOutput::get().mix(pair, 1, 1000);
        return static_cast<int>(pair[0] * 201 + 0.5f);
    }

    AppBox app;
    AudioManager* audio = nullptr;
    std::string calm, wild;
};

}  // namespace

// The query gives 1 for the piece asked about, -1 while another plays and 0 for silence. The piece
// lasts 2 s: 1.5 s before the pause and 0.6 s after it reach the end. Had a repeated request
// started it anew, it would still play.
TEST_F(BackgroundMusicTest, APieceThatPlaysGoesOn) {
    EXPECT_EQ(audio->isBackgroundMusicPlaying(calm.c_str()), 0);
    audio->playBackgroundMusic(calm.c_str(), false);
    app.stepSeconds(1.5f);
    audio->playBackgroundMusic(calm.c_str(), false);
    EXPECT_EQ(audio->isBackgroundMusicPlaying(calm.c_str()), 1);
    EXPECT_EQ(audio->isBackgroundMusicPlaying(wild.c_str()), -1);
    audio->playBackgroundMusic((calm + ".cks").c_str(), false);  // the same piece
    EXPECT_EQ(audio->isBackgroundMusicPlaying((calm + ".cks").c_str()), 1);
    audio->pauseBackgroundMusic();
    app.stepSeconds(1);
    audio->resumeBackgroundMusic();
    EXPECT_EQ(audio->isBackgroundMusicPlaying(calm.c_str()), 1);
    app.stepSeconds(0.6f);
    EXPECT_EQ(audio->isBackgroundMusicPlaying(calm.c_str()), 0) << "it has ended";
    // The name outlives the end of the piece; a request for the empty name clears it.
    EXPECT_EQ(audio->getPlayingBGMName(), calm);
    audio->playBackgroundMusic("", true);
    EXPECT_EQ(audio->getPlayingBGMName(), "");
}

TEST_F(BackgroundMusicTest, AMissingPieceStartsWhenItIsThereUnlessSomethingElseWasAskedFor) {
    const std::string late = pathOf("late"), later = pathOf("later");
    audio->playBackgroundMusic(calm.c_str(), true);
    audio->playBackgroundMusic(late.c_str(), false);
    EXPECT_EQ(audio->getPlayingBGMName(), calm) << "until then";
    // There is still no file. The request must survive this, since a later event is to fulfil it.
    downloaded(late + ".cks");  // without success
    EXPECT_EQ(audio->getPlayingBGMName(), calm);
    write("late", 50);
    // The late piece is there now, but the event names another one and must not start it.
    downloaded(calm + ".cks");
    EXPECT_EQ(audio->getPlayingBGMName(), calm);
    downloaded(late + ".cks");
    EXPECT_EQ(audio->getPlayingBGMName(), late) << "as it was asked for";
    // Exactly 50 also shows that calm, with its 100, has stopped.
    EXPECT_EQ(heard(), 50);

    // Four ways to give up a request that still waits: another missing piece, one that is there, a
    // stop, and a fade.
    const std::function<void()> changesOfMind[] = {
        [&] { audio->playBackgroundMusic(pathOf("never").c_str(), true); },
        [&] { audio->playBackgroundMusic(wild.c_str(), true); },
        [&] { audio->stopBackgroundMusic(); },
        [&] { audio->crossFadeBackgroundMusic(wild.c_str(), true); },
    };
    for (const auto& changeMind : changesOfMind) {
        // The round before has written this file; it must be missing again for the request to
        // wait.
        std::remove((later + ".cks").c_str());
        audio->playBackgroundMusic(later.c_str(), true);
        changeMind();
        write("later", 50);
        downloaded(later + ".cks");
        EXPECT_NE(audio->getPlayingBGMName(), later);
    }
}

TEST_F(BackgroundMusicTest, OnePieceFadesIntoAnother) {
    audio->playBackgroundMusic(calm.c_str(), true);
    audio->crossFadeBackgroundMusic(wild.c_str(), true);
    EXPECT_EQ(heard(), 100);
    audio->setBackgroundMusicFader(0.5f);
    audio->setFadeBackgroundMusicFader(0.5f);
    EXPECT_EQ(heard(), 55);
    audio->setBackgroundMusicVolume(0.2f);
    EXPECT_EQ(heard(), 11);
    audio->muteBackgroundMusic(true);
    audio->setBackgroundMusicFader(0.9f);
    EXPECT_EQ(heard(), 0);
    audio->muteBackgroundMusic(false);
    audio->setBackgroundMusicVolume(1);
    audio->setBackgroundMusicFader(1);
    // Ends the old piece, which leaves wild alone with its 10.
    audio->stopFadeBackgroundMusic();
    EXPECT_EQ(heard(), 10);

    // Into a piece that is not there yet, and back.
    audio->crossFadeBackgroundMusic(pathOf("missing").c_str(), true);
    audio->stopFadeBackgroundMusic();
    EXPECT_EQ(heard(), 0);
    // The fade has left its fader down; a plain request must play at full loudness nevertheless.
    audio->playBackgroundMusic(wild.c_str(), true);
    EXPECT_EQ(heard(), 10);
    // Fading a piece into itself must not leave it silent or doubled.
    audio->crossFadeBackgroundMusic(wild.c_str(), true);
    audio->setBackgroundMusicFader(1);
    audio->stopFadeBackgroundMusic();
    EXPECT_EQ(heard(), 10);
}

// A scheduled piece found in the data folder comes back with its full path, a packaged file under
// its own name. An empty or missing one falls back to the main theme.
TEST_F(BackgroundMusicTest, TheCalendarChoosesTheMusic) {
    const struct {
        std::string scheduled, expected;
    } cases[] = {{"", "BGM/00_System"},
                 {"BGM/calm.cks", app.dataFolder() + "images/BGM/calm.cks"},
                 {"BGM/gone.cks", "BGM/00_System"},
                 {"SettingFonts.plist", "SettingFonts.plist"}};  // packaged
    for (const auto& each : cases) {
        // The hook refers to the current case and is set again for the next; TearDown() drops the
        // last one.
        Quorvane::GameHooks::shared().scheduledMusic = [&] { return each.scheduled; };
        EXPECT_EQ(AudioManager::getCurrentBgm(), each.expected);
    }
}

// The file exists but holds no sound. It is reported in the same words as a missing one, and no
// name is kept as playing.
TEST_F(BackgroundMusicTest, ADamagedPieceIsReported) {
    ErrorReports reports;
    app.write("broken.cks", "no music");
    audio->playBackgroundMusic((app.dataFolder() + "broken").c_str(), true);
    EXPECT_THAT(reports.take(), testing::ElementsAre("[Sound Error] " + app.dataFolder() +
                                                     "broken.cks is not found in Stream File"));
    EXPECT_EQ(audio->getPlayingBGMName(), "");
}
