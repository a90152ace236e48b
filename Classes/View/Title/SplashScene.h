#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/node/Layer.h"

// What the game shows first.
class SplashScene : public engine::ColorLayer {
public:
    static Scene* createScene();
    static SplashScene* create();
    bool init() override;
};
