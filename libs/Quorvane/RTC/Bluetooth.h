#pragma once

#include "libs/Quorvane/RTC/IRTCBehavior.h"

namespace Quorvane::Internal {

// The short-range connection. This platform has none: a game over it doesn't start, and there is nobody who
// could miss a message.
class BluetoothCommon : public RTC::IRTCBehavior {
public:
    bool start(std::string, std::string, std::uint8_t, bool, int) override { return false; }
    bool stop() override { return false; }
    bool send(const char*, unsigned, std::uint8_t) override { return true; }
    void init(RTC::RTCDelegate*) override {}
    bool isDestroy() override { return true; }
};

class BluetoothServer : public BluetoothCommon {
public:
    static BluetoothServer* getInstance();
};

class BluetoothClient : public BluetoothCommon {
public:
    static BluetoothClient* getInstance();
};

}  // namespace Quorvane::Internal
