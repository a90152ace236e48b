#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

// Stand-in: shows only its name. All the player's units.
class FolderView : public StandInView {
public:
    static FolderView* create() { return engine::make<FolderView>(); }
    std::string getViewId() const override { return "FolderView"; }
};
