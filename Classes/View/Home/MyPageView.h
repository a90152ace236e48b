#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class MyPageKeeper;

// Stand-in: shows only its name. The home screen.
class MyPageView : public StandInView {
public:
    // The strip of banners.
    class Banners : public engine::Layer {
    public:
        static Banners* create() { return engine::make<Banners>(); }
    };

    static MyPageView* create(MyPageKeeper* keeper) { return engine::make<MyPageView>(); }
    std::string getViewId() const override { return "MyPageView"; }
};
