// The lists of units, 3,000 long: sorting beside sorting keys that are there already, counting with all nine
// conditions beside the dearest one alone, and opening 45 thumbnails beside reading their layout.
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Unit/List/ThumbnailViewModelComparer.h"
#include "Classes/models/Unit/List/UnitComparer.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/ReleasePool.h"
#include "platform/engine/base/Thread.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"

#include <benchmark/benchmark.h>

#include <algorithm>
#include <filesystem>
#include <random>
#include <vector>

using Drelm::Framework::UI::UILayer;

namespace {

constexpr int kUnits = 3000, kThumbnails = 45;

// Builds the same 3,000 units for each benchmark, with every value computed from the index, so
// runs can be compared. entries wraps the units in the order in which units holds them.
struct Units {
    engine::Vector<UnitModel*> units;
    ThumbnailViewModelComparer::List entries;

    Units() {
        engine::setMainThread();
        for (int i = 0; i < kUnits; ++i) {
            UnitModel* unit = UnitModel::create();
            // 7919 and 500 share no factor, so all 500 ids occur, six units to each; i = 1 gets
            // 419.
            unit->setId(i * 7919 % 500);
            unit->setSeq(i);
            unit->setLevel(i * 37 % 99);
            // 6151 and 20000 share no factor either, and there are fewer than 20,000 units, so no
            // two have the same HP. Sorting by HP therefore meets no ties in this value.
            unit->setHp(i * 6151 % 20000);
            unit->setName("Keeper of the long valley " + std::to_string(i));
            unit->setColor(static_cast<UnitColor>(1 + i % 4));
            // Rarities run from 2 to 6 and costs from 0 to 19; countWithAllConditions relies on
            // both ranges.
            unit->setRarity(2 + i % 5);
            unit->setCost(i % 20);
            for (const char* buff : {"hpBuffByPotential", "attackBuffByPotential"}) unit->setValue(buff, 0);
            unit->getName();  // the first question looks for skins
            units.pushBack(unit);
            entries.pushBack(ThumbnailViewModel::create(unit));
        }
        // What the pool still holds from 3,000 rounds is let go here, before timing begins; units
        // and entries keep what the benchmarks use.
        engine::ReleasePool::drain();
    }
};

// Lists that come in many orders, as players' do: of always the same one the processor soon knows how each
// comparison ends.
template <class T, class Sort>
void sortShuffled(benchmark::State& state, std::vector<T> list, Sort sort) {
    // A fixed seed and lists of equal length give both sorting benchmarks the same 64 orders.
    std::mt19937 random(1);
    std::vector<std::vector<T>> lists(64, list);
    for (auto& one : lists) std::shuffle(one.begin(), one.end(), random);
    std::size_t next = 0;
    for (auto _ : state) {
        // The copy is timed too, since each pass needs an unsorted list. The sizes are equal, so
        // the vector keeps its memory and allocates none for its elements.
        list = lists[next++ % lists.size()];
        sort(list);
    }
}

// The vector holds bare pointers, so all has to live until the last pass is over.
void sortUnits(benchmark::State& state) {
    Units all;
    sortShuffled(state, std::vector<UnitModel*>(all.units.begin(), all.units.end()),
                 [](auto& list) { UnitComparer::sort(list, SortOrder::Hp, false); });
}
BENCHMARK(sortUnits)->Unit(benchmark::kMicrosecond);

// The keys are made once, before the loop, so what is timed is the copying of the list and the
// comparisons. Order and direction are those of sortUnits, which makes the two times comparable.
void sortReadyKeys(benchmark::State& state) {
    Units all;
    std::vector<UnitComparer::Key> keys;
    for (UnitModel* unit : all.units) keys.emplace_back(unit, SortOrder::Hp);
    sortShuffled(state, keys, [](auto& list) {
        std::sort(list.begin(), list.end(),
                  [](const auto& a, const auto& b) { return a.isBefore(b, false); });
    });
}
BENCHMARK(sortReadyKeys)->Unit(benchmark::kMicrosecond);

void countWithAllConditions(benchmark::State& state) {
    Units all;
    FilterInfo filter;
    filter.colors = {
        {UnitColor::Red, true}, {UnitColor::Green, true}, {UnitColor::Blue, true}, {UnitColor::Yellow, true}};
    // These conditions turn nobody away: each rarity from 2 to 6 is allowed, the highest cost is
    // 19, and every name contains "valley". No unit is dismissed early by them.
    filter.rarities = {{2, true}, {3, true}, {4, true}, {5, true}, {6, true}};
    filter.maxCost = 30;
    filter.searchText = "valley";
    for (auto _ : state) benchmark::DoNotOptimize(ThumbnailViewModelComparer::count(all.entries, filter));
}
BENCHMARK(countWithAllConditions)->Unit(benchmark::kMicrosecond);

void countByName(benchmark::State& state) {
    Units all;
    for (auto _ : state) {
        // The word is found in every name, at position 19, so each search reads past the same
        // beginning and the count is 3,000.
        benchmark::DoNotOptimize(std::count_if(all.units.begin(), all.units.end(), [](UnitModel* unit) {
            return unit->getName().find("valley") != std::string::npos;
        }));
    }
}
BENCHMARK(countByName)->Unit(benchmark::kMicrosecond);

// ---- Thumbnails ----

void prepareLayouts() {
    engine::setMainThread();
    // /proc/self/exe leads to the running program, so the assets are looked for beside it,
    // whatever the working directory is: /build/bench/run gives /build/bench/assets/.
    engine::Files::setAssetsPath(
        (std::filesystem::read_symlink("/proc/self/exe").parent_path() / "assets/").string());
    Drelm::Framework::CCBI::CCBIAutoLoader::Init();
}

void openThumbnails(benchmark::State& state) {
    prepareLayouts();
    Units all;
    RefPtr<engine::Scene> scene = engine::Scene::create();
    engine::Director::getInstance()->runWithScene(scene);
    engine::Director::getInstance()->stepFrame(1.0f / 60);
    // One pass is the whole life of 45 thumbnails, taking them down included. Without the drain,
    // what each pass leaves in the pool would pile up until the end of the run.
    const auto open = [&] {
        for (std::size_t i = 0; i < kThumbnails; ++i) {
            Thumbnail* thumbnail = Thumbnail::create();
            thumbnail->set(static_cast<ThumbnailViewModel*>(all.entries[i]));
            scene->addChild(thumbnail);
        }
        scene->removeAllChildren();
        engine::ReleasePool::drain();
    };
    open();  // reads the pictures
    for (auto _ : state) open();
    engine::Director::getInstance()->resetForTest();
}
BENCHMARK(openThumbnails)->Unit(benchmark::kMicrosecond);

// The same number of layouts as openThumbnails opens, but with no view models set and no scene, so
// the difference between the two is the cost of everything besides reading.
void readThumbnailLayouts(benchmark::State& state) {
    prepareLayouts();
    for (auto _ : state) {
        for (int i = 0; i < kThumbnails; ++i)
            benchmark::DoNotOptimize(
                Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>("View/Thumbnail.ccbi"));
        engine::ReleasePool::drain();
    }
}
BENCHMARK(readThumbnailLayouts)->Unit(benchmark::kMicrosecond);

}  // namespace
