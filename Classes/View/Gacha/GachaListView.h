#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

#include <functional>

// Stand-in: shows only its name. The gachas that are open.
class GachaListView : public StandInView {
public:
    static GachaListView* create(std::function<void()> completion) { return engine::make<GachaListView>(); }
    std::string getViewId() const override { return "GachaListView"; }
};
