// Long lists read as models, beside the same rows read as texts: the player's folder with 2,000 units, and
// how much room one of them takes; and 1,500 quests with three schedules each.
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Unit/Skill/AbilityModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/UnitRows.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "bench/SampleTables.h"
#include "platform/engine/base/ReleasePool.h"

#include <benchmark/benchmark.h>
#include <malloc.h>

using Quorvane::SQLiteManager;

namespace {

// Times long lists of units and quests, as models and as plain rows, on tables that are filled
// before the timed loops. The unit runs share SampleTables::fillFolder, and the quest runs share
// Quests, which multiplies the event quests in the master data. Other runs ask units already read
// for a single property, or create one quest at a time. The runs that make models drain the
// release pool on each pass, so objects don't gather.
constexpr int kUnits = 2000;

// The event quests of the master data over and over, each with three schedules and all with their stages and
// progress.
class Quests : public SampleTables {
public:
    static constexpr int kCount = 1500;

    Quests() {
        db->beginTransaction();
        // Must come before the select below, so that the numbers it returns are those of event
        // quests.
        db->exec("DELETE FROM mst.quests WHERE quest_type <> 'event'");
        const auto quests = db->getValuesForKeys("SELECT quest_id FROM mst.quests ORDER BY quest_id");
        for (int id = 10000; id < 10000 + kCount; ++id) {
            // Goes round the originals: with 7 of them, 10000 % 7 is 4, so the first copy is made
            // from the fifth. At least one event quest must exist, or this divides by zero.
            const std::string old = quests[static_cast<std::size_t>(id) % quests.size()][0];
            for (const char* table : {"quests", "quests_i18n", "event_quests", "stages"})
                copy(table, old, id);
            // LIMIT 1 takes a single schedule of the original, three times over, so an original
            // with several doesn't give more than three. One without a schedule gives none.
            for (int i = 0; i < 3; ++i) copy("quest_schedules", old, id, "LIMIT 1");
            // Reads the stages just copied for this id, so it has to follow the loop over the
            // tables.
            db->replaceValues(
                "INSERT INTO usr.player_quests (quest_id, stage_id, completed) "
                "SELECT quest_id, stage_id, 'new' FROM mst.stages WHERE quest_id = ?",
                {id});
        }
        // The originals can go only now, because copy selects from them. This relies on their
        // numbers being below 10000, where the copies begin.
        db->exec("DELETE FROM mst.quests WHERE quest_id < 10000");
        db->commit();
    }

private:
    // A quest's rows once more, for the quest of another number.
    void copy(const std::string& table, const std::string& old, int id, const std::string& limit = "") {
        std::string columns, values;
        // SQLite's table_info gives one row per column, with its name in the second field. Listing
        // the columns this way lets copy work for tables of different shapes.
        for (const auto& column : db->getValuesForKeys("PRAGMA mst.table_info(" + table + ")")) {
            const std::string& name = column[1];
            columns += (columns.empty() ? "" : ", ") + name;
            if (!values.empty()) values += ", ";
            // A column's own name in the SELECT carries its value over, while a number in its
            // place replaces it. For columns quest_id and title and the id 10003, the values read
            // "10003, title".
            if (name == "quest_id") {
                values += std::to_string(id);
            } else {
                // The number is raised once per call, not once per row, so a copy of several
                // schedules would give them the same number; hence the limit in the caller. The
                // first one used is 100001.
                values += name == "quest_schedule_id" ? std::to_string(++scheduleId) : name;
            }
        }
        db->exec("INSERT INTO mst." + table + " (" + columns + ") SELECT " + values + " FROM mst." + table +
                 " WHERE quest_id = " + old + " " + limit);
    }

    int scheduleId = 100000;
};

void readUnits(benchmark::State& state) {
    SampleTables tables;
    tables.fillFolder(kUnits);
    std::size_t before = 0, after = 0;
    for (auto _ : state) {
        before = mallinfo2().uordblks;
        const engine::Vector<UnitModel*> units = UnitModel::getUnitsInFolder();
        if (units.size() != kUnits) state.SkipWithError("units are missing");
        engine::ReleasePool::drain();
        // Read while units still holds the models and after the temporaries are gone. The counter
        // below therefore shows the growth in the last pass, divided by the number of units.
        after = mallinfo2().uordblks;
    }
    state.counters["bytes each"] = static_cast<double>(after - before) / kUnits;
}
BENCHMARK(readUnits)->Unit(benchmark::kMillisecond);

void readUnitRows(benchmark::State& state) {
    SampleTables tables;
    tables.fillFolder(kUnits);
    for (auto _ : state) {
        const auto rows = selectUnits(SQLiteManager::getInstance(), UnitSource::Owned, {});
        if (rows.size() != kUnits) state.SkipWithError("units are missing");
    }
}
BENCHMARK(readUnitRows)->Unit(benchmark::kMillisecond);

// What a list's filter asks each unit first: its name, its skill, its abilities and its weapons.
void askUnits(benchmark::State& state) {
    SampleTables tables;
    tables.fillFolder(kUnits);
    for (auto _ : state) {
        // Reading the folder is left out of the time. It is done anew on each pass so that the
        // models can't answer from what an earlier pass made them load.
        state.PauseTiming();
        const engine::Vector<UnitModel*> units = UnitModel::getUnitsInFolder();
        state.ResumeTiming();
        for (UnitModel* unit : units) {
            // The argument runs from 0 to 3, and 3 falls to the default, the weapons.
            switch (state.range(0)) {
                case 0:
                    benchmark::DoNotOptimize(unit->getName());
                    break;
                case 1:
                    benchmark::DoNotOptimize(unit->getSkill());
                    break;
                case 2:
                    benchmark::DoNotOptimize(unit->getAbilities());
                    break;
                default:
                    benchmark::DoNotOptimize(unit->getWeapons());
            }
        }
        engine::ReleasePool::drain();
    }
}
BENCHMARK(askUnits)->ArgName("question")->DenseRange(0, 3)->Unit(benchmark::kMillisecond);

void readQuests(benchmark::State& state) {
    Quests quests;
    for (auto _ : state) {
        if (AreaModel::getAllAreas().size() < Quests::kCount) state.SkipWithError("quests are missing");
        engine::ReleasePool::drain();
    }
}
BENCHMARK(readQuests)->Unit(benchmark::kMillisecond);

void readQuestRows(benchmark::State& state) {
    Quests quests;
    std::size_t rows = 0;
    for (auto _ : state) rows = AreaModel::selectValues(SQLiteManager::getInstance(), -1).size();
    state.counters["rows"] = static_cast<double>(rows);
}
BENCHMARK(readQuestRows)->Unit(benchmark::kMillisecond);

void readOneQuest(benchmark::State& state) {
    Quests quests;
    int i = 0;
    for (auto _ : state) {
        // Walks through the copies in turn: i = 1 asks for 10001, i = 1500 wraps round to 10000,
        // so the number stays within those that Quests made.
        if (!AreaModel::create(10000 + ++i % Quests::kCount)) state.SkipWithError("a quest is missing");
        engine::ReleasePool::drain();
    }
}
BENCHMARK(readOneQuest)->Unit(benchmark::kMillisecond);

}  // namespace
