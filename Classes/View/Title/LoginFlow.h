#pragma once

#include "platform/engine/base/Ref.h"

// What a title's picture does between two of a login's steps.
enum class TitleTimelines : int {
    Scene1to2,  // from the title to the progress display
    Scene2to3,  // from there to the greeting
    Scene4,
};

enum class TitleViewStates : int {
    Initial,
    Transiting,
    TitleReady,  // waits for a tap
    Loading,
    Finished = 5,
};

// The way from the title to a player who is logged in: one for newcomers, one for those who return. The title
// screen holds the one that runs and tells it what happens. Counted, because requests and dialogs may outlive
// it.
class ILoginFlow : public engine::Ref {
public:
    virtual void start() = 0;
    virtual void tapped() = 0;
    // To a request, a measurement or a download step; 0: it succeeded.
    virtual void responded(int code) = 0;
    virtual void viewStateUpdated(TitleViewStates state) = 0;
    virtual void completeDownload() = 0;
};
