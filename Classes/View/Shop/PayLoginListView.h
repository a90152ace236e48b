#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

// Stand-in: shows only its name. The packs that give something each day.
class PayLoginListView : public StandInView {
public:
    static PayLoginListView* create() { return engine::make<PayLoginListView>(); }
    std::string getViewId() const override { return "PayLoginListView"; }
};
