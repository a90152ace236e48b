#include "Classes/models/Coop/RTCMsgpackDelegate.h"

#include "Classes/models/Coop/RTCMessage.h"
#include "libs/Quorvane/Internal/CrashlyticsWrapper.h"
#include "platform/engine/base/Log.h"

#include <cstdio>

namespace {

// A message is short, whatever its headers announce.
msgpack::unpack_limit limitsFor(unsigned long size) {
    constexpr std::size_t kDepth = 16;
    return {size, size, size, size, size, kDepth};
}

void noteReceived(RTCProtocol protocol, unsigned long size) {
    char text[32] = {};
    auto note = [&text](const char* key) { Quorvane::CrashlyticsWrapper::setCustomKey(key, text); };
    std::snprintf(text, sizeof text, "%d", static_cast<int>(protocol));
    note("最終送信プロトコル番号");
    std::snprintf(text, sizeof text, "%lu", size);
    note("最終送信データサイズ");
    std::snprintf(text, sizeof text, "Recv prtcl[%d] size[%lu]", static_cast<int>(protocol), size);
    note("RTC protocol");
}

}  // namespace

void RTCMsgpackDelegate::onDataReceived(std::string peerId, const char* data, unsigned long size) {
    try {
        const auto limits = limitsFor(size);
        std::size_t offset = 0;
        const msgpack::object_handle number = msgpack::unpack(data, size, offset, nullptr, nullptr, limits);
        const msgpack::object_handle value = msgpack::unpack(data, size, offset, nullptr, nullptr, limits);
        const auto protocol = static_cast<RTCProtocol>(number->as<int>());
        noteReceived(protocol, size);
        onDataReceived(std::move(peerId), protocol, value.get());
    } catch (const std::exception& error) {
        engine::log(engine::LogPriority::warning, "coop", "A message of %lu bytes is dropped: %s", size,
                    error.what());
    }
}
