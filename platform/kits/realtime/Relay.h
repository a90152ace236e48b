#pragma once

#include <memory>
#include <string>
#include <vector>

namespace engine::realtime {

// A service for several programs of this computer, on a thread of its own. It leads a Service and carries its
// messages over TCP; Link tells the clients' side.
class Relay {
public:
    // For tests of bad connections.
    struct Faults {
        int delay = 0;        // milliseconds until a message leaves
        int refuseEvery = 0;  // one of so many events; 0: none
        int cutAfter = 0;     // so many seconds after he has come, a client hears and says nothing more
    };

    // On the first port that is free. Who doesn't say the password is hung up on.
    explicit Relay(const std::vector<int>& ports, Faults faults, std::string password = "");
    explicit Relay(const std::vector<int>& ports = {0}) : Relay(ports, Faults()) {}
    ~Relay();
    Relay(const Relay&) = delete;
    Relay& operator=(const Relay&) = delete;

    int getPort() const;  // 0: none was free

private:
    struct State;
    std::unique_ptr<State> state;
};

}  // namespace engine::realtime
