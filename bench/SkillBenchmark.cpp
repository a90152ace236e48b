// Whom a skill's target words name, and whether the statuses of abilities count: both are asked whenever a
// fighter's attack, defence or hit points are needed. Beside them the same answer by a plain loop.
#include "Classes/Battle/Common/Skill/TargetingStrategy.h"
#include "Classes/Battle/Common/Status/Attack/AllAttackCommandStatusNode.h"
#include "Classes/Battle/Common/Status/Enhance/EnhanceStatusNode.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "platform/engine/base/Thread.h"
#include "tests/battle/Common/Skill/SkillDuel.h"
#include "tests/support/TempFolder.h"

#include <benchmark/benchmark.h>

namespace {

using namespace Battle;

// Times what a battle asks again and again: whom target words name, whether statuses count, and
// the blows of a turn. Arena is one battle shared by the targeting benchmarks, Crowd is another
// with a hundred ability statuses, and Attack is built anew for each run. Arena::get also sets the
// main thread and creates the temporary folder, so the code that uses Crowd or Attack calls it
// first. The first two questions have a plain loop beside them; the blows are timed with and
// without statuses instead.
struct Arena : SkillDuel {
    Arena()
        : SkillDuel({{Fighter::Red, 3000, 1000, 100},
                     {Fighter::Blue, 3000, 1000, 100},
                     {Fighter::Red, 3000, 1000, 100},
                     {Fighter::Green, 3000, 1000, 100}},
                    {{Fighter::Green, 90000, 500, 0}, {Fighter::Red, 90000, 500, 0}}, 3000) {}

