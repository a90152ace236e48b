#include "Classes/Keeper/Guide/TutorialKeeper.h"

void TutorialKeeper::complete(TutorialModel::Function function) {
    auto done = [this](const Fields&) {
        if (delegate) delegate->successComplete();
    };
    auto failed = [this](int code) {
        if (delegate) delegate->failComplete(code);
    };
    ask("tutorial/set_force_tutorial_status", {{"type", TutorialModel::fromFunction(function)}}, done,
        failed);
}
