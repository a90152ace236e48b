#include "libs/Quorvane/RTC/RealtimeManager.h"
#include "platform/engine/base/RefPtr.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <algorithm>
#include <cstdlib>

using engine::realtime::Bytes;

namespace Quorvane::RTC::Photon {
namespace {

constexpr int kWhole = 100, kChunk = 110, kDiscard = 120;  // events
constexpr std::size_t kMostBytesPerChunk = 1100;
constexpr std::int16_t kMostChunks = 30;
constexpr std::size_t kMostGroups = 2;  // of a sender: the one that comes, and one that was given up
constexpr char kData[] = "a", kSize[] = "b", kGroup[] = "c", kIndex[] = "d", kCount[] = "e";

constexpr char kSendKept[] = "kept messages";

template <class T>
T read(const engine::realtime::Hashtable& content, const char* key) {
    const T* value = content.get<T>(key);
    return value ? *value : T();
}

// As many bytes as there are, if more were announced.
std::string readData(const engine::realtime::Hashtable& content) {
    const Bytes* data = content.get<Bytes>(kData);
    const int announced = read<std::int16_t>(content, kSize);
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
    options.targetPlayers = {std::atoi(peerId.c_str())};
    return sendDataWithOptions(data, length, isReliable, options);
}

// The others wait for reliable messages, so none gets lost, nor overtakes another.
bool RealtimeManager::sendDataWithOptions(const char* data, std::size_t length, bool isReliable,
                                          const Options& options) {
    const bool mustWait = isReliable && !kept.empty();
    if (!mustWait && sendNow(data, length, isReliable, options)) return true;
    if (!isReliable || !isJoinRoom() || status == LeavingRoom) return false;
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
        if (!sendNow(next.message.data(), next.message.size(), true, next.options)) return;
        kept.pop_front();
    }
    kept.clear();
    scheduler()->unschedule(this, kSendKept);
}

bool RealtimeManager::sendNow(const char* data, std::size_t length, bool isReliable, const Options& options) {
    if (!client || !sendDiscardChunkRequests()) return false;
    if (length > kMostBytesPerChunk) return chunkedSendDataWithOptions(data, length, options);
    Hashtable content;
    content.put(kData, data, length);
    content.put(kSize, static_cast<std::int16_t>(length));
    return client->opRaiseEvent(isReliable, content, kWhole, options);
}

bool RealtimeManager::chunkedSendDataWithOptions(const char* data, std::size_t length,
                                                 const Options& options) {
    const auto count = static_cast<std::int16_t>((length + kMostBytesPerChunk - 1) / kMostBytesPerChunk);
    const int group = ++chunkGroupCounter;
    for (std::int16_t index = 1; index <= count; ++index) {
        const std::size_t start = static_cast<std::size_t>(index - 1) * kMostBytesPerChunk;
        const std::size_t size = std::min(length - start, kMostBytesPerChunk);
        Hashtable content;
        content.put(kGroup, group);
        content.put(kCount, count);
        content.put(kIndex, index);
        content.put(kSize, static_cast<std::int16_t>(size));
        content.put(kData, data + start, size);
        if (client->opRaiseEvent(true, content, kChunk, options)) continue;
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
        content.put(kGroup, next.group);
        content.put(kCount, next.sent);
        if (!client->opRaiseEvent(true, content, kDiscard, next.options)) return false;
        pendingDiscards.pop_front();
    }
    return true;
}

void RealtimeManager::forgetMessages() {
    kept.clear();
    scheduler()->unschedule(this, kSendKept);
    pendingDiscards.clear();
    chunkBuffers.clear();
}

// ---- In ----

void RealtimeManager::customEventAction(int playerNumber, int eventCode, const Hashtable& content) {
    if (!delegate) return;
    const std::string sender = std::to_string(playerNumber);
    if (eventCode == kWhole) {
        const std::string message = readData(content);
        delegate->onDataReceived(sender, message.empty() ? nullptr : message.data(), message.size());
    } else if (eventCode == kChunk) {
        receiveChunk(sender, content);
    } else if (eventCode == kDiscard) {
        discardChunks(sender, content);
    }
}

void RealtimeManager::receiveChunk(const std::string& sender, const Hashtable& content) {
    const auto index = read<std::int16_t>(content, kIndex), count = read<std::int16_t>(content, kCount);
    if (count > kMostChunks || index < 1 || index > count) return;
    const int number = read<std::int32_t>(content, kGroup);
    Groups& groups = chunkBuffers[sender];
    auto& chunks = groups[number].chunks;
    chunks[index] = readData(content);
    if (static_cast<std::int16_t>(chunks.size()) >= count) {
        std::string message;
        for (const auto& chunk : chunks) message += chunk.second;
        groups.erase(number);
        delegate->onDataReceived(sender, message.data(), message.size());
    } else if (groups.size() > kMostGroups) {
        const auto oldest = groups.begin();
        groups.erase(oldest->first == number ? std::next(oldest) : oldest);
    }
}

// Everything comes in order: the group's last piece is here.
void RealtimeManager::discardChunks(const std::string& sender, const Hashtable& content) {
    const auto found = chunkBuffers.find(sender);
    if (found != chunkBuffers.end()) found->second.erase(read<std::int32_t>(content, kGroup));
}

}  // namespace Quorvane::RTC::Photon
