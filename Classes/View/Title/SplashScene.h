#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/node/Layer.h"

// What the game shows first: a second of moving pictures, then the title, however slow the device is.
class SplashScene : public engine::ColorLayer {
public:
    static Scene* createScene();
    static SplashScene* create();
    bool init() override;

private:
    void moveOn();
};
