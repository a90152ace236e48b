#pragma once

#include "Classes/Battle/Common/LevelDesignSettingBase.h"

// The numbers that fever is tuned with. Seconds and points.
class PuzzleParamSetting : public LevelDesignSettingBase<PuzzleParamSetting> {
public:
    // "puzzleSetting.csv" may hold others of these, a name and a value a line. A value that would stop the
    // fever board is refused.
    static float SOLO_FEVER_TIME, MULTI_FEVER_TIME, TUTORIAL_FEVER_TIME;
    static float FEVER_PANEL_MAKE_TIME;     // between two waves, and before the first
    static int FEVER_NORMAL_GROUP_COUNT;    // panels in the ring around a normal one ...
    static float FEVER_NORMAL_GROUP_RANGE;  // ... and its radius
    static float FEVER_CRASH_PANEL_SIZE;    // across
    static float FEVER_PANEL_TO_PANEL_RANGE_TWO,
        FEVER_PANEL_TO_PANEL_RANGE_THREE;  // in waves of two and three
    static float FEVER_NORMAL_PANEL_RATE, FEVER_CRASH_PANEL_RATE, FEVER_HEART_PANEL_RATE,
        FEVER_BOMB_PANEL_RATE;
    static float FEVER_PANEL_GRAVITY;  // 60 times this is the panels' speed
    static float FEVER_PANEL_BLURRING_FALL_WIDTH, FEVER_PANEL_BLURRING_FALL_HEIGHT;
    static float FEVER_PANEL_BLURRING_FALL_RANGE_RULER;  // nothing depends on it

    // When a bomb panel is due, and the fever level from which it comes.
    static constexpr float FEVER_BOMB_TIMES[] = {1.0f, 2.0f, 3.0f, 4.0f, 5.0f, 0.5f,
                                                 1.5f, 2.5f, 3.5f, 4.5f, 5.5f};
    static constexpr int FEVER_BOMB_LEVELS[] = {1, 10, 20, 30, 40, 50, 60, 70, 80, 90, 100};
    static constexpr int FEVER_LEVEL_MAX = 100;
    static constexpr int FEVER_TIME_PER_LEVEL_STEP = 1;
    static constexpr int FEVER_LEVEL_STEP = 10;
    static constexpr float FEVER_FX_RATE = 0.1f;
    static constexpr float FEVER_SKILL_BLOCK_RATE = 0.5f;
    static constexpr float FEVER_ADJUST_RATE = 1.0f;
    static constexpr float FEVER_HEAL_RATE = 0.13f;
    static constexpr float FEVER_ATTACK_RATE = 0.13f;
    // Points needed at a level: base + factor x level squared.
    static constexpr int FEVER_POINT_BASE = 10;
    static constexpr float FEVER_POINT_FACTOR = 0.6f;
    static constexpr float TAP_DAMAGE_RATE_A = 0.2f, TAP_DAMAGE_RATE_B = 0.5f, TAP_DAMAGE_RATE_C = 0.63f;
    static constexpr float TAP_HEAL_RATE = 0.83f;

    bool load() override;
};
