// The player's folder, 2,000 units long, read as models beside the same rows read as texts; and how much room one of
// them takes.
#include "Classes/models/Storage/Tables.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/UnitRows.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/base/ReleasePool.h"
#include "platform/engine/base/Thread.h"
#include "tests/support/TempFolder.h"

#include <benchmark/benchmark.h>
#include <malloc.h>

#include <filesystem>

using Quorvane::SQLiteManager;

namespace {

// Measures two ways of loading the same owned units: UnitModel::getUnitsInFolder, which gives
// models, and selectUnits, which gives rows. Both build a Folder before their timed loop, so
// preparing the database is not part of the result. Folder works on the shared SQLiteManager, and
// its constructor and destructor open and close that one database around a run. The model run also
// compares the heap before and after a read to get the bytes that one unit takes.
constexpr int kUnits = 2000;

// The build's master data, and its units over and over in the folder.
class Folder {
public:
    Folder() {
        engine::setMainThread();
        SQLiteManager* db = SQLiteManager::getInstance();
        const auto build = std::filesystem::read_symlink("/proc/self/exe").parent_path();
        // The database must be closed while its master file is overwritten, and reopened before
        // anything reads from it, or the connection could go on with what it knew of the former
        // file.
        db->close();
        std::filesystem::copy_file(build / "masterdata/talvek_mst_en.db", SQLiteManager::getMasterDataPath(),
                                   std::filesystem::copy_options::overwrite_existing);
        db->reopen();
        Tables::createCacheTables();
        // In SQL, NULL <> 'enemy_only' is not true, so characters without a category need the IS
        // NULL test to stay in the result.
        const auto levels = db->getValuesForKeys(
            "SELECT l.character_id, l.level FROM mst.unit_levels l JOIN mst.units u ON u.character_id = l.character_id "
            "JOIN mst.characters c ON c.character_id = l.character_id "
            "WHERE c.valid_flg >= 3 AND (c.category IS NULL OR c.category <> 'enemy_only')");
        db->beginTransaction();
        for (int seq = 0; seq < kUnits; ++seq) {
            // 7919 is prime, so unless the number of levels is a multiple of it, the stride
            // reaches all of them before one repeats. With 1,000 levels, seq 0, 1 and 2 take rows
            // 0, 919 and 838. An empty result would divide by zero here.
            const auto& level = levels[static_cast<std::size_t>(seq) * 7919 % levels.size()];
            db->replaceValues(
                "INSERT INTO usr.folders VALUES (?, ?, ?, 700, 2, 2, 3, 0, 5, 99, 1, 10, 0, 0, 0)",
                {seq, level[0], level[1]});
        }
        db->commit();
    }
    ~Folder() { SQLiteManager::getInstance()->close(); }

private:
    // Members are destroyed after the destructor's body, so the database is closed before this
    // folder goes.
    TempFolder files;
};

void readFolder(benchmark::State& state) {
    Folder folder;
    std::size_t before = 0, after = 0;
    for (auto _ : state) {
        before = mallinfo2().uordblks;
        const engine::Vector<UnitModel*> units = UnitModel::getUnitsInFolder();
        if (units.size() != kUnits) state.SkipWithError("units are missing");
        // Draining before the second heap reading frees the temporaries, while units is still in
        // scope and so is counted.
        engine::ReleasePool::drain();
        after = mallinfo2().uordblks;
    }
    state.counters["bytes each"] = static_cast<double>(after - before) / kUnits;
}
BENCHMARK(readFolder)->Unit(benchmark::kMillisecond);

void readFolderRows(benchmark::State& state) {
    Folder folder;
    for (auto _ : state) {
        const auto rows = selectUnits(SQLiteManager::getInstance(), UnitSource::Owned, {});
        if (rows.size() != kUnits) state.SkipWithError("units are missing");
    }
}
BENCHMARK(readFolderRows)->Unit(benchmark::kMillisecond);

}  // namespace
