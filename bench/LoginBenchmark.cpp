// The 3,000 units of a login: read from the answer and stored, beside storing their bare rows.
#include "Classes/Keeper/Answer/UnitRecord.h"
#include "Classes/models/Unit/UnitModel.h"
#include "bench/SampleTables.h"
#include "libs/Quorvane/Storage/Transaction.h"
#include "platform/engine/base/ReleasePool.h"

#include <benchmark/benchmark.h>

using Quorvane::Fields;

namespace {

// Times replacing the whole folder in the database, once from the records of an answer by way of
// UnitModel objects, and once through SampleTables::fillFolder. Both empty the folder and fill it
// again inside one transaction per pass, so they differ in how the rows come about.
constexpr int kUnits = 3000;

std::vector<Fields> answer() {
    std::vector<Fields> records;
    // Unit numbers start at 1 and don't repeat. The other values cycle: seq 7 gives character 2,
    // level 8 and hp_plus 7.
    for (int seq = 1; seq <= kUnits; ++seq) {
        records.emplace_back(engine::Value(engine::ValueMap{{"character_id", 1 + seq % 6},
                                                            {"level", 1 + seq % 20},
                                                            {"folder_unit_no", seq},
                                                            {"hp_plus", seq % 99},
                                                            {"skill_level", 2}}));
    }
    return records;
}

void storeUnits(benchmark::State& state) {
    SampleTables tables;
    const std::vector<Fields> records = answer();
    for (auto _ : state) {
        Quorvane::Transaction writes;
        // The pass before has stored the same unit numbers, so they must go first, within the same
        // transaction.
        UnitModel::deleteAllInFolder();
        for (UnitModel* unit : readUnits(records)) unit->save();
        if (!writes.commit()) state.SkipWithError("not written");
        // Frees this pass's autoreleased models as part of the measured time.
        engine::ReleasePool::drain();
    }
}
BENCHMARK(storeUnits)->Unit(benchmark::kMillisecond);

void storeUnitsPlain(benchmark::State& state) {
    SampleTables tables;
    for (auto _ : state) {
        Quorvane::Transaction writes;
        UnitModel::deleteAllInFolder();
        tables.fillFolder(kUnits);
        if (!writes.commit()) state.SkipWithError("not written");
    }
}
BENCHMARK(storeUnitsPlain)->Unit(benchmark::kMillisecond);

}  // namespace
