#pragma once

#include "platform/engine/base/Ref.h"

#include <cstdint>

class PlayerModel;

// Lets a figure of the player grow by a point every so many seconds, up to its maximum, and counts the time
// the game was away. The server's answers may set the same figures at any time: it goes on from there.
class RecoveryTimer : public engine::Ref {
public:
    // Looks five times a second whether there is something to recover. Later calls change nothing.
    void start();
    void startTimer();
    void stopTimer();

    void monitor(float seconds);
    void tick(float seconds);

protected:
    // The figure and its setter, its maximum, the seconds for a point, and those counted so far.
    struct Fields {
        int (PlayerModel::*count)() const;
        void (PlayerModel::*setCount)(int);
        int (PlayerModel::*maximum)() const;
        int (PlayerModel::*interval)() const;
        int (PlayerModel::*elapsed)() const;
        void (PlayerModel::*setElapsed)(int);
        void (PlayerModel::*addElapsed)(int);
    };
    explicit RecoveryTimer(const Fields& fields) : fields(fields) {}

private:
    bool isRunning() const;

    const Fields fields;
    std::int64_t reference = 0;  // the wall clock when seconds were last counted
};

class EnergyTimer : public RecoveryTimer {
public:
    static EnergyTimer* getInstance();

private:
    EnergyTimer();
};

class RaidTicketTimer : public RecoveryTimer {
public:
    static RaidTicketTimer* getInstance();

private:
    RaidTicketTimer();
};
