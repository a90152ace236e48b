/*
 * Lets msgpack write and read the two records of broken blocks, and holds the bodies of the
 * scene's sending templates, which callers must see to instantiate them. Both records travel as
 * tuples whose elements are known by position alone. So pack and convert must list the same
 * elements in the same order, and a new one can only go at the end. Enums go out as integers and
 * are cast back on reading.
 */
#pragma once

#include "Classes/Battle/Common/Damage/FeverBurstInfo.h"
#include "Classes/Battle/Puzzle/Burst/BurstBlockInfo.h"
#include "Classes/Battle/View/Coop/MultiBattleSceneBase.h"
#include "Classes/models/Coop/RTCMessage.h"

#include <tuple>

// How what players have broken is sent: as arrays. Elements that an older program leaves out keep their
// values.
namespace msgpack {
MSGPACK_API_VERSION_NAMESPACE(MSGPACK_DEFAULT_API_NS) {
    namespace adaptor {

    template <>
    struct pack<BurstBlockInfo> {
        template <class Stream>
        packer<Stream>& operator()(packer<Stream>& out, const BurstBlockInfo& burst) const {
            return out.pack(std::make_tuple(
                burst.burstStatus, static_cast<int>(burst.blockType), static_cast<int>(burst.crackerType),
                static_cast<int>(burst.attribute), burst.unitIndex, burst.value, burst.isVisible,
                burst.countDown, burst.enhanceValue, burst.virusValueRate, burst.virusValueFix));
        }
    };

    template <>
    struct convert<BurstBlockInfo> {
        const msgpack::object& operator()(const msgpack::object& value, BurstBlockInfo& burst) const {
            // These values stand in for elements that a shorter array lacks: one with six elements
            // leaves isVisible true, countDown 0 and enhanceValue 1.
            std::tuple<std::uint16_t, int, int, int, std::int8_t, float, bool, int, float, float, int> read{
                0, 0, 0, 0, 0, 0, true, 0, 1, 0, 0};
            // Read into a tuple of its own first: if an element has the wrong type this throws,
            // and burst keeps what it held.
            value.convert(read);
            int type = 0, cracker = 0, attribute = 0;
            std::tie(burst.burstStatus, type, cracker, attribute, burst.unitIndex, burst.value,
                     burst.isVisible, burst.countDown, burst.enhanceValue, burst.virusValueRate,
                     burst.virusValueFix) = read;
            // Numbers below 0 or above Random become None: -1 gives None, 0 is cast as it stands.
            const bool isColor = attribute >= 0 && attribute <= static_cast<int>(BlockAttribute::Random);
            burst.blockType = static_cast<BlockType>(type);
            burst.crackerType = static_cast<BlockType>(cracker);
            burst.attribute = isColor ? static_cast<BlockAttribute>(attribute) : BlockAttribute::None;
            return value;
        }
    };

    template <>
    struct pack<FeverBurstInfo> {
        template <class Stream>
        packer<Stream>& operator()(packer<Stream>& out, const FeverBurstInfo& record) const {
            // The same counts with integers in place of the enum keys: color 3 broken 12 times by
            // unit 1 becomes {1: {3: 12}}. A unit whose colors are empty gets no entry.
            std::map<std::int8_t, std::map<int, int>> broken;
            for (const auto& [unit, colors] : record.breakCounts) {
                for (const auto& [color, count] : colors) broken[unit][static_cast<int>(color)] = count;
            }
            return out.pack(std::make_tuple(record.attackCount, broken, record.skillPanelCounts,
                                            record.miniSkillPanelCounts));
        }
    };

    template <>
    struct convert<FeverBurstInfo> {
        const msgpack::object& operator()(const msgpack::object& value, FeverBurstInfo& record) const {
            using Counts = std::map<std::int8_t, int>;
            // Missing elements leave a count of 0 or an empty map.
            std::tuple<int, std::map<std::int8_t, std::map<int, int>>, Counts, Counts> read{};
            value.convert(read);
            // Replaces the whole record, so no earlier counts remain. The break counts start empty
            // and are filled below, since their keys must be cast back to the enum.
            record = {std::get<0>(read), {}, std::get<2>(read), std::get<3>(read)};
            for (const auto& [unit, colors] : std::get<1>(read)) {
                for (const auto& [color, count] : colors)
                    record.breakCounts[unit][static_cast<BlockAttribute>(color)] = count;
            }
            return value;
        }
    };

    }  // namespace adaptor
}
}  // namespace msgpack

namespace Battle {

template <class T>
bool MultiBattleSceneBase::say(RTCProtocol protocol, const T& value, bool isReliable) {
    // Fetched for each message and possibly null; the result is then false and nothing is sent.
    RTC::Behavior* connection = getConnection();
    return connection && RTC::send(connection, protocol, value, isReliable);
}

template <class T>
bool MultiBattleSceneBase::sayTo(const std::string& peerId, RTCProtocol protocol, const T& value,
                                 bool isReliable) {
    RTC::Behavior* connection = getConnection();
    return connection && RTC::sendTo(peerId, connection, protocol, value, isReliable);
}

}  // namespace Battle
