#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "Classes/debug/BattleSeats.h"
#include "Classes/debug/BoardFinger.h"
#include "Classes/debug/CommonFinger.h"
#include "Classes/debug/Finger.h"
#include "platform/engine/base/Geometry.h"

#include <fstream>
#include <memory>
#include <optional>
#include <string>

namespace engine {
class Scene;
}
namespace Battle {
class BattleManager;
}

// A battle from a file, for people and tests that want to see it through: it can play by itself, and writes
// down what happened.
class BattleRun {
public:
    struct Wishes {
        std::string battle;                     // a file, or a stage such as "1-3"
        std::string seed;                       // in place of the battle's own
        std::optional<engine::Vec2> tapAtRest;  // a point of the board: taps the panel nearest to it
        std::string statesFile, resultFile;     // where to write
        unsigned long maxFrames = 0;            // of the battle; 0: no limit
        bool endsProgram = true;                // with the battle
        BattleSeat seat{};                      // among several programs
        bool checksSkills = false;              // instead of playing: names what is wrong with their texts
        std::string team{};                     // for a stage
        bool isAuto = false;                    // the game's auto-play plays
    };
    enum ExitCode { Ended = 0, Unusable = 2, OutOfFrames = 3, SkillsAreWrong = 4 };

    explicit BattleRun(Wishes wishes);
    ~BattleRun();

    bool load();             // says on standard error why it can't be played
    engine::Scene* enter();  // once; null when the scene can't be made
    void beforeFrame();
    void finish();  // writes what isn't written yet; harmless when called again
    int getExitCode() const { return exitCode; }

private:
    bool take(std::unique_ptr<Battle::Model> battle, const std::string& problem);
    void listenTo(Battle::BattleManager& battle);
    void checkSkills();
    bool giveUp();
    void writeState();
    void writeResult(const Battle::Model& battle);
    void tellOutcome(const Battle::Model& battle) const;
    std::string whatIsAwaited() const;
    void end(ExitCode code);

    const Wishes wishes;
    std::unique_ptr<Battle::Model> model;
    std::ofstream states;
    unsigned long frame = 0, framesOfLoading = 0;  // counted from the state after the first
    BoardFinger finger;
    CommonFinger commonFinger;
    Finger answering;
    long long partyHp = 0, mostPartyHp = 0;
    bool hasBegun = false, isOver = false;
    int exitCode = OutOfFrames;
};
