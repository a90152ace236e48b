#pragma once

#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "libs/framework/Battle/ParameterValue.h"
#include "platform/engine/base/Geometry.h"

#include <cstdint>
#include <string>
#include <vector>

class Block;

// One panel that burst. A tap's records, in the order of their bursting, are what the battle turns into
// attacks and heals.
struct BurstBlockInfo {
    enum Status : std::uint16_t {
        Broken = 0x01,  // counts in the tap's attack and heal
        FeverPoint = 0x02,
        PanelCondition = 0x04,
        CrashSkill = 0x10,  // lets off the skill of its unit
        Plain = 0x20,       // no status makes it count for more, or less
    };

    void init(Block* block);  // all but burstStatus
    bool has(Status status) const { return (burstStatus & status) != 0; }

    std::uint16_t burstStatus = 0xFFFF;  // makers clear single bits for particular cases
    Block* block = nullptr;              // not owned
    BlockType blockType = BlockType::None;
    BlockType crackerType = BlockType::None;  // whose effect broke it; Normal for the tapped chain itself
    BlockAttribute attribute = BlockAttribute::None;
    std::int8_t unitIndex = 0;
    float value = 0;
    bool isVisible = true;
    int countDown = 0;
    engine::Vec2 position;  // on the board
    engine::Vec2 worldPosition;
    float rotation = 0;  // degrees
    float enhanceValue = 1;
    float virusValueRate = 0;
    int virusValueFix = 0;
};

template <>
struct Drelm::Framework::Battle::ParameterValue<std::vector<BurstBlockInfo>> : MemoryOnlyValue {
    static constexpr const char* type = "vector<BurstBlockInfo>";
    static void append(std::string& json, const std::vector<BurstBlockInfo>& bursts);
    static void parseJson(std::vector<BurstBlockInfo>& bursts, const cJSON* array);
};
