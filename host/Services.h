#pragma once

#include "platform/kits/realtime/Relay.h"

#include <ctime>
#include <memory>
#include <string>

class WorldServer;

// Where a run's requests go, and where its player meets others: services of its own, those of another program
// on this computer, or a real server's.
class Services {
public:
    Services();
    ~Services();

    // Its own. The world lies in the data folder, so that other programs can find it there. Its time goes on
    // from `clock`; 0: from now.
    void bring(const std::string& dataFolder, std::time_t clock,
               const engine::realtime::Relay::Faults& faults);
    // Those of the program that leads the world in that folder. False: there is none.
    bool join(const std::string& dataFolder);
    // A game server's. Without rooms there, the player meets nobody from outside this program.
    void use(const std::string& address);

    WorldServer* getWorld() const { return world.get(); }  // null for somebody else's
    std::string getAddress() const;

private:
    std::unique_ptr<WorldServer> world;
    std::unique_ptr<engine::realtime::Relay> relay;
};
