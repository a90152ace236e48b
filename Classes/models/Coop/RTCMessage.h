#pragma once

#include "Classes/models/Coop/RTC.h"

#include <msgpack.hpp>

// Takes what msgpack writes. Texts of 32 to 255 bytes get the longer of their two headers: the only one that
// older programs read.
class RTCMessageBuffer {
public:
    void write(const char* data, std::size_t size) {
        const auto first = size ? static_cast<unsigned char>(data[0]) : 0;
        if (!isBodyNext && size > 1 && first == kShortText) {
            const char header[] = {static_cast<char>(kText), 0, data[1]};
            bytes.append(header, sizeof header);
        } else {
            bytes.append(data, size);
        }
        const bool isText = (first >= 0xa0 && first <= 0xbf) || (first >= kShortText && first <= 0xdb);
        const bool isBinary = first >= 0xc4 && first <= 0xc6;
        isBodyNext = !isBodyNext && size && (isText || isBinary);
    }
    std::string bytes;

private:
    static constexpr unsigned char kShortText = 0xd9, kText = 0xda;
    bool isBodyNext = false;  // what the last header announced comes as one piece
};

template <class T>
std::string packRTCMessage(RTCProtocol protocol, const T& value) {
    RTCMessageBuffer buffer;
    msgpack::pack(buffer, static_cast<int>(protocol));
    msgpack::pack(buffer, value);
    return std::move(buffer.bytes);
}

template <class T>
bool RTC::send(Behavior* connection, RTCProtocol protocol, const T& value, bool isReliable) {
    return sendPacked(nullptr, connection, protocol, packRTCMessage(protocol, value), isReliable);
}

template <class T>
bool RTC::sendTo(const std::string& peerId, Behavior* connection, RTCProtocol protocol, const T& value,
                 bool isReliable) {
    return sendPacked(&peerId, connection, protocol, packRTCMessage(protocol, value), isReliable);
}
