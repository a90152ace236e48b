#pragma once

#include "Classes/Battle/View/Scene/SoloBattleScene.h"

namespace engine {
class Label;
}

// A battle from assets/battles/, with a line of text over it: for scenes made to be looked at. Whoever gives
// up gets the same once more.
class ShowcaseBattle : public Battle::SoloBattleScene {
public:
    bool init() override { return open("three_floors"); }

    // `Screen` is one of these.
    template <class Screen>
    static engine::Scene* show() {
        whenLeft(show<Screen>);
        return sceneOf(engine::make<Screen>());
    }

protected:
    bool open(const std::string& name);
    void say(const std::string& text);

private:
    static void whenLeft(engine::Scene* (*again)());
    engine::Label* line = nullptr;
};
