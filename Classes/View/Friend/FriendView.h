#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

// Stand-in: shows only its name. The menu of the friends.
class FriendView : public StandInView {
public:
    static FriendView* create() { return engine::make<FriendView>(); }
    std::string getViewId() const override { return "FriendView"; }
};
