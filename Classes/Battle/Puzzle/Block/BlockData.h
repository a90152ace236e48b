#pragma once

#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "libs/framework/Battle/ParameterValue.h"

#include <cstdint>
#include <string>
#include <vector>

class b2Body;
class b2World;

namespace Battle {

// All that is known of one panel of the board. Copied freely; lists of it are the board's snapshot in battle
// models and messages. The setters keep as many bits as the record has for the value.
class BlockData {
public:
    virtual ~BlockData() = default;
    BlockData()
        : serialId(0),
          unitIndex(0),
          type(0),
          attribute(0),
          blockValue(0),
          frozenCount(0),
          virus(0),
          countDown(0),
          startedCountDown(0),
          angle(0) {}
    BlockData(const BlockData&) = default;
    BlockData& operator=(const BlockData&) = default;

    int getSerialId() const { return serialId; }  // 0 to 511, unique on the board
    void setSerialId(int id) { serialId = static_cast<std::uint32_t>(id) & 0x1FF; }
    int getUnitIndex() const { return unitIndex; }  // the party's unit whose chain or skill made the panel
    void setUnitIndex(int index) { unitIndex = static_cast<std::uint32_t>(index) & 7; }
    BlockType getType() const { return static_cast<BlockType>(type); }
    void setType(BlockType newType) { type = static_cast<std::uint32_t>(newType); }
    BlockAttribute getAttribute() const { return static_cast<BlockAttribute>(attribute); }
    void setAttribute(unsigned int newAttribute) { attribute = newAttribute & 7; }
    void setAttribute(BlockAttribute newAttribute) { setAttribute(static_cast<unsigned int>(newAttribute)); }
    // The hits that a durable panel stands, a bomb's power, a fever panel's kind ...
    unsigned int getBlockValue() const { return blockValue; }
    void setBlockValue(unsigned int value) { blockValue = value & 0x7F; }
    unsigned int getFrozenCount() const { return frozenCount; }  // there is at most one layer of ice
    void setFrozenCount(unsigned int count) { frozenCount = count != 0; }
    unsigned int getVirus() const { return virus; }
    void setVirus(unsigned int flag) { virus = flag & 1; }
    unsigned int getCountDown() const { return countDown; }
    void setCountDown(unsigned int turns) { countDown = turns & 15; }
    unsigned int getStartedCountDown() const { return startedCountDown; }
    void setStartedCountDown(unsigned int flag) { startedCountDown = flag & 1; }
    // Of the body, in radians; kept in hundredths.
    float getAngle() const { return static_cast<float>(angle) * 0.01f; }
    void setAngle(float radians);
    // The position that a stored battle gives back.
    void roundAsStored();

private:
    std::uint32_t serialId : 9, unitIndex : 3, type : 8, attribute : 3, blockValue : 7, frozenCount : 1,
        virus : 1;
    std::uint32_t countDown : 4, startedCountDown : 1;
    std::int32_t angle : 17;

public:
    b2World* world = nullptr;  // neither is owned
    b2Body* body = nullptr;
    float x = 0, y = 0;  // points on the board
    float scale = 1;
    bool darkOut = false;     // a status hides its colour
    bool grayOut = false;     // a status seals its colour
    bool painted = false;     // just got another colour from a paint burst
    bool enemyPaint = false;  // a paint panel that an enemy made
    bool laserBreak = false;  // the laser is breaking it
    bool enhanced = false;
    float enhanceValue = 1;
    bool bomBreak = false;  // a durable panel that the chain reached
    bool colorGained = false;
    bool disBomb = false;  // bombs of its colour are sealed
    float virusValueRate = 0;
    int virusValueFix = 0;
    bool statusEnhanced = false;
};

}  // namespace Battle

template <>
struct Drelm::Framework::Battle::ParameterValue<std::vector<::Battle::BlockData>> : MemoryOnlyValue {
    static constexpr const char* type = "vector<BlockData>";
    static void append(std::string& json, const std::vector<::Battle::BlockData>& blocks);
    static void parseJson(std::vector<::Battle::BlockData>& blocks, const cJSON* array);
};
