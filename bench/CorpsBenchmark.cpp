// A folder of 3,000 units: reading what the server tells of the corps, which takes one reading of the folder,
// whether these corps can fight, and counting how many event points each unit earns.
#include "Classes/models/Ranking/DefragEventModel.h"
#include "Classes/models/TotalWar/TotalWarCorpsListModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "bench/SampleTables.h"
#include "platform/engine/base/ReleasePool.h"

#include <benchmark/benchmark.h>

using engine::Value;
using engine::ValueMap;
using engine::ValueVector;
using Quorvane::SQLiteManager;

namespace {

constexpr int kUnits = 3000;

// Three corps with all of their places taken.
ValueVector fullCorps() {
    int seq = 0;
    ValueVector corps;
    for (int corpsNo = 1; corpsNo <= 3; ++corpsNo) {
        ValueVector teams;
        for (int teamNo = 1; teamNo <= 3; ++teamNo) {
            ValueVector unionUnits;
            for (int i = 1; i <= 4; ++i) {
                ValueMap places;
                for (const char* place : {"main", "skill", "cskill", "ability1", "ability2", "ability3",
                                          "ability4", "ability5", "ability6", "accessor"})
                    places[place] = Value(++seq);
                unionUnits.emplace_back(ValueMap{{"union_no", Value(4 * (teamNo - 1) + i)},
                                                 {"weight_hp", Value(5)},
                                                 {"union_unit", Value(places)}});
            }
            teams.emplace_back(ValueMap{{"team_no", Value(teamNo)}, {"union_units", Value(unionUnits)}});
        }
        corps.emplace_back(ValueMap{{"corps_no", Value(corpsNo)}, {"teams", Value(teams)}});
    }
    return corps;
}

void readCorps(benchmark::State& state) {
    SampleTables tables;
    tables.fillFolder(kUnits);
    const ValueVector answer = fullCorps();
    RefPtr<TotalWarCorpsListModel> list = TotalWarCorpsListModel::create();
    for (auto _ : state) {
        list->setCorpsFromResponse(answer);
        engine::ReleasePool::drain();
    }
}
BENCHMARK(readCorps)->Unit(benchmark::kMillisecond);

// At each refresh of an enemy's screen: whether all three can fight. Beside it the one look at the folder
// that it takes.
void checkCorps(benchmark::State& state) {
    SampleTables tables;
    tables.fillFolder(kUnits);
    RefPtr<TotalWarCorpsListModel> list = TotalWarCorpsListModel::create();
    list->setCorpsFromResponse(fullCorps());
    for (auto _ : state) {
        const auto folder = TotalWarUnionUnitModel::readFolder();
        if (state.range(0)) {
            for (auto* corps : list->getCorps()) {
                for (auto* team : corps->getTeams()) benchmark::DoNotOptimize(team->isValid(folder));
            }
        }
        engine::ReleasePool::drain();
    }
}
BENCHMARK(checkCorps)->ArgName("asked")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

// As a list does that is sorted by them: without an event, and with one that has three conditions.
void countEventPoints(benchmark::State& state) {
    SampleTables tables;
    tables.fillFolder(kUnits);
    const auto units = UnitModel::getUnitsInFolder();
    SQLiteManager* db = tables.db;
    db->exec("DELETE FROM mst.defrag_ops_schedules");
    db->exec("DELETE FROM mst.defrag_ops_point_conditions");
    if (state.range(0)) {
        db->exec(
            "INSERT INTO mst.defrag_ops_schedules VALUES (7, '2016-01-01 00:00:00', '2037-12-31 23:59:59')");
        db->exec(
            "INSERT INTO mst.defrag_ops_point_conditions VALUES (1, 7, 'character_cost', '<=', '8', 500), "
            "(2, 7, 'character_color', '=', 'red', 300), (3, 7, 'character_tribe', '=', 'fox', 50)");
    }
    for (auto _ : state) {
        for (UnitModel* unit : units) {
            DefragEventModel* event = DefragEventModel::getAvailableDefragEvent();
            benchmark::DoNotOptimize(event ? event->getBonusPoint(unit) : 0);
        }
    }
}
BENCHMARK(countEventPoints)->ArgName("running")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

}  // namespace
