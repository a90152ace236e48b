/*
 * Tests the audio kit without a device: how long sounds last, how pauses and loops behave, which
 * bank files load, and what the mixer puts out. The fixture starts the kit and has the scheduler
 * call CkUpdate, so a sound's position moves as the app steps its frames. The stream test asks
 * AudioOutput for samples directly instead and steps no frames. Sounds come from a small text
 * bank, from zip archives built on the spot, or from wave files.
 */
#include "platform/engine/base/Files.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"
#include "platform/kits/audio/AudioKit.h"
#include "platform/kits/audio/AudioOutput.h"
#include "tests/support/AppBox.h"
#include "tests/support/WavFile.h"

#include <zip.h>

#include <cmath>

namespace {

// Silent, as in every run without a device; the kit's update runs once a frame, as the game calls it.
class AudioTest : public testing::Test {
protected:
    AppBox app;

    void SetUp() override {
        CkInit(AudioConfig(nullptr, nullptr));
        engine::Director::getInstance()->getScheduler()->schedule(
            this, "update", [](float) { CkUpdate(); }, 0, engine::Scheduler::forever, 0);
    }
    void TearDown() override { CkShutdown(); }

    // Loads the bank at the first call and uses it again for later sounds of the same test. Its
    // lines give a name and a length in milliseconds, so "click 500" is silence of half a second.
    CkSound* sound(const std::string& name) {
        if (!bank)
            bank = AudioBank::load(app.write("effect.ckb", "# silent\nclick 500\nvoice 2000\n"), false);
        return CkSound::newBankSound(bank, name);
    }
    AudioBank* bank = nullptr;
};

TEST_F(AudioTest, SilenceTakesItsTimeWhateverTheBattleSpeed) {
    // At double speed a click that followed the scheduler would be over after 0.25 s; it must
    // still play after 0.4 s.
    engine::Director::getInstance()->getScheduler()->setTimeScale(2);
    CkSound* click = sound("click");
    EXPECT_EQ(click->getLength(), 500);
    EXPECT_FALSE(click->isPlaying());
    click->play();
    app.stepSeconds(0.4f);
    EXPECT_TRUE(click->isPlaying());
    EXPECT_NEAR(click->getPlayPosition(), 400, 20);
    click->setPlayPosition(0);
    app.stepSeconds(0.4f);
    EXPECT_TRUE(click->isPlaying());
    // Since the jump back to 0 the click has run 400 + 150 = 550 ms, which is past its 500.
    app.stepSeconds(0.15f);
    EXPECT_FALSE(click->isPlaying());
    // An ended sound stays at its full length until it is played again, which starts from 0.
    EXPECT_EQ(click->getPlayPosition(), 500);
    click->play();
    EXPECT_EQ(click->getPlayPosition(), 0);
    click->destroy();
}

TEST_F(AudioTest, PausesKeepTheSoundPlayingAndItsPosition) {
    AudioMixer* effects = AudioMixer::create("SE-Mixer", AudioMixer::master());
    CkSound* click = sound("click");
    click->setMixer(effects);
    click->play();
    app.stepSeconds(0.1f);
    // Taken once and compared after each of the four pauses, so small drifts would add up and
    // show.
    int position = click->getPlayPosition();
    struct Pause {
        const char* name;
        std::function<void(bool)> set;
    };
    for (const Pause& pause : {Pause{"sound", [&](bool on) { click->setPaused(on); }},
                               Pause{"mixer", [&](bool on) { effects->setPaused(on); }},
                               Pause{"mixer above", [&](bool on) { AudioMixer::master()->setPaused(on); }},
                               Pause{"kit", [&](bool on) { on ? CkSuspend() : CkResume(); }}}) {
        pause.set(true);
        app.stepSeconds(1);
        EXPECT_TRUE(click->isPlaying()) << pause.name;
        EXPECT_NEAR(click->getPlayPosition(), position, 1) << pause.name;
        pause.set(false);
    }
    // From about 100 ms on, half a second more reaches the end at 500, which proves that the last
    // pause was lifted.
    app.stepSeconds(0.5f);
    EXPECT_FALSE(click->isPlaying());
    click->destroy();
}

TEST_F(AudioTest, LoopsCanBeCutShortWhilePlaying) {
    CkSound* click = sound("click");
    click->setLoopCount(-1);
    click->play();
    app.stepSeconds(5.1f);
    EXPECT_TRUE(click->isPlaying());
    // 5100 ms are ten full rounds of 500 and 100 ms of the eleventh.
    EXPECT_NEAR(click->getPlayPosition(), 100, 20);
    // A count of 1 means one more round after the current one: 400 ms are left of this one, and
    // 500 follow. So the click still plays after 800 ms and is over after 1000.
    click->setLoopCount(1);
    app.stepSeconds(0.8f);
    EXPECT_TRUE(click->isPlaying());
    app.stepSeconds(0.2f);
    EXPECT_FALSE(click->isPlaying());
    click->destroy();
}

TEST_F(AudioTest, BanksAreArchivesOrTextsWhateverTheirName) {
    const std::string path = app.dataFolder() + "cloud.ckb";
    zipFile zip = zipOpen(path.c_str(), APPEND_STATUS_CREATE);
    auto add = [&](const char* name, const std::string& bytes) {
        zipOpenNewFileInZip(zip, name, nullptr, nullptr, 0, nullptr, 0, nullptr, Z_DEFLATED, 1);
        zipWriteInFileInZip(zip, bytes.data(), static_cast<unsigned>(bytes.size()));
        zipCloseFileInZip(zip);
    };
    // 800 frames at 8000 a second last 100 ms, the length expected below.
    add("voice_1.wav", wavFile(800, 8000, 100));
    add("broken.wav", "no sound");
    // An entry with a name of 512 characters is passed over, so the bank counts two of the three.
    add(std::string(512, 'n').c_str(), "longer than names are");
    zipClose(zip, nullptr);

    AudioBank* cloud = AudioBank::load(path, false);
    ASSERT_NE(cloud, nullptr);
    EXPECT_EQ(cloud->count(), 2u);
    EXPECT_TRUE(cloud->contains("voice_1"));
    CkSound* voice = CkSound::newBankSound(cloud, "voice_1");
    ASSERT_NE(voice, nullptr);
    EXPECT_EQ(voice->getLength(), 100);
    voice->destroy();
    // The broken wave counts as an entry of the bank and fails only when a sound is made from it.
    EXPECT_EQ(CkSound::newBankSound(cloud, "broken"), nullptr);
    EXPECT_EQ(CkSound::newBankSound(cloud, "missing"), nullptr);
    EXPECT_EQ(AudioBank::load(app.dataFolder() + "missing.ckb", false), nullptr);
    EXPECT_EQ(AudioBank::load(app.write("garbage.ckb", "\x01\x02"), false), nullptr);
}

TEST_F(AudioTest, AVoiceIsSilentOnlyWhileItsBankIsBeingReplaced) {
    const std::string path = app.dataFolder() + "cloud.ckb";
    zipFile zip = zipOpen(path.c_str(), APPEND_STATUS_CREATE);
    const std::string bytes = wavFile(800, 8000, 100);
    zipOpenNewFileInZip(zip, "voice.wav", nullptr, nullptr, 0, nullptr, 0, nullptr, Z_DEFLATED, 1);
    zipWriteInFileInZip(zip, bytes.data(), static_cast<unsigned>(bytes.size()));
    // zipClose also finishes the entry that is still open.
    zipClose(zip, nullptr);
    const std::string whole = engine::Files::readText(path);
    EXPECT_TRUE(engine::isWholeSound(path));

    AudioBank* cloud = AudioBank::load(path, false);
    // A zip keeps its directory at the end, so the first 40 bytes alone are no usable archive.
    app.write("cloud.ckb", whole.substr(0, 40));
    EXPECT_FALSE(engine::isWholeSound(path));
    EXPECT_EQ(cloud->wave("voice"), nullptr);
    // The same bank object finds the voice again without a new load, so it must notice that its
    // file has changed.
    app.write("cloud.ckb", whole);
    EXPECT_NE(cloud->wave("voice"), nullptr);
}

TEST_F(AudioTest, StreamsMixWithTheirMixersVolumeAndLoopWithoutAGap) {
    CkSound* music = CkSound::newStreamSound(app.write("BGM/theme.cks", wavFile(1000, 22050, 16384)), false);
    ASSERT_NE(music, nullptr);
    AudioMixer* mixer = AudioMixer::create("BGM-Mixer", AudioMixer::master());
    music->setMixer(mixer);
    // One repeat makes two passes of 1000 frames, or 4000 output frames at twice the rate. The
    // first mix of 3000 therefore runs across the seam at 2000, and the second reaches the end.
    music->setLoopCount(1);
    music->play();
    mixer->setVolume(0.5f);
    std::vector<float> heard(2 * 3000);
    engine::AudioOutput::get().mix(heard.data(), 3000, 44100);  // two frames for each of the wave's
    // A sample of 16384 is half of full scale, and the mixer halves it again to 0.25.
    for (float value : heard) ASSERT_NEAR(value, 0.25f, 0.001f);
    // A volume that is not a number must give silence and not spoil the output, while the music
    // still runs on to its end.
    mixer->setVolume(std::nanf(""));
    engine::AudioOutput::get().mix(heard.data(), 3000, 44100);
    for (float value : heard) ASSERT_EQ(value, 0);
    EXPECT_FALSE(music->isPlaying());
    music->destroy();
    EXPECT_EQ(CkSound::newStreamSound(app.write("cut.cks", wavFile(10, 8000, 1).substr(0, 50)), false),
              nullptr);
}

}  // namespace
