#pragma once

#include "Classes/Battle/Puzzle/Block/BlockData.h"

#include <cstdint>
#include <deque>
#include <map>
#include <msgpack.hpp>
#include <optional>
#include <string>
#include <vector>

// How a board lies, and what has just happened on it. The active player records them, the others play them
// back.
struct PuzzleSnapshot {
    enum Kind : std::uint8_t {
        Board = 0,  // nothing special; without a number: a frame of a movement
        TouchStart = 1,
        TouchHold = 2,
        PreviewEnd = 3,
        Release = 4,
        BurstLicense = 5,
        Settled = 6,
        HandOver = 8,  // the turn has ended: who acts next may begin
        MagnetStart = 9,
        LaserPrepared = 10,
    };
    static constexpr int kStaticType = 22;  // in place of the type of a panel that doesn't move

    std::uint32_t clock = 0;  // the sender's; only its order counts
    std::uint8_t kind = Board;
    std::int32_t touchedBlock = -1;  // its number
    std::vector<Battle::BlockData> blocks;
    float time = 0;  // seconds since the board last lay still
    std::int32_t managerSerial = 0;
    std::uint64_t opId = 0;  // of an event; 0: none, and the next one makes up for a lost one
    // Of the statuses that change new panels, by their numbers; empty: the sender doesn't tell
    std::optional<std::map<int, int>> dropsLeft = {};
    std::string sender;  // isn't sent

    bool isEvent() const { return opId != 0 || kind != Board; }
    const Battle::BlockData* find(int serialId) const;

    // A panel's state in one number, the way it is sent.
    static std::uint64_t packState(const Battle::BlockData& block);
    static void unpackState(std::uint64_t state, Battle::BlockData& block);

    // Elements that are missing keep their values, those beyond are skipped.
    void msgpack_unpack(const msgpack::object& value);
    template <class Packer>
    void msgpack_pack(Packer& packer) const {
        packer.pack_array(dropsLeft ? 8 : 7);
        packer.pack(clock);
        packer.pack(static_cast<int>(kind));
        packer.pack(touchedBlock);
        packer.pack_array(static_cast<std::uint32_t>(blocks.size()));
        for (const Battle::BlockData& block : blocks) {
            packer.pack_array(3);
            packer.pack(packState(block));
            packer.pack(block.x);
            packer.pack(block.y);
        }
        packer.pack(time);
        packer.pack(managerSerial);
        packer.pack(opId);
        if (dropsLeft) packer.pack(*dropsLeft);
    }
};

using PuzzleSnapshots = std::deque<PuzzleSnapshot>;
