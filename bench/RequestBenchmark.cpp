// Writing and checking the answers of the game server, beside the C library that most programs take.
#include "libs/Quorvane/Network/CCJSONConverter.h"
#include "libs/Quorvane/Network/Signature.h"
#include "libs/Quorvane/Network/TransferDataModel.h"
#include "platform/android/AndroidHost.h"

#include <benchmark/benchmark.h>
#include <cJSON.h>

#include <string>

using Quorvane::TransferDataModel;

namespace {

// A login answer of 1.2 MB: a collection of units and the player's quests.
const std::string& loginAnswer() {
    // Built on the first call and kept until the program ends, so the benchmarks share one text
    // and its c_str() stays valid.
    static const std::string text = [] {
        std::string units, quests;
        for (int i = 0; i < 5000; ++i) {
            std::string number = std::to_string(i);
            // The comma stands before each element but the first, since JSON allows none after the
            // last.
            units += (i ? ",{" : "{");
            // The number is appended to the digits 10, not added: unit 7 gets character_id 107,
            // unit 42 gets 1042.
            units += "\"id\":" + number + ",\"character_id\":10" + number +
                     ",\"level\":99,\"exp\":1234567,\"hp_plus\":10,\"attack_plus\":0,\"rate\":0.25,"
                     "\"locked\":false,\"skill_level\":null,\"created_at\":\"2020-01-01 12:34:56\"}";
        }
        for (int i = 0; i < 5000; ++i) {
            // Quests are one object with 5,000 keys, "10000" to "14999", where units are an array.
            // Their names hold a slash, which JSON lets a writer escape or leave as it is.
            quests += (i ? ",\"" : "\"") + std::to_string(10000 + i) +
                      "\":{\"stars\":3,\"best\":" + std::to_string(i * 37) + ",\"name\":\"Quest <b>" +
                      std::to_string(i) + "</b>\"}";
        }
        return "{\"code\":0,\"value\":{\"units\":[" + units + "],\"quests\":{" + quests + "}}}";
    }();
    return text;
}

void writeAnswer(benchmark::State& state) {
    // Parsed once ahead of the loop, so that only the writing is timed.
    ValueMap answer = CCJSONConverter::dictionaryFrom(loginAnswer());
    for (auto _ : state) benchmark::DoNotOptimize(CCJSONConverter::strUnformattedFrom(answer));
    // Counts the length of the source text, as the other three benchmarks do, so their rates can
    // be compared even if the written text has another length.
    state.SetBytesProcessed(static_cast<long>(state.iterations() * loginAnswer().size()));
}
void writeAnswerWithCJson(benchmark::State& state) {
    cJSON* tree = cJSON_Parse(loginAnswer().c_str());
    // The printed text belongs to the caller. Freeing it is timed here, just as the other side's
    // result is destroyed within its pass.
    for (auto _ : state) cJSON_free(cJSON_PrintUnformatted(tree));
    cJSON_Delete(tree);
    state.SetBytesProcessed(static_cast<long>(state.iterations() * loginAnswer().size()));
}
BENCHMARK(writeAnswer)->Unit(benchmark::kMillisecond);
BENCHMARK(writeAnswerWithCJson)->Unit(benchmark::kMillisecond);

// Text to values, their canonical text, its signature.
void checkAnswer(benchmark::State& state) {
    // Started ahead of the loop, so the start is not part of the time.
    engine::AndroidHost::getInstance().start();
    for (auto _ : state) {
        // A new model for each pass, released at its end: the time includes giving the values
        // back, as cJSON_Delete does on the plain side.
        auto answer = RefPtr<TransferDataModel>::adopt(new TransferDataModel);
        answer->parse(loginAnswer());
        // An empty hash marks the run as failed, so that a pass without a signature is not
        // reported as a fast one.
        if (Quorvane::computeHash("Heron", answer->getValue()).empty()) state.SkipWithError("not signed");
    }
    state.SetBytesProcessed(static_cast<long>(state.iterations() * loginAnswer().size()));
}
void parseAnswerWithCJson(benchmark::State& state) {
    for (auto _ : state) cJSON_Delete(cJSON_Parse(loginAnswer().c_str()));
    state.SetBytesProcessed(static_cast<long>(state.iterations() * loginAnswer().size()));
}
BENCHMARK(checkAnswer)->Unit(benchmark::kMillisecond);
BENCHMARK(parseAnswerWithCJson)->Unit(benchmark::kMillisecond);

}  // namespace
