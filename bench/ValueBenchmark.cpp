// Generic values beside plain containers, and our JSON reader beside the C library that most programs take.
#include "platform/engine/base/Files.h"
#include "platform/engine/base/Json.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/base/Value.h"

#include <benchmark/benchmark.h>
#include <cJSON.h>

#include <string>

using engine::Value;
using engine::ValueMap;
using engine::ValueVector;

namespace {

// Both map benchmarks look up these eight keys. They are plain C strings, so a map keyed by
// std::string has to make a key for each lookup.
const char* const kKeys[] = {"id", "name", "level", "hp", "attack", "rarity", "skill_id", "created_at"};

// What a model does with one record of an answer.
void valueMapRead(benchmark::State& state) {
    ValueMap unit{{"id", 1234.0},     {"name", "Tidewatcher Ondine"},
                  {"level", 99.0},    {"hp", 5120.0},
                  {"attack", 2048.0}, {"rarity", 5.0},
                  {"skill_id", 77.0}, {"created_at", "2020-01-01"}};
    for (auto _ : state) {
        long long sum = 0;
        // Two of the eight values are texts, the name and the date, so the sum also includes the
        // cost of asking a text for a number.
        for (const char* key : kKeys) sum += unit[key].asInt();
        benchmark::DoNotOptimize(sum);
    }
}
BENCHMARK(valueMapRead);

void plainMapRead(benchmark::State& state) {
    std::unordered_map<std::string, double> unit;
    // All eight values are numbers here, and the sum is 8 × 1234 = 9,872 in each pass.
    for (const char* key : kKeys) unit[key] = 1234;
    for (auto _ : state) {
        long long sum = 0;
        for (const char* key : kKeys) sum += static_cast<int>(unit[key]);
        benchmark::DoNotOptimize(sum);
    }
}
BENCHMARK(plainMapRead);

std::string layoutOfFortyNodes() {
    std::string text = R"({"class": "UILayer", "size": ["100%", "100%"], "children": [)";
    // 39 buttons and the layer around them make the forty nodes. The one with i = 2 is called
    // btn_2 and shows 00_common/button2.png.
    for (int i = 0; i < 39; ++i) {
        std::string number = std::to_string(i);
        text += (i ? ",\n  " : "\n  ");
        text += R"({"class": "UISpriteButton", "name": "btn_)" + number + R"(", "frame": "00_common/button)" +
                number + R"(.png", "pos": ["50%", )" + number +
                R"(0.5], "anchor": [0.5, 0.5], "scale": 0.9, "tag": )" + number +
                R"(, "color": [255, 128, 0], "custom": {"touchBeganTimelineName": "press"}})";
    }
    // The timeline "press" is the one each button names in its custom values; it moves btn_1,
    // which is among the children.
    return text +
           R"(], "timelines": [{"name": "press", "length": 0.1, "keys": {"btn_1": {"scale": [[0, 1], [0.1, 0.9]]}}}]})";
}

// The collection of a login answer.
std::string answerOfThousandUnits() {
    std::string text = "{\"units\":[";
    for (int i = 0; i < 1000; ++i) {
        std::string number = std::to_string(i);
        text += (i ? "," : "");
        // The digits are joined, not added: unit 7 has character_id 10007 and unit 42 has 100042.
        // Numbers, a boolean, a null and a text all occur in each record.
        text += "{\"id\":" + number + ",\"character_id\":1000" + number +
                ",\"level\":99,\"exp\":1234567,\"hp_plus\":10," +
                "\"attack_plus\":0,\"locked\":false,\"skill_level\":null,\"created_at\":\"2020-01-01T12:34:"
                "56+09:00\"}";
    }
    return text + "]}";
}

void readWithParseJson(benchmark::State& state, const std::string& text) {
    for (auto _ : state) {
        // Declared inside the loop, so that taking the value apart is timed, as cJSON_Delete is in
        // the other reader.
        Value value;
        // All numbers become doubles, which is how cJSON keeps them too, so both readers do the
        // same conversion.
        if (!engine::parseJson(text, value, engine::JsonNumbers::allDouble)) state.SkipWithError("malformed");
    }
    // Passes times length lets the library print bytes per second, a figure that can be compared
    // between texts of different size.
    state.SetBytesProcessed(static_cast<long>(state.iterations() * text.size()));
}
void readWithCJson(benchmark::State& state, const std::string& text) {
    for (auto _ : state) {
        // The length is passed along, so the parser doesn't depend on a closing zero. A malformed
        // text gives null, which cJSON_Delete accepts.
        cJSON* tree = cJSON_ParseWithLength(text.data(), text.size());
        if (!tree) state.SkipWithError("malformed");
        cJSON_Delete(tree);
    }
    state.SetBytesProcessed(static_cast<long>(state.iterations() * text.size()));
}
// The macro puts its arguments into the call, so the text is made anew for each run, ahead of the
// loop and untimed, and lives until the function returns.
BENCHMARK_CAPTURE(readWithParseJson, layout, layoutOfFortyNodes())->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(readWithCJson, layout, layoutOfFortyNodes())->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(readWithParseJson, answer, answerOfThousandUnits())->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(readWithCJson, answer, answerOfThousandUnits())->Unit(benchmark::kMicrosecond);

void settingRead(benchmark::State& state) {
    // Written once before the loop, so reading alone is timed.
    engine::SettingsStore::setString("CurrentLanguage", "en");
    for (auto _ : state) benchmark::DoNotOptimize(engine::SettingsStore::getString("CurrentLanguage", "en"));
}
BENCHMARK(settingRead);

void fileExists(benchmark::State& state) {
    engine::Files::setAssetsPath("/usr/share");
    // The same path each time, so an answer that is remembered would show in the result.
    for (auto _ : state) benchmark::DoNotOptimize(engine::Files::exists("images/not/downloaded.png"));
}
BENCHMARK(fileExists);

}  // namespace
