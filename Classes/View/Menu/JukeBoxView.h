#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

// Stand-in: shows only its name. Plays the game's tunes.
class JukeBoxView : public StandInView {
public:
    static JukeBoxView* create() { return engine::make<JukeBoxView>(); }
    std::string getViewId() const override { return "JukeBoxView"; }
};
