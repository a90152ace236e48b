#include "Classes/Battle/Puzzle/Coop/PuzzleSnapshot.h"

#include <algorithm>
#include <cmath>

using Battle::BlockData;

namespace {

constexpr int kAngleBits = 17;

// The low bits of the state, from the first on.
class Bits {
public:
    explicit Bits(std::uint64_t state = 0) : state(state) {}

    void put(std::uint64_t value, int count) {
        state |= (value & mask(count)) << place;
        place += count;
    }
    unsigned take(int count) {
        const std::uint64_t value = state >> place & mask(count);
        place += count;
        return static_cast<unsigned>(value);
    }
    std::uint64_t get() const { return state; }

private:
    static std::uint64_t mask(int count) { return (std::uint64_t(1) << count) - 1; }

    std::uint64_t state;
    int place = 0;
};

template <class T>
void read(const msgpack::object_array& values, std::uint32_t index, T& value) {
    if (index < values.size) value = values.ptr[index].as<T>();
}

const msgpack::object_array& arrayOf(const msgpack::object& value) {
    if (value.type != msgpack::type::ARRAY) throw msgpack::type_error();
    return value.via.array;
}

BlockData readBlock(const msgpack::object& value) {
    const auto& parts = arrayOf(value);
    std::uint64_t state = 0;
    BlockData block;
    read(parts, 0, state);
    read(parts, 1, block.x);
    read(parts, 2, block.y);
    PuzzleSnapshot::unpackState(state, block);
    return block;
}

}  // namespace

const BlockData* PuzzleSnapshot::find(int serialId) const {
    const auto found = std::find_if(blocks.begin(), blocks.end(), [serialId](const BlockData& block) {
        return block.getSerialId() == serialId;
    });
    return found == blocks.end() ? nullptr : &*found;
}

std::uint64_t PuzzleSnapshot::packState(const BlockData& block) {
    Bits bits;
    bits.put(static_cast<std::uint64_t>(block.getSerialId()), 9);
    bits.put(static_cast<std::uint64_t>(block.getUnitIndex()), 3);
    bits.put(static_cast<std::uint64_t>(block.getType()), 8);
    bits.put(static_cast<std::uint64_t>(block.getAttribute()), 3);
    bits.put(block.getBlockValue(), 7);
    bits.put(block.getFrozenCount(), 1);
    bits.put(block.getVirus(), 1);
    bits.put(block.getCountDown(), 4);
    bits.put(block.getStartedCountDown(), 1);
    bits.put(static_cast<std::uint64_t>(std::lround(block.getAngle() * 100)), kAngleBits);
    return bits.get();
}

void PuzzleSnapshot::unpackState(std::uint64_t state, BlockData& block) {
    Bits bits(state);
    block.setSerialId(static_cast<int>(bits.take(9)));
    block.setUnitIndex(static_cast<int>(bits.take(3)));
    block.setType(static_cast<BlockType>(bits.take(8)));
    block.setAttribute(bits.take(3));
    block.setBlockValue(bits.take(7));
    block.setFrozenCount(bits.take(1));
    block.setVirus(bits.take(1));
    block.setCountDown(bits.take(4));
    block.setStartedCountDown(bits.take(1));
    int angle = static_cast<int>(bits.take(kAngleBits));
    if (angle >= 1 << (kAngleBits - 1)) angle -= 1 << kAngleBits;
    // The record cuts off what is behind the hundredths.
    const float half = angle < 0 ? -0.5f : 0.5f;
    block.setAngle((static_cast<float>(angle) + half) / 100);
}

void PuzzleSnapshot::msgpack_unpack(const msgpack::object& value) {
    const auto& parts = arrayOf(value);
    std::int32_t number = kind;
    read(parts, 0, clock);
    read(parts, 1, number);
    kind = static_cast<std::uint8_t>(number);
    read(parts, 2, touchedBlock);
    if (parts.size > 3) {
        const auto& records = arrayOf(parts.ptr[3]);
        blocks.clear();
        for (std::uint32_t i = 0; i < records.size; ++i) blocks.push_back(readBlock(records.ptr[i]));
    }
    read(parts, 4, time);
    read(parts, 5, managerSerial);
    read(parts, 6, opId);
    if (parts.size > 7) dropsLeft = parts.ptr[7].as<std::map<int, int>>();
}
