/*
 * Holds the numbers that tune the fever board, with defaults compiled in, and lets a CSV in the
 * writable folder replace them. load() hands the first two cells of a row to set(), which finds
 * the name and writes the matching static in place. A refused value is logged and leaves the
 * number as it was. The statics are shared by whoever reads them, so a number that was loaded
 * stays until something writes it again.
 */
#include "Classes/Battle/Puzzle/Fever/PuzzleParamSetting.h"

#include "platform/engine/base/Files.h"
#include "platform/engine/base/Log.h"

#include <cstdlib>

float PuzzleParamSetting::SOLO_FEVER_TIME = 5.5f;
float PuzzleParamSetting::MULTI_FEVER_TIME = 8;
float PuzzleParamSetting::TUTORIAL_FEVER_TIME = 10;
float PuzzleParamSetting::FEVER_PANEL_MAKE_TIME = 0.12f;
int PuzzleParamSetting::FEVER_NORMAL_GROUP_COUNT = 7;
float PuzzleParamSetting::FEVER_NORMAL_GROUP_RANGE = 90;
float PuzzleParamSetting::FEVER_CRASH_PANEL_SIZE = 120;
float PuzzleParamSetting::FEVER_PANEL_TO_PANEL_RANGE_TWO = 280;
float PuzzleParamSetting::FEVER_PANEL_TO_PANEL_RANGE_THREE = 190;
float PuzzleParamSetting::FEVER_NORMAL_PANEL_RATE = 2;
float PuzzleParamSetting::FEVER_CRASH_PANEL_RATE = 0.5f;
float PuzzleParamSetting::FEVER_HEART_PANEL_RATE = 0.5f;
float PuzzleParamSetting::FEVER_BOMB_PANEL_RATE = 0.1f;
float PuzzleParamSetting::FEVER_PANEL_GRAVITY = -20;
float PuzzleParamSetting::FEVER_PANEL_BLURRING_FALL_WIDTH = 100;
float PuzzleParamSetting::FEVER_PANEL_BLURRING_FALL_HEIGHT = 50;
float PuzzleParamSetting::FEVER_PANEL_BLURRING_FALL_RANGE_RULER = 30;

namespace {

using Setting = PuzzleParamSetting;

struct Entry {
    const char* key;
    float* value;
    // A row of the table without bounds of its own still refuses infinity and anything beyond a
    // thousand million either way.
    float least = -1e9f, most = 1e9f;
};
constexpr Entry kEntries[] = {
    {"SOLO_FEVER_TIME", &Setting::SOLO_FEVER_TIME},
    {"MULTI_FEVER_TIME", &Setting::MULTI_FEVER_TIME},
    {"TUTORIAL_FEVER_TIME", &Setting::TUTORIAL_FEVER_TIME},
    {"FEVER_PANEL_MAKE_TIME", &Setting::FEVER_PANEL_MAKE_TIME, 1.0f / 60},  // a wave takes a frame
    {"FEVER_NORMAL_GROUP_RANGE", &Setting::FEVER_NORMAL_GROUP_RANGE},
    {"FEVER_CRASH_PANEL_SIZE", &Setting::FEVER_CRASH_PANEL_SIZE},
    {"FEVER_PANEL_TO_PANEL_RANGE_TWO", &Setting::FEVER_PANEL_TO_PANEL_RANGE_TWO},
    {"FEVER_PANEL_TO_PANEL_RANGE_THREE", &Setting::FEVER_PANEL_TO_PANEL_RANGE_THREE},
    {"FEVER_NORMAL_PANEL_RATE", &Setting::FEVER_NORMAL_PANEL_RATE},
    {"FEVER_CRASH_PANEL_RATE", &Setting::FEVER_CRASH_PANEL_RATE},
    {"FEVER_HEART_PANEL_RATE", &Setting::FEVER_HEART_PANEL_RATE},
    {"FEVER_BOMB_PANEL_RATE", &Setting::FEVER_BOMB_PANEL_RATE},
    {"FEVER_PANEL_GRAVITY", &Setting::FEVER_PANEL_GRAVITY, -1e9f, -1},  // they must fall
    {"FEVER_PANEL_BLURRING_FALL_WIDTH", &Setting::FEVER_PANEL_BLURRING_FALL_WIDTH},
    {"FEVER_PANEL_BLURRING_FALL_HEIGHT", &Setting::FEVER_PANEL_BLURRING_FALL_HEIGHT},
    {"FEVER_PANEL_BLURRING_FALL_RANGE_RULER", &Setting::FEVER_PANEL_BLURRING_FALL_RANGE_RULER}};

// False when the value would stop the fever board.
bool set(const std::string& key, const std::string& value) {
    if (key == "FEVER_NORMAL_GROUP_COUNT") {
        // Text without a leading number gives 0 here and is refused like a real 0.
        int count = std::atoi(value.c_str());
        if (count < 1) return false;
        Setting::FEVER_NORMAL_GROUP_COUNT = count;
    }
    for (const Entry& entry : kEntries) {
        if (key != entry.key) continue;
        // Text that is no number reads as 0, which the bounds of the make time and of the gravity
        // refuse.
        auto number = static_cast<float>(std::strtod(value.c_str(), nullptr));
        // The test is negated so that NaN, which fails both comparisons, is refused too. A gravity
        // of -0.5 lies above its upper bound of -1 and is refused, while -30 passes.
        if (!(number >= entry.least && number <= entry.most)) return false;
        *entry.value = number;
    }
    // A name that nobody knows also ends here, so it is passed over without a warning.
    return true;
}

}  // namespace

bool PuzzleParamSetting::load() {
    Rows rows;
    if (readCsvRows(engine::Files::writablePath() + "puzzleSetting.csv", rows) != 0) return false;
    for (const auto& row : rows) {
        // The size is tested first because set() needs two cells. Shorter rows are skipped
        // silently, and further cells are ignored.
        if (row.size() < 2 || set(row[0], row[1])) continue;
        engine::log(engine::LogPriority::warning, "battle", "puzzleSetting.csv: %s can't be %s",
                    row[0].c_str(), row[1].c_str());
    }
    return true;
}
