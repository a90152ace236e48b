#pragma once

#include "platform/engine/base/Geometry.h"

#include <functional>
#include <optional>
#include <random>
#include <set>
#include <string>
#include <utility>

// Plays without sense or patience, as a child would: taps, drags, holds, goes back, types, leaves the program
// and follows links, also in the middle of everything. The same seed does the same.
class RandomFinger {
public:
    RandomFinger(unsigned seed, std::function<double()> realClock)
        : random(seed), realClock(std::move(realClock)) {}

    void play();   // once before each frame
    void letGo();  // lifts every finger
    // Why nothing can be done any more: "the loading sign has stayed"; "" while all is well. Answers take
    // real time, of which the game's minutes may have little.
    std::string whyStuck();

    const std::set<std::string>& getScreens() const { return screens; }  // that it has seen

    std::function<void(const std::string& link)> openLink;  // may be empty, as the next
    std::function<void()> disturbAnswers;                   // of the server: they come late, or never

private:
    int upTo(int most) { return static_cast<int>(random() % static_cast<unsigned>(most + 1)); }
    engine::Vec2 somewhere();
    void begin();
    void goOn();

    struct Moment {
        double game, real;
    };
    bool isOver(const Moment& since, double gameSeconds) const;
    Moment now() const;

    std::mt19937 random;
    std::function<double()> realClock;
    int frames = 0;  // until the finger lifts, or the next act
    bool isDown = false, isBackDown = false, isAway = false;
    engine::Vec2 point, way;
    std::string lastScreen;
    std::set<std::string> screens;
    std::optional<Moment> blockedSince, sameSince;
};
