#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/runtime/Application.h"

// The game as the host runs it: sets the process up, brings the first scene, and tells everybody when the
// player leaves and comes back.
class GameApplication : public engine::Application {
public:
    bool onLaunch() override;
    // Listeners of the three events get no data. The director pauses before the first is sent.
    void onEnterBackground() override;
    void onEnterForeground() override;
    void onBecomeActive() override;

    // The title, with which the game begins again after maintenance or in another language.
    static Scene* createTitleScene();

    // At least 640 x 1136 points in the frame's shape.
    static Size designSizeFor(Size frame);

private:
    static void setUpDisplay();
    static void makeCachesDirectory();
};
