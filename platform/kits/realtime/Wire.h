/*
 * Turns the plain structs of the protocol into frames and back. For each struct, members() names
 * the fields that travel, and for each enum lastOf() names its highest value; the msgpack adaptors
 * below build on these two alone. writeFrame() makes a whole frame from a kind and a content, and
 * FrameReader gathers a stream and hands on each finished frame. Whatever doesn't fit throws while
 * it is converted, and FrameReader::read turns that into the end of the stream.
 */
#pragma once

#include "platform/kits/realtime/Link.h"

#include <algorithm>
#include <msgpack.hpp>
#include <optional>
#include <string_view>
#include <tuple>

// How clients and a relay write to each other: a length of 4 bytes, highest first, then a msgpack array of
// the frame's kind and its content.
namespace engine::realtime {

// The position is the number on the wire, so a new kind belongs at the end, and lastOf() has to
// follow. The relay accepts the first three and sends the others.
enum class Frame : int { visitor, request, ping, refusals, message, pong };

constexpr std::size_t kLengthBytes = 4;
// 65536, for the content without its length.
constexpr std::size_t kMostRequestBytes = 64 << 10;
constexpr std::size_t kMostWaiting = 4 << 20;  // of bytes that nobody reads

// Ties references, so one list serves both writing and reading. The order is the order on the wire
// and must be the same at both ends; a field that isn't listed doesn't travel.
inline auto members(Visitor& v) {
    return std::tie(v.applicationId, v.version, v.userName, v.timeoutMilliseconds, v.password);
}
inline auto members(RoomOptions& r) {
    return std::tie(r.isVisible, r.isOpen, r.maxPlayers, r.properties, r.lobbyVisibleKeys, r.lobbyName);
}
inline auto members(Request& r) {
    return std::tie(r.kind, r.name, r.flag, r.room, r.eventCode, r.content, r.targets);
}
inline auto members(Player& p) {
    return std::tie(p.number, p.name, p.isMaster);
}
inline auto members(RoomInfo& r) {
    return std::tie(r.name, r.playerCount, r.maxPlayers, r.properties);
}
inline auto members(LobbyStats& l) {
    return std::tie(l.name, l.peerCount, l.roomCount);
}
inline auto members(Message& m) {
    return std::tie(m.kind, m.code, m.text, m.number, m.room, m.players, m.eventCode, m.content, m.regions,
                    m.rooms, m.lobbies);
}
// The argument only picks the overload. Has to name the last enumerator, or the reader refuses
// those after it.
constexpr int lastOf(Frame) {
    return static_cast<int>(Frame::pong);
}
constexpr int lastOf(Request::Kind) {
    return static_cast<int>(Request::Kind::setOpen);
}
constexpr int lastOf(Message::Kind) {
    return static_cast<int>(Message::Kind::serverError);
}

}  // namespace engine::realtime

