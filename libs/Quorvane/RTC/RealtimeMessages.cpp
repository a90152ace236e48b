/*
 * Carries messages between the players of a room, cutting long ones into pieces and joining them
 * again. On the way out, every message passes sendNow, which first clears outstanding discards and
 * then raises one event or several. Reliable messages that are refused wait in kept, and a timer
 * sends them again in their order. On the way in, customEventAction sorts events by code; pieces
 * gather in chunkBuffers by sender and group until a message is whole and goes to the delegate.
 */
#include "libs/Quorvane/RTC/RealtimeManager.h"
#include "platform/engine/base/RefPtr.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <algorithm>
#include <cstdlib>

using engine::realtime::Bytes;

namespace Quorvane::RTC::Photon {
namespace {

// Enough for the largest message: 32,766 bytes make 29 pieces of 1100 and one of 866.
constexpr std::int16_t kMostChunks = 30;
constexpr std::size_t kMostGroups = 2;  // of a sender: the one that comes, and one that was given up
constexpr char kSendKept[] = "kept messages";

// A value that isn't found reads as zero or empty, which the callers' range checks then turn away.
template <class T>
T read(const engine::realtime::Hashtable& content, const char* key) {
    const T* value = content.get<T>(key);
    return value ? *value : T();
}

// As many bytes as there are, if more were announced.
std::string readData(const engine::realtime::Hashtable& content) {
    const Bytes* data = content.get<Bytes>(RealtimeManager::KEY_SEND_DATA);
    const int announced = read<std::int16_t>(content, RealtimeManager::KEY_SEND_DATA_SIZE);
    if (!data || announced < 1) return "";
    const std::size_t size = std::min(data->size(), static_cast<std::size_t>(announced));
    return std::string(data->begin(), data->begin() + static_cast<std::ptrdiff_t>(size));
}

engine::Scheduler* scheduler() {
    return engine::Director::getInstance()->getScheduler();
}

}  // namespace

// ---- Out ----

bool RealtimeManager::sendData(const char* data, std::size_t length, bool isReliable, std::uint8_t channel) {
    Options options;
    options.channel = channel;
    return sendDataWithOptions(data, length, isReliable, options);
}

bool RealtimeManager::sendDataTo(const std::string& peerId, const char* data, std::size_t length,
                                 bool isReliable, std::uint8_t channel) {
    Options options;
    options.channel = channel;
    // A text that doesn't begin with a number becomes 0.
    options.targetPlayers = {std::atoi(peerId.c_str())};
    return sendDataWithOptions(data, length, isReliable, options);
}

// The others wait for reliable messages, so none gets lost, nor overtakes another.
bool RealtimeManager::sendDataWithOptions(const char* data, std::size_t length, bool isReliable,
                                          const Options& options) {
    const bool mustWait = isReliable && !kept.empty();
    // An unreliable message tries its luck even while others wait; a reliable one joins the end of
    // the queue. True therefore means sent or queued.
    if (!mustWait && sendNow(data, length, isReliable, options)) return true;
    // Nothing is queued outside a room or while leaving one, since sendKept would only drop it.
    if (!isReliable || !isJoinRoom() || status == LeavingRoom) return false;
    // The timer runs only while something waits, so it is started with the first message and
    // stopped by sendKept or forgetMessages.
    if (kept.empty()) {
        scheduler()->schedule(
            this, kSendKept, [this](float) { sendKept(); }, 0, engine::Scheduler::forever, 0);
    }
    kept.push_back({std::string(data, length), options});
    return true;
}

void RealtimeManager::sendKept() {
    while (!kept.empty() && isJoinRoom()) {
        const Outgoing& next = kept.front();
        // The first refusal ends this round with the message still in front, so the next round
        // starts with it and the order holds. A long message starts over from its first piece,
        // under a new group number.
        if (!sendNow(next.message.data(), next.message.size(), true, next.options)) return;
        kept.pop_front();
    }
    // Reached with an empty queue or outside a room; in the latter case the remaining messages are
    // dropped.
    kept.clear();
    scheduler()->unschedule(this, kSendKept);
}

bool RealtimeManager::sendNow(const char* data, std::size_t length, bool isReliable, const Options& options) {
    if (!client || !sendDiscardChunkRequests()) return false;
    // 1100 bytes still go as one event, 1101 as two. Pieces are sent reliably whatever isReliable
    // says, because one lost piece would spoil the whole message.
    if (length > MAX_BYTES_PER_CHUNK) return chunkedSendDataWithOptions(data, length, options);
    return normalSendDataWithOptions(data, length, isReliable, options);
}

bool RealtimeManager::normalSendDataWithOptions(const char* data, std::size_t length, bool isReliable,
                                                const Options& options) {
    Hashtable content;
    content.put(KEY_SEND_DATA, data, length);
    content.put(KEY_SEND_DATA_SIZE, static_cast<std::int16_t>(length));
    return client->opRaiseEvent(isReliable, content, SEND_DATA_CODE, options);
}

bool RealtimeManager::chunkedSendDataWithOptions(const char* data, std::size_t length,
                                                 const Options& options) {
    // Rounds up: 2500 bytes give 3599 / 1100 = 3 pieces, of 1100, 1100 and 300 bytes.
    const auto count = static_cast<std::int16_t>((length + MAX_BYTES_PER_CHUNK - 1) / MAX_BYTES_PER_CHUNK);
    const int group = ++chunkGroupCounter;
    for (std::int16_t index = 1; index <= count; ++index) {
        const std::size_t start = static_cast<std::size_t>(index - 1) * MAX_BYTES_PER_CHUNK;
        const std::size_t size = std::min(length - start, MAX_BYTES_PER_CHUNK);
        Hashtable content;
        content.put(KEY_CHUNK_GROUP, group);
        content.put(KEY_CHUNK_COUNT, count);
        content.put(KEY_CHUNK_INDEX, index);
        content.put(KEY_SEND_DATA_SIZE, static_cast<std::int16_t>(size));
        content.put(KEY_SEND_DATA, data + start, size);
        if (client->opRaiseEvent(true, content, SEND_DATA_CHUNK_CODE, options)) continue;
        // If piece 3 is refused, 2 are noted as sent. The options are copied so that the discard
        // reaches the same receivers as the pieces did.
        pendingDiscards.push_back({group, static_cast<std::int16_t>(index - 1), options});
        return false;
    }
    return true;
}

// Who has got half of a message is told so before he gets the next.
bool RealtimeManager::sendDiscardChunkRequests() {
    while (!pendingDiscards.empty()) {
        const Discard& next = pendingDiscards.front();
        Hashtable content;
        content.put(KEY_CHUNK_GROUP, next.group);
        content.put(KEY_CHUNK_COUNT, next.sent);
        // A refused discard stays in front and holds back the message that sendNow was about to
        // send. The client must exist here; sendNow has checked it.
        if (!client->opRaiseEvent(true, content, DISCARD_DATA_CHUNKS_CODE, next.options)) return false;
        pendingDiscards.pop_front();
    }
    return true;
}

// Clears both directions. chunkGroupCounter runs on, so later messages don't reuse the numbers of
// dropped ones.
void RealtimeManager::forgetMessages() {
    kept.clear();
    scheduler()->unschedule(this, kSendKept);
    pendingDiscards.clear();
    chunkBuffers.clear();
}

// ---- In ----

void RealtimeManager::customEventAction(int playerNumber, int eventCode, const Hashtable& content) {
    // The handlers below use the delegate without asking again. Without one, pieces aren't
    // gathered either.
    if (!delegate) return;
    const std::string sender = std::to_string(playerNumber);
    if (eventCode == SEND_DATA_CODE) {
        sendDataEventAction(sender, content);
    } else if (eventCode == SEND_DATA_CHUNK_CODE) {
        sendDataChunkEventAction(sender, content);
    } else if (eventCode == DISCARD_DATA_CHUNKS_CODE) {
        discardDataChunksEventAction(sender, content);
    }
}

void RealtimeManager::sendDataEventAction(const std::string& sender, const Hashtable& content) {
    const std::string message = readData(content);
    // An empty message arrives as a null pointer with length 0. Otherwise the bytes live only
    // until the delegate returns.
    delegate->onDataReceived(sender, message.empty() ? nullptr : message.data(), message.size());
}

void RealtimeManager::sendDataChunkEventAction(const std::string& sender, const Hashtable& content) {
    const auto index = read<std::int16_t>(content, KEY_CHUNK_INDEX),
               count = read<std::int16_t>(content, KEY_CHUNK_COUNT);
    // A count of 0 or less is caught too, since index is at least 1 by then. The check stands
    // before the maps are touched, so a bad piece leaves no entry behind.
    if (count > kMostChunks || index < 1 || index > count) return;
    const int number = read<std::int32_t>(content, KEY_CHUNK_GROUP);
    Groups& groups = chunkBuffers[sender];
    auto& chunks = groups[number].chunks;
    // A piece that comes twice replaces itself and doesn't raise the number of pieces. The map
    // keeps them sorted, so they are joined by index, not by arrival.
    chunks[index] = readData(content);
    if (static_cast<std::int16_t>(chunks.size()) >= count) {
        std::string message;
        for (const auto& chunk : chunks) message += chunk.second;
        // The group goes before the delegate is called: the delegate may end the connection, and
        // forgetMessages would then clear the map that groups refers to.
        groups.erase(number);
        delegate->onDataReceived(sender, message.data(), message.size());
    } else if (groups.size() > kMostGroups) {
        const auto oldest = groups.begin();
        // With groups 4 and 5 unfinished, the first piece of 6 drops 4. If the lowest number is
        // the one that has just come, the next one goes instead.
        groups.erase(oldest->first == number ? std::next(oldest) : oldest);
    }
}

// Everything comes in order: the group's last piece is here.
void RealtimeManager::discardDataChunksEventAction(const std::string& sender, const Hashtable& content) {
    const auto found = chunkBuffers.find(sender);
    // The count sent along isn't needed here. An unknown sender or group changes nothing.
    if (found != chunkBuffers.end()) found->second.erase(read<std::int32_t>(content, KEY_CHUNK_GROUP));
}

}  // namespace Quorvane::RTC::Photon
