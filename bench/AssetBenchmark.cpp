// What a list row pays for a picture that is there, beside the look-up that it can't do without; and a frame
// with many effects, beside the sound kit alone.
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Resource/ResourceManager.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/Thread.h"
#include "platform/kits/audio/AudioKit.h"
#include "tests/support/TempFolder.h"

#include <benchmark/benchmark.h>

#include <cstdlib>
#include <filesystem>

namespace {

// A data folder with one unit's thumbnail, and the build's assets.
struct Device {
    TempFolder folder;
    Device() {
        engine::setMainThread();
        engine::Files::setAssetsPath(
            (std::filesystem::read_symlink("/proc/self/exe").parent_path() / "assets").string());
        std::filesystem::create_directories(folder.path() + "images/Units");
        engine::Files::writeBytes(ImageStore::getUnitThumbImagePath(7),
                                  engine::Files::readBytes("00_common/noimage.png"));
    }
};

// One for the whole run: the application keeps writing its settings there.
void prepareDevice() {
    static Device device;
}

void getLoadedThumbnail(benchmark::State& state) {
    prepareDevice();
    for (auto _ : state) benchmark::DoNotOptimize(ImageStore::getUnitThumbImage(7));
}
void checkLoadedThumbnail(benchmark::State& state) {
    prepareDevice();
    const std::string path = ImageStore::getUnitThumbImagePath(7);
    auto* manager = Quorvane::ResourceManager::getInstance();
    for (auto _ : state) benchmark::DoNotOptimize(manager->isValidImage(path));
}
BENCHMARK(getLoadedThumbnail);
BENCHMARK(checkLoadedThumbnail);

// Thirty panels break at once.
void frameWithManyEffects(benchmark::State& state) {
    prepareDevice();
    auto* audio = Quorvane::AudioManager::getInstance();
    audio->setup();
    for (auto _ : state) {
        for (int i = 0; i < 30; ++i) audio->playEffectFrameMax("sse_PanelBreak_01", 5);
        audio->update(1.0f / 60);
    }
    audio->stopAllEffects();
}
void startEffectsOfTheKit(benchmark::State& state) {
    prepareDevice();
    AudioBank* bank = AudioBank::load("BGM/effect.ckb", true);
    for (auto _ : state) {
        for (int i = 0; i < 5; ++i) {
            CkSound* sound = CkSound::newBankSound(bank, "sse_PanelBreak_01");
            sound->play();
            sound->destroy();
        }
        CkUpdate();
    }
    delete bank;
}
BENCHMARK(frameWithManyEffects);
BENCHMARK(startEffectsOfTheKit);

}  // namespace