namespace msgpack {
MSGPACK_API_VERSION_NAMESPACE(MSGPACK_DEFAULT_API_NS) {
    namespace adaptor {

    // Chosen for every type that has a members() overload, so a new struct needs only that.
    template <class T>
    struct pack<T, std::void_t<decltype(engine::realtime::members(std::declval<T&>()))>> {
        template <class Stream>
        packer<Stream>& operator()(packer<Stream>& out, const T& value) const {
            // members() wants a changeable object because convert uses it too; packing only reads.
            return out.pack(engine::realtime::members(const_cast<T&>(value)));
        }
    };
    template <class T>
    struct convert<T, std::void_t<decltype(engine::realtime::members(std::declval<T&>()))>> {
        const msgpack::object& operator()(const msgpack::object& in, T& value) const {
            // A tuple of references: converting into it fills `value` itself.
            auto all = engine::realtime::members(value);
            in.convert(all);
            return in;
        }
    };

    template <class T>
    struct pack<T, std::enable_if_t<(engine::realtime::lastOf(T()) >= 0)>> {
        template <class Stream>
        packer<Stream>& operator()(packer<Stream>& out, const T& value) const {
            return out.pack(static_cast<int>(value));
        }
    };
    template <class T>
    struct convert<T, std::enable_if_t<(engine::realtime::lastOf(T()) >= 0)>> {
        const msgpack::object& operator()(const msgpack::object& in, T& value) const {
            const int number = in.as<int>();
            // Without this a foreign number would become an enumerator that doesn't exist. For
            // Frame 0 to 5 pass, and 6 throws.
            if (number < 0 || number > engine::realtime::lastOf(T())) throw msgpack::type_error();
            value = static_cast<T>(number);
            return in;
        }
    };

    // A number for the kind of each value: 0 bytes, 1 and 2 integers, 3 a real number, 4 a text.
    template <>
    struct pack<engine::realtime::Hashtable> {
        template <class Stream>
        packer<Stream>& operator()(packer<Stream>& out, const engine::realtime::Hashtable& table) const {
            out.pack_map(static_cast<std::uint32_t>(table.size()));
            for (const auto& [key, value] : table) {
                // The kind goes along because msgpack writes integers in their shortest form and
                // wouldn't keep 16 and 32 bits apart. A 32-bit 7 becomes [2, 7]. The index follows
                // the order of the variant's types, which convert below repeats.
                out.pack(key).pack_array(2).pack(value.index());
                std::visit([&out](const auto& plain) { out.pack(plain); }, value);
            }
            return out;
        }
    };
    template <>
    struct convert<engine::realtime::Hashtable> {
        const msgpack::object& operator()(const msgpack::object& in,
                                          engine::realtime::Hashtable& table) const {
            // Entries that the table had before don't survive.
            table = {};
            for (const auto& [key, cell] : in.as<std::map<std::string, std::tuple<int, msgpack::object>>>()) {
                const auto& [kind, value] = cell;
                // A value must also fit its kind: 40000 marked as 1 is too big for 16 bits and
                // throws.
                if (kind == 0)
                    table.put(key, value.as<engine::realtime::Bytes>());
                else if (kind == 1)
                    table.put(key, value.as<std::int16_t>());
                else if (kind == 2)
                    table.put(key, value.as<std::int32_t>());
                else if (kind == 3)
                    table.put(key, value.as<double>());
                else if (kind == 4)
                    table.put(key, value.as<std::string>());
                else
                    throw msgpack::type_error();
            }
            return in;
        }
    };

    }  // namespace adaptor
}
}  // namespace msgpack

namespace engine::realtime {

// The content is packed first, since its size has to stand in front.
template <class T>
std::string writeFrame(Frame kind, const T& content) {
    msgpack::sbuffer buffer;
    msgpack::packer<msgpack::sbuffer> out(buffer);
    out.pack_array(2).pack(kind);
    out.pack(content);
    const auto size = static_cast<std::uint32_t>(buffer.size());
    std::string frame;
    frame.reserve(kLengthBytes + size);
    // A size of 300 gives the bytes 0, 0, 1, 44.
    for (int shift = 24; shift >= 0; shift -= 8) frame.push_back(static_cast<char>(size >> shift));
    return frame.append(buffer.data(), size);
}

// What has come of a stream, cut into frames.
class FrameReader {
public:
    explicit FrameReader(std::size_t mostBytes) : most(mostBytes) {}

    // False when that was no frame: the stream is over then.
    template <class Use>
    bool read(std::string_view arrived, const Use& use) {
        // Pieces needn't match frames: one may bring half a frame or several. If 10 bytes begin
        // with a frame of 3 bytes of content, that one is used up with its length, 7 in all, and
        // the last 3 wait for more.
        bytes.append(arrived);
        std::size_t next = 0;
        try {
            while (bytes.size() - next >= kLengthBytes) {
                std::size_t size = 0;
                for (std::size_t i = 0; i < kLengthBytes; ++i)
                    size = size << 8 | static_cast<unsigned char>(bytes[next + i]);
                // Judged by the length alone, before the content is there, so that a huge frame
                // isn't gathered first.
                if (size > most) return false;
                if (bytes.size() - next - kLengthBytes < size) break;
                // Each element takes at least one byte, so no array or map can honestly have more
                // elements than the frame has bytes. A false count is refused before memory is set
                // aside for it.
                const msgpack::unpack_limit limits(size, size, size, size, size, kDeepest);
                const auto frame =
                    msgpack::unpack(bytes.data() + next + kLengthBytes, size, nullptr, nullptr, limits);
                const auto [kind, content] = frame->as<std::tuple<Frame, msgpack::object>>();
                // `content` points into `frame`, so `use` has to copy what it keeps. What it
                // throws ends the stream as well.
                if (!use(kind, content)) return false;
                next += kLengthBytes + size;
            }
        } catch (const std::exception&) {
            return false;
        }
        // Once for all finished frames, not for each, as the rest moves to the front every time.
        bytes.erase(0, next);
        return true;
    }

private:
    // Levels of arrays and maps within each other; anything deeper throws.
    static constexpr std::size_t kDeepest = 12;
    const std::size_t most;
    // After a successful read just the beginning of an unfinished frame, less than `most` plus its
    // length.
    std::string bytes;
};

}  // namespace engine::realtime
