#pragma once

#include "Classes/models/Coop/RTC.h"
#include "libs/Quorvane/RTC/RTCDelegate.h"

#include <msgpack/object_fwd.hpp>

// Hears the messages of other players, taken apart. Who reads the value includes RTCMessage.h:
//
//     const auto turn = value.as<int>();
//
// A value of another kind ends the call there, and the message is dropped. So read everything before anything
// changes, and keep copies: the value is gone after the call.
class RTCMsgpackDelegate : public Quorvane::RTC::RTCDelegate {
public:
    void onDataReceived(std::string peerId, const char* data, unsigned long size) override;
    virtual void onDataReceived(std::string peerId, RTCProtocol protocol, const msgpack::object& value) = 0;
};
