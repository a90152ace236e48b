// At login the game asks what the tutorial needs: the whole list beside its largest query alone, for a player
// with 5,000 units who share 800 skills.
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/base/Files.h"
#include "tests/support/TempFolder.h"

#include <benchmark/benchmark.h>

#include <cstdlib>
#include <optional>

using Quorvane::SQLiteManager;

namespace {

// Databases of its own for as long as it lives.
class PlayerData {
public:
    PlayerData() {
        // The members are initialised before this body, so the temporary folder is in place when
        // the databases are opened anew.
        db->reopen();
        // The tables have just the columns that the plain query below names.
        for (const char* sql :
             {"CREATE TABLE usr.folders (character_id INTEGER)",
              "CREATE TABLE mst.units (character_id INTEGER PRIMARY KEY, unit_skill_id, crash_skill_id)",
              "CREATE TABLE mst.characters (character_id INTEGER PRIMARY KEY, valid_flg)",
              "CREATE TABLE mst.unit_skills (unit_skill_id INTEGER PRIMARY KEY, effect_param, valid_flg)",
              "CREATE TABLE mst.crash_skills (crash_skill_id INTEGER PRIMARY KEY, effect_param, "
              "valid_flg)"}) {
            db->exec(sql);
        }
        // Left open after "val:"; the loop adds the number and the bracket, so skill 12 ends in
        // "val:12]" and the 800 texts all differ.
        const std::string skill =
            "[effect:damage, target:enemy_all, color:red, val:2.5, "
            "animation:damage_all_red03], [effect:heal_fix, animation:heal04, val:";
        // One transaction around the inserts; otherwise SQLite would commit after each of them.
        db->beginTransaction();
        for (int id = 0; id < 5000; ++id) {
            // 5,000 units over 1,500 characters: characters 0 to 499 are owned four times, the
            // others three times.
            db->replaceValues("INSERT INTO usr.folders VALUES (?)", {id % 1500});
            if (id < 1500) {
                // Characters share skills: 900 has unit skill 100 and crash skill 100, the same as
                // character 100.
                db->replaceValues("INSERT INTO mst.units VALUES (?, ?, ?)", {id, id % 800, id % 800});
                // A valid_flg of 3 just meets the query's ">= 3", so no row is filtered out.
                db->replaceValues("INSERT INTO mst.characters VALUES (?, 3)", {id});
            }
            if (id < 800) {
                std::string text = skill + std::to_string(id) + "]";
                db->replaceValues("INSERT INTO mst.unit_skills VALUES (?, ?, 3)", {id, Value(text)});
                db->replaceValues("INSERT INTO mst.crash_skills VALUES (?, ?, 3)", {id, Value(text)});
            }
        }
        db->commit();
    }
    ~PlayerData() {
        // The folder must go before the reopening, so that the shared manager does not open its
        // databases there again for whoever comes next.
        folder.reset();
        db->reopen();
    }

private:
    // Optional so that the destructor can end it by hand; a plain member would live until after
    // the destructor's body.
    std::optional<TempFolder> folder{std::in_place};
    SQLiteManager* db = SQLiteManager::getInstance();
};

void tutorialList(benchmark::State& state) {
    PlayerData data;
    for (auto _ : state) {
        // A list that is too short marks the run as failed, since it would time less work than
        // intended.
        if (ImageStore::getTutorialResources().size() < 4500) state.SkipWithError("units are missing");
    }
}
BENCHMARK(tutorialList)->Unit(benchmark::kMillisecond);

void tutorialListPlain(benchmark::State& state) {
    PlayerData data;
    for (auto _ : state) {
        // The joins meet primary keys, so an owned unit gives one row. The conditions on d and e
        // refuse NULL, so a unit without a valid skill would be dropped in spite of the LEFT JOIN.
        auto rows = SQLiteManager::getInstance()->getValuesForKeys(
            "SELECT a.character_id, d.effect_param, e.effect_param FROM usr.folders a "
            "JOIN mst.units u ON a.character_id = u.character_id "
            "JOIN mst.characters c ON u.character_id = c.character_id "
            "LEFT JOIN mst.unit_skills d ON u.unit_skill_id = d.unit_skill_id "
            "LEFT JOIN mst.crash_skills e ON u.crash_skill_id = e.crash_skill_id "
            "WHERE c.valid_flg >= 3 AND d.valid_flg >= 3 AND e.valid_flg >= 3");
        if (rows.size() != 5000) state.SkipWithError("rows are missing");
    }
}
BENCHMARK(tutorialListPlain)->Unit(benchmark::kMillisecond);

}  // namespace
