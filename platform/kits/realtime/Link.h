#pragma once

#include "platform/kits/realtime/Messages.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace engine::realtime {

// Who comes to the service.
struct Visitor {
    std::string applicationId, version, userName;
    int timeoutMilliseconds = 0;
    std::string password = {};  // a relay's
};

// A client's way to the service: the one of this process, or a relay's. Who deletes it has left. Main thread.
class Link {
public:
    virtual ~Link() = default;

    // Null when the service can't be reached.
    static std::unique_ptr<Link> open(const Visitor& visitor);
    // From now on clients speak to the relay on this port of the loopback address; 0: to Service::shared().
    static void useRelay(int port, const std::string& password = "");

    virtual bool send(const Request& request) = 0;             // false while the service doesn't hear
    virtual bool receive(std::vector<Message>& messages) = 0;  // false while it says nothing
    virtual bool refusesEvent() = 0;                           // only in tests
    virtual int getPing() const = 0;                           // milliseconds
    virtual std::int64_t now() const = 0;                      // the connection's clock, in milliseconds
    virtual int getSession() const { return 0; }               // who this is to Service::shared()
};

}  // namespace engine::realtime