    static Arena& get() {
        engine::setMainThread();
        // Constructed before the arena and so destroyed after it: the folder exists for the
        // battle's whole life.
        static TempFolder folder;
        static Arena arena;
        return arena;
    }
};

// The words come from the captures below, and unit(1) is always the one who asks. The list of
// targets is made and destroyed within the pass, as in the plain loop.
void skillTargets(benchmark::State& state, const char* words) {
    Arena& arena = Arena::get();
    for (auto _ : state) {
        benchmark::DoNotOptimize(
            TargetingStrategy::findSkillTargets(arena.unit(1), words, false, false, false));
    }
}
BENCHMARK_CAPTURE(skillTargets, unitsOfAColor, "unit_red");
BENCHMARK_CAPTURE(skillTargets, allUnits, "unit_all");
BENCHMARK_CAPTURE(skillTargets, allEnemies, "enemy_all");
BENCHMARK_CAPTURE(skillTargets, unitsOfATribe, "unit_dragon");
BENCHMARK_CAPTURE(skillTargets, twoWords, "or/unit_all/enemy_all");

// The test is a template parameter, so the compiler can build it into the loop and the comparison
// has no indirect call.
template <class Test>
void skillTargetsPlain(benchmark::State& state, Test test) {
    Arena& arena = Arena::get();
    for (auto _ : state) {
        std::vector<NodeBase*> found;
        for (UnitNode* unit : arena.party()->getUnitList()) {
            if (test(unit)) found.push_back(unit);
        }
        benchmark::DoNotOptimize(found);
    }
}
BENCHMARK_CAPTURE(skillTargetsPlain, unitsOfAColor,
                  [](UnitNode* unit) { return unit->getAttribute() == BlockAttribute::Red; });
BENCHMARK_CAPTURE(skillTargetsPlain, unitsOfATribe, [](UnitNode* unit) {
    // Either tribe is enough; the second is compared only if the first is another.
    return unit->getTribeMainId() == "dragon" || unit->getTribeSubId() == "dragon";
});

// JSON on the outside only: effects and conditions are strings in a bracket notation of their own.
// The first condition depends on hit points, with 50 per cent as the least that holds, and the
// second always holds.
constexpr const char* kAbility =
    R"({"ver":"1.8.0","type":"ability",)"
    R"("effects":"[effect:enhance_unit,target:myself,turn:-1,status:attack,val:0.01,calc:mul]",)"
    R"("conditions":"[condition:hp_rate,lower:50],[condition:always]"})";

// 100 statuses of abilities with two conditions each
struct Crowd : Arena {
    Crowd() {
        for (int i = 1; i <= 100; ++i) {
            // Owners take turns, 2, 3, 4, 1 and so on, so each of the four units gets 25
            // abilities.
            UnitNode* owner = unit(i % 4 + 1);
            addSkill<AbilitySkillNodeBase>(owner, kAbility, i)->invokeAbility(owner);
        }
        // Gathered once after all abilities are invoked, so the timed loop does not search the
        // units' children.
        for (int i = 1; i <= 4; ++i) {
            for (auto* status : unit(i)->GetChildren<EnhanceStatusNode>()) statuses.push_back(status);
        }
    }
    // Half the party's hit points are left: all conditions hold.
    static Crowd& get() {
        // Called for its effects, not its result: the main thread and the folder must be there
        // before the crowd is built.
        Arena::get();
        static Crowd crowd;
        // Set on each call, because the benchmarks share this one crowd.
        crowd.party()->setCurrentHp(crowd.party()->getMaxHp() / 2);
        return crowd;
    }
    // Plain pointers to children of the units; they are valid as long as those children stay in
    // place.
    std::vector<EnhanceStatusNode*> statuses;
};

void abilityStatuses(benchmark::State& state) {
    Crowd& crowd = Crowd::get();
    int active = 0;
    for (auto _ : state) {
        // Starts again in each pass, so the counter reports the statuses of one pass and not a sum
        // over the run.
        active = 0;
        for (auto* status : crowd.statuses) active += status->isConditionActive() ? 1 : 0;
        benchmark::DoNotOptimize(active);
    }
    state.counters["active"] = active;
}
BENCHMARK(abilityStatuses)->Unit(benchmark::kMicrosecond);

void abilityStatusesPlain(benchmark::State& state) {
    Crowd& crowd = Crowd::get();
    for (auto _ : state) {
        int active = 0;
        for (std::size_t i = 0; i < crowd.statuses.size(); ++i) {
            // Compares without a division, and exactly half is enough: 6,000 of 12,000 gives
            // 12,000 >= 12,000. The loop index only repeats the question as often as there are
            // statuses.
            active +=
                crowd.party()->getCurrentHp() * 2 >= crowd.party()->getMaxHpWithoutRecalculation() ? 1 : 0;
        }
        benchmark::DoNotOptimize(active);
    }
}
BENCHMARK(abilityStatusesPlain)->Unit(benchmark::kMicrosecond);

// The blows of a turn: 3 attackers, 5 taps of 46 hits each, with 30 abilities and 2 fields, and without
struct Attack : SkillDuel {
    // Three equal attackers meet one enemy with so many hit points that the blows of many passes
    // do not use them up.
    Attack(int abilities, int fields)
        : SkillDuel(std::vector<Fighter>(3, {Fighter::Red, 100000, 700, 10}),
                    {{Fighter::Green, 1'000'000'000'000, 1, 100}}) {
        // Unit 1 stays without this status, so attackers with and without it are both in the turn.
        for (int i : {2, 3}) addStatus<AllAttackCommandStatusNode>(unit(i), "val", 1.0f);
        for (int i = 0; i < abilities; ++i) {
            // 30 abilities make 10 for each of the three units.
            UnitNode* owner = unit(i % 3 + 1);
            addSkill<AbilitySkillNodeBase>(owner, kAbility, i + 1)->invokeAbility(owner);
        }
        for (int i = 0; i < fields; ++i) {
            useSkill(unit(1),
                     "[effect:field_enhance,target:unit_red,turn:-1,status:attack,val:0.1,calc:mul]");
        }
        BurstBlockInfo record;
        record.blockType = record.crackerType = BlockType::Normal;
        record.attribute = BlockAttribute::Green;
        // A tap is 46 copies of one record, so the hits do not differ in kind.
        tap.assign(46, record);
    }
    std::vector<BurstBlockInfo> tap;
};

void attackOfTheParty(benchmark::State& state, int abilities, int fields) {
    Arena::get();
    // Built for this run alone, so the statuses of one variant do not reach the other.
    Attack duel(abilities, fields);
    Message answer(MessageType::UnitAttack);
    for (auto _ : state) {
        // Only the call to onPartyAttack is timed; preparing the hits and waiting for the end are
        // not.
        state.PauseTiming();
        // Must be emptied, or the wait below would find the message of the pass before and end at
        // once.
        duel.messages.clear();
        duel.damage().deleteInfoLists();
        // The same tap is entered five times, 230 hits in all. The lists were cleared just before,
        // so they do not grow from pass to pass.
        for (int i = 0; i < 5; ++i) duel.damage().entryBurstBlockInfo(duel.tap);
        state.ResumeTiming();
        duel.damage().onPartyAttack(&answer);
        // The attack is over only when its message has come, which takes updates of the manager.
        // Waiting for it keeps this attack from running into the next pass.
        state.PauseTiming();
        while (duel.count(MessageType::SimplePartyAttack) == 0) duel.manager->Update(0.01f);
        state.ResumeTiming();
    }
}
BENCHMARK_CAPTURE(attackOfTheParty, withStatuses, 30, 2)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(attackOfTheParty, plain, 0, 0)->Unit(benchmark::kMicrosecond);

}  // namespace
