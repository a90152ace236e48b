// Thousands of skill texts are read for lists of units, some hundreds when a battle starts: plain blocks
// beside the same text merely cut at its commas, an ability in JSON beside the JSON library alone.
#include "Classes/models/Unit/Skill/SkillParserBase.h"
#include "Classes/models/Unit/Skill/SkillValue.h"

#include <benchmark/benchmark.h>
#include <cJSON.h>

namespace {

const std::string kBlocks =
    "[effect:damage, target:enemy_all, color:red, val:2.5, animation:damage_all_red03], "
    "[effect:attack_command, target:unit_all, turn:3, val:0.35, animation:unit_all_attack_command04]";
const std::string kAbility =
    R"({"ver":"1.8.0","type":"ability","logic":"and","probability":50,)"
    R"("effects":"[effect:enhance_unit,target:myself,turn:-1,status:attack,val:0.5,calc:mul]",)"
    R"("conditions":"[condition:enclose,[condition:hp_rate,lower:50],[condition:always],logic:and]"})";

void skillText(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(Battle::SkillParserBase::parse(kBlocks));
}
BENCHMARK(skillText);

void skillTextPlain(benchmark::State& state) {
    for (auto _ : state) {
        std::vector<std::string> items;
        for (std::size_t start = 0, end; start != std::string::npos;
             start = end == std::string::npos ? end : end + 1) {
            end = kBlocks.find(',', start);
            items.push_back(kBlocks.substr(start, end - start));
        }
        benchmark::DoNotOptimize(items);
    }
}
BENCHMARK(skillTextPlain);

void abilityText(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(Battle::SkillValue(kAbility));
}
BENCHMARK(abilityText);

void abilityTextPlain(benchmark::State& state) {
    for (auto _ : state) cJSON_Delete(cJSON_Parse(kAbility.c_str()));
}
BENCHMARK(abilityTextPlain);

}  // namespace
