/*
 * Holds the tables that damage, healing and obstacles are worked out from, and can overwrite some
 * of them from CSV files. The lookups clamp their argument and read the live tables, so a call
 * after load sees the new numbers. The adjust methods multiply a skill's value by rates from these
 * tables and never give less than 1. The panel amounts and rates are fixed in code and aren't
 * touched by load.
 */
#include "Classes/Battle/Common/Damage/DamageCalculator.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Puzzle/Fever/PuzzleParamSetting.h"
#include "platform/engine/base/Files.h"

#include <algorithm>
#include <cstdlib>

namespace Battle {
namespace {

// A cell without a number at its start becomes 0, and text after a number is ignored.
float toNumber(const std::string& cell) {
    return static_cast<float>(std::strtod(cell.c_str(), nullptr));
}

}  // namespace

// clang-format off
float DamageCalculator::blockBreakTable[kBlockBreakRows][6] = {
    {1, 0.563f, 0, 0, 1.25f, 1},
    {1.24f, 0.698f, 0, 0, 1.25f, 1.5f},
    {1.46f, 0.821f, 0, 0, 1.25f, 2.25f},
    {1.66f, 0.934f, 0, 0, 1.25f, 3},
    {1.84f, 1.035f, 0, 0, 1.25f, 3.75f},
    {2, 1.125f, 0.5f, 0, 1.25f, 4.13f},
    {2.42f, 1.361f, 0.6f, 0, 1.25f, 4.5f},
    {2.8f, 1.575f, 0.7f, 0, 1.25f, 5.25f},
    {3.15f, 1.772f, 0.8f, 0, 1.25f, 5.63f},
    {3.47f, 1.952f, 0.9f, 0, 1.25f, 6},
    {3.75f, 2.109f, 1, 0, 1.25f, 6.26f},
    {4, 2.25f, 1.1f, 1, 1.25f, 6},
    {4.11f, 2.312f, 1.2f, 1.1f, 1.25f, 5.85f},
    {4.21f, 2.368f, 1.3f, 1.2f, 1.25f, 5.63f},
    {4.31f, 2.424f, 1.4f, 1.3f, 1.25f, 5.48f},
    {4.41f, 2.481f, 1.5f, 1.4f, 1.25f, 5.25f},
    {4.5f, 2.531f, 1.6f, 1.5f, 1.25f, 5.25f},
    {4.59f, 2.582f, 1.7f, 1.6f, 1.25f, 5.25f},
    {4.68f, 2.633f, 1.8f, 1.7f, 1.25f, 5.25f},
    {4.76f, 2.678f, 1.9f, 1.8f, 1.25f, 5.25f},
    {4.85f, 2.728f, 2, 1.9f, 1.25f, 5.25f},
    {4.93f, 2.773f, 2.1f, 2, 1.25f, 5.25f},
    {5, 2.813f, 2.2f, 2.1f, 1.25f, 5.25f},
    {5.08f, 2.858f, 2.3f, 2.2f, 1.25f, 5.25f},
    {5.15f, 2.897f, 2.4f, 2.3f, 1.25f, 5.25f},
    {5.21f, 2.931f, 2.5f, 2.4f, 1.25f, 5.25f},
    {5.28f, 2.97f, 2.6f, 2.5f, 1.25f, 5.25f},
    {5.34f, 3.004f, 2.7f, 2.6f, 1.25f, 5.25f},
    {5.4f, 3.038f, 2.8f, 2.7f, 1.25f, 5.25f},
    {5.46f, 3.071f, 2.9f, 2.8f, 1.25f, 5.25f},
    {5.51f, 3.099f, 3, 2.9f, 1.25f, 5.25f},
    {5.56f, 3.128f, 3.1f, 3, 1.25f, 5.25f},
    {5.61f, 3.156f, 3.2f, 3.1f, 1.25f, 5.25f},
    {5.65f, 3.178f, 3.3f, 3.2f, 1.25f, 5.25f},
    {5.69f, 3.201f, 3.4f, 3.3f, 1.25f, 5.25f},
    {5.73f, 3.223f, 3.5f, 3.4f, 1.25f, 5.25f},
    {5.76f, 3.24f, 3.6f, 3.5f, 1.25f, 5.25f},
    {5.8f, 3.263f, 3.7f, 3.6f, 1.25f, 5.25f},
    {5.83f, 3.279f, 3.8f, 3.7f, 1.25f, 5.25f},
    {5.85f, 3.291f, 3.9f, 3.8f, 1.25f, 5.25f},
    {5.88f, 3.308f, 4, 3.9f, 1.25f, 5.25f},
    {5.9f, 3.319f, 4.1f, 4, 1.25f, 5.25f},
    {5.91f, 3.324f, 4.2f, 4.1f, 1.25f, 5.25f},
    {5.93f, 3.336f, 4.3f, 4.2f, 1.25f, 5.25f},
    {5.94f, 3.341f, 4.4f, 4.3f, 1.25f, 5.25f},
    {6, 3.375f, 4.5f, 4.4f, 1.25f, 5.25f}};
// clang-format on

float DamageCalculator::damageSettings[5] = {0.25f, 0.1f, 0.2f, 0.15f, 0.75f};
float DamageCalculator::playerRateTable[4][3] = {
    {1, 1, 1}, {0.74f, 0.74f, 0.74f}, {0.78f, 0.78f, 0.78f}, {0.83f, 0.83f, 0.83f}};
float DamageCalculator::controlUnitRateTable[4] = {0.25f, 0.5f, 0.75f, 1};

// Row 0 belongs to one panel, hence the minus 1. A count of 0 gets the row for 1, and 50 gets the
// row for 46. The reference points into the table itself, so load changes what it shows.
const float (&DamageCalculator::blockBreakRow(int count))[6] {
    return blockBreakTable[std::clamp(count, 1, kBlockBreakRows) - 1];
}

const float (&DamageCalculator::playerRateRow(int players))[3] {
    return playerRateTable[std::clamp(players, 1, 4) - 1];
}

float DamageCalculator::controlUnitRate(int units) {
    return controlUnitRateTable[std::clamp(units, 1, 4) - 1];
}

// With the built-in table the crash rate is 0 up to five panels, so any such skill comes down to
// 1. A value of 1000 becomes 500 with six panels and stays 1000 with eleven.
long long DamageCalculator::adjustToCrash(long long value, int panels) {
    if (panels <= 0) return 1;
    const double rate = blockBreakRow(panels)[kCrashRate];
    return std::max(1LL, Arithmetic::truncate(static_cast<double>(value) * rate));
}

// The rates are multiplied in double and cut once at the end. With the built-in tables, two
// players and one unit give 0.75 * 0.74 * 0.25 = 0.13875, and FEVER_ADJUST_RATE comes on top. If
// that were 1, a value of 1000 would become 138.
long long DamageCalculator::adjustToFever(long long value, int players, int units) {
    const double rate = static_cast<double>(PuzzleParamSetting::FEVER_ADJUST_RATE) *
                        damageSettings[kFeverSkill] * playerRateRow(players)[kFeverSkillRate] *
                        controlUnitRate(units);
    return std::max(1LL, Arithmetic::truncate(static_cast<double>(value) * rate));
}

// Each band starts from the amount that the one before it ends with: 5000 at level 50, 15000 at
// 70, 25000 at 80. Whoever changes a step must change the later bases too. Level 60 gives 5000 +
// 500 * 10 = 10000, level 99 gives 120000, and 100 leaves the pattern.
int DamageCalculator::panelAmount(int level) {
    level = std::clamp(level, 1, 100);
    if (level <= 50) return 100 * level;
    if (level <= 70) return 5000 + 500 * (level - 50);
    if (level <= 80) return 15000 + 1000 * (level - 70);
    if (level <= 99) return 25000 + 5000 * (level - 80);
    return 1000000;
}

// Up to level 10 each level adds 0.01; from there the steps grow, from 0.1 at level 10 to 0.8 at
// 15.
float DamageCalculator::panelRate(int level) {
    static constexpr float kRates[] = {0.01f, 0.02f, 0.03f, 0.04f, 0.05f, 0.06f, 0.07f, 0.08f,
                                       0.09f, 0.1f,  0.2f,  0.3f,  0.4f,  0.6f,  0.8f};
    return kRates[std::clamp(level, 1, 15) - 1];
}

bool DamageCalculator::load() {
    // The rows below the header, or none when there are too few. Those beyond the table are left out.
    auto readTable = [](const char* name, std::size_t rowCount) {
        Rows rows;
        readCsvRows(engine::Files::writablePath() + name, rows);
        // The header must be there besides the rows: blockBreakTable.csv needs at least 47. A
        // shorter file changes nothing, rather than replacing the top of the table alone.
        if (rows.size() <= rowCount) return Rows();
        return Rows(rows.begin() + 1, rows.begin() + 1 + static_cast<std::ptrdiff_t>(rowCount));
    };
    int row = 0;
    for (const auto& cells : readTable("blockBreakTable.csv", kBlockBreakRows)) {
        if (cells.size() >= 6)
            std::transform(cells.begin(), cells.begin() + 6, blockBreakTable[row], toNumber);
        // Counted for a row with too few cells as well, so that the rows after it still land in
        // their own places.
        ++row;
    }
    row = 0;
    for (const auto& cells : readTable("PlayerRateTable.csv", 4)) {
        if (cells.size() >= 3)
            std::transform(cells.begin(), cells.begin() + 3, playerRateTable[row], toNumber);
        ++row;
    }
    // The rates may stand below or beside each other.
    std::size_t first = 0;
    for (const auto& cells : readTable("ControlUnitRateTable.csv", 4)) {
        // Cell i of row r goes to place r + i, and what would fall beyond the fourth place is
        // dropped. With one cell in each row, the four rows fill places 0 to 3.
        for (std::size_t i = 0; i < cells.size() && first + i < 4; ++i) {
            controlUnitRateTable[first + i] = toNumber(cells[i]);
        }
        ++first;
    }
    // A name and a value in each row, and no header
    Rows settings;
    readCsvRows(engine::Files::writablePath() + "damageSetting.csv", settings);
    // The name in the first cell isn't compared with anything: the order of the rows decides which
    // setting gets the value. It must follow the DamageSetting enum. With fewer than five rows
    // none is read.
    for (std::size_t i = 0; settings.size() >= 5 && i < 5; ++i) {
        if (settings[i].size() >= 2) damageSettings[i] = toNumber(settings[i][1]);
    }
    return true;
}

}  // namespace Battle
