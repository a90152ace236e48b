// Texts and dates beside the C library's functions: screens fill hundreds of labels at once, and every master
// row brings several dates.
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/android/AndroidHost.h"
#include "platform/engine/base/Files.h"
#include "tests/support/TempFolder.h"

#include <benchmark/benchmark.h>

#include <cstdio>
#include <ctime>
#include <filesystem>

using Quorvane::DateTime;
using Quorvane::Localized;
using Quorvane::Number;

namespace {

// As the game's launch does: without it the C library looks at the machine's zone file for every date.
const bool zoneIsSet = setenv("TZ", "JST-9", 1) == 0;

// The number changes with each pass, so no two texts in a row are the same, while the pattern is
// made once outside the loop and costs nothing there.
void formatNumber(benchmark::State& state) {
    int value = 0;
    const std::string pattern = "Lv.%d";
    for (auto _ : state) benchmark::DoNotOptimize(Number::format(++value, pattern));
}
BENCHMARK(formatNumber);

void formatNumberPadded(benchmark::State& state) {
    int value = 0;
    const std::string pattern = "%02d/%02d";
    for (auto _ : state) benchmark::DoNotOptimize(Number::format(++value, 99, pattern));
}
BENCHMARK(formatNumberPadded);

// The copy into a std::string belongs to the measurement: a caller needs a text that outlives the
// buffer.
void formatNumberPlain(benchmark::State& state) {
    int value = 0;
    for (auto _ : state) {
        char buffer[1024];
        std::snprintf(buffer, sizeof buffer, "Lv.%d", ++value);
        benchmark::DoNotOptimize(std::string(buffer));
    }
}
BENCHMARK(formatNumberPlain);

// Steps of 0.5 are exact in binary, so the texts run 0.5, 1, 1.5 and stay short.
void formatFloat(benchmark::State& state) {
    float value = 0;
    const std::string pattern = "%g";
    for (auto _ : state) benchmark::DoNotOptimize(Number::toString(value += 0.5f, pattern));
}
BENCHMARK(formatFloat);

void formatFloatPlain(benchmark::State& state) {
    float value = 0;
    for (auto _ : state) {
        char buffer[1024];
        std::snprintf(buffer, sizeof buffer, "%g", value += 0.5f);
        benchmark::DoNotOptimize(std::string(buffer));
    }
}
BENCHMARK(formatFloatPlain);

// As large as the game's text tables: 140 sections of 20 texts.
void textOf(benchmark::State& state) {
    TempFolder folder;
    std::filesystem::create_directories(folder.path() + "plists");
    for (int section = 0; section < 140; ++section) {
        // The pattern takes the key twice: key 7 gives "MESSAGE_KEY_7": "Text 7 of a screen", the
        // pair that is checked and asked for below.
        std::string text = "{";
        for (int key = 0; key < 20; ++key)
            text +=
                (key ? ", " : "") + Number::format(key, key, "\"MESSAGE_KEY_%d\": \"Text %d of a screen\"");
        engine::Files::writeBytes(folder.path() + Number::format(section, "plists/Screen%dLayer.plist"),
                                  text + "}");
    }
    // All 140 files are written before the host starts and Localized is reset, so the question
    // below is put to these tables and not to texts held from before.
    engine::AndroidHost::getInstance().start();
    Localized::resetForTest();
    // Asked once ahead of the loop, so the work of a first question isn't timed. After
    // SkipWithError the loop makes no pass, and a run without texts can't pass for a fast one.
    if (Localized::textOf("Screen77Layer", "MESSAGE_KEY_7") != "Text 7 of a screen")
        state.SkipWithError("no texts");
    for (auto _ : state) benchmark::DoNotOptimize(Localized::textOf("Screen77Layer", "MESSAGE_KEY_7"));
}
BENCHMARK(textOf);

// All four date benchmarks start from this text, so their times can be compared.
const std::string kDate = "2017-04-01 15:00:00";

void readDate(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(DateTime::fromString(kDate));
}
BENCHMARK(readDate);

void readDatePlain(benchmark::State& state) {
    for (auto _ : state) {
        // strptime sets just the fields its format names. The zeroes matter for tm_isdst, which
        // mktime reads: 0 means no summer time, as fits the zone set above.
        std::tm fields{};
        strptime(kDate.c_str(), "%Y-%m-%d %H:%M:%S", &fields);
        // mktime takes the fields as local time. "JST-9" means nine hours ahead of UTC, so 15:00
        // here is 06:00 UTC.
        benchmark::DoNotOptimize(std::mktime(&fields));
    }
}
BENCHMARK(readDatePlain);

void writeDate(benchmark::State& state) {
    DateTime date = DateTime::fromString(kDate);
    for (auto _ : state) benchmark::DoNotOptimize(date.toString());
}
BENCHMARK(writeDate);

void writeDatePlain(benchmark::State& state) {
    // The text is parsed once, outside the loop; what is timed is splitting the time into fields,
    // writing them and copying the result.
    std::time_t date = DateTime::fromString(kDate).toStandardTime();
    for (auto _ : state) {
        std::tm fields{};
        localtime_r(&date, &fields);
        char buffer[1024];
        std::strftime(buffer, sizeof buffer, "%Y-%m-%d %H:%M:%S", &fields);
        benchmark::DoNotOptimize(std::string(buffer));
    }
}
BENCHMARK(writeDatePlain);

}  // namespace
