#pragma once

#include "Classes/View/Guide/LessonWords.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Unit/SelectMaterialType.h"

#include <functional>
#include <limits>
#include <set>
#include <vector>

class UnitModel;

// A lesson on growth as the player meets it: he lets a lent unit grow, on the screens of every day. This says
// what is told on the way; one tap at a time is let through.
struct EnhanceScript {
    enum Side { Units, Stacks };
    static constexpr int kAll = std::numeric_limits<int>::max();

    // From an empty place to the end of the show.
    struct Round {
        std::vector<LessonWords> before;  // on the detail; then the player taps an empty place
        Side side = Stacks;               // of the materials' list
        LessonWords sideWords;            // with some he goes to that side himself
        LessonWords choice;               // then he takes what was lent,
        LessonWords amount;
        int count = 0;  // and so many of it; 0: as many as the list proposes
        // The switch for attack chooses in place of all this. Then come the words on the choice.
        bool isChosenBySwitch = false;
        void (*lend)() = nullptr;   // with this enhancement, for the next
        const char* lit = nullptr;  // the figure to look at while the plus values rise
    };

    TutorialModel::Function lesson;
    const char* viewId;
    const char *question, *skipped;  // for the experienced
    LessonWords start = {};
    void (*lend)() = nullptr;  // when the unit is chosen
    bool (*isOffered)(const UnitModel* material) = nullptr;
    std::set<SelectMaterialType> switches = {};  // none: all
    std::vector<Round> rounds = {};              // only the last one reaches the server
    std::function<void()> end = nullptr;         // the player is back in the menu of his units afterwards

    static const EnhanceScript* of(TutorialModel::Function lesson);  // null when it is none of the four
};
