#pragma once

#include "server/WorldServer.h"
#include "tests/support/AppBox.h"

#include <ctime>
#include <string>

// An application in a box with the world that the desktop program has, new and with a clock that stands until
// it is moved:
//
//     WorldBox app;
//     app.signIn();                   // a newcomer; or 99, Mira, who has everything
//     app.setTime("2024-03-06 08:00:00");
//     app.server.change([](world::World& world) { world.players[99].links = 0; });
//
// A sign-in takes a second under the sanitizers: tests of a suite that don't disturb one another share a box.
class WorldBox : public AppBox {
public:
    explicit WorldBox(Size designSize = Size(640, 1136));
    ~WorldBox();

    void signIn(int player = 0);
    // Until then a newcomer's home lets him tap nothing but the way to it.
    void finishFirstMission();
    // Whether the screen comes, and the way there ends.
    bool reaches(const std::string& screen);
    // Follows a link to another quest, chooses to play alone there, and comes back to where the link led.
    // That ends a loop.
    bool turnsToAnotherQuest();
    // For the game and the server, in Japan.
    void setTime(const std::string& date);

    WorldServer server;

private:
    void fetchMissions();
};
