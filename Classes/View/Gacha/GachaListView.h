#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

#include <functional>

// Stand-in: shows only its name. The gachas that are open, and a newcomer's first draw.
class GachaListView : public StandInView {
public:
    static GachaListView* create(std::function<void()> completion) { return engine::make<GachaListView>(); }
    std::string getViewId() const override { return "GachaListView"; }

protected:
    bool endsTutorial() const override { return true; }
    std::string messageKey() const override { return "MESSAGE_EGG"; }
};
