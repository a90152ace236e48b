#pragma once

#include "server/GameServer.h"
#include "server/World.h"

#include <ctime>
#include <functional>
#include <memory>
#include <set>
#include <string>

// A game server with a world behind it: whoever signs in finds what the last visit left.
//
//     WorldServer server(keys, {buildFolder, dataFolder + "server/"});
//     NetworkManager::setServerAddress(server.address());
//
// The folder server/answers says what it answers. An unknown path gets an empty value and a log line.
class WorldServer : public GameServer {
public:
    struct Folders {
        std::string build;  // with the made assets and masterdata
        std::string state;  // here lies world.json; both end with "/"
    };

    // Throws std::runtime_error when the build lacks its tables.
    WorldServer(Keys keys, Folders folders);
    ~WorldServer();

    // Without HTTP. `parameters` is a JSON object.
    Reply ask(const std::string& path, const Json& parameters);

    // The state as it is, or changed by hand.
    world::World getWorld() const;
    void change(const std::function<void(world::World&)>& function);

    // One clock serves rules and dates; null: the computer's.
    void setClock(std::function<std::time_t()> clock);
    // How fast files come, for who wants to see the download screen; 0: all at once.
    void setDownloadSpeed(double bytesPerSecond);
    // From now on devices are told to fetch pictures and music. Otherwise they find the packaged ones.
    void listFiles();
    // Asked for, but nobody has written an answer yet.
    std::set<std::string> unknownPaths() const;

private:
    struct State;
    WorldServer(Keys keys, std::shared_ptr<State> state);

    std::shared_ptr<State> state;  // the handlers' too: they run until the base has ended
};
