#pragma once

#include "platform/engine/Names.h"

#include <functional>
#include <string>
#include <vector>

// An application in a box: a data folder of its own, no display, frames stepped by hand.
//
//     AppBox app;
//     Scene* scene = app.scene();
//     Node* button = ...;
//     scene->addChild(button);
//     app.tap(button);
//     app.step(30);
//
// Answers of a StandInServer to the game's requests arrive 0.3 s of frame time after them, however fast the
// test runs. What the game's tasks work out is there in the frame after their start, however busy the
// machine.
class AppBox {
public:
    explicit AppBox(Size designSize = Size(640, 1136));
    ~AppBox();
    AppBox(const AppBox&) = delete;
    AppBox& operator=(const AppBox&) = delete;

    // A running, empty scene, made at the first call. That runs a frame, so nodes made before it and held by
    // nobody are gone.
    Scene* scene();
    void step(int frames = 1, float seconds = 1.0f / 60);
    void stepSeconds(float seconds) { step(static_cast<int>(seconds * 60 + 0.5f)); }
    // Steps until the condition holds; false after so many frames.
    bool stepUntil(const std::function<bool()>& condition, int mostFrames = 600);
    // The same for what other threads and servers take their time for: steps a frame every millisecond. On a
    // busy machine the limit is several times as long.
    bool waitUntil(const std::function<bool()>& condition, double mostSeconds = 10);

    // Through the input queue: began in one frame, ended in a later one.
    void tap(Vec2 point);
    void tap(Node* node);  // its middle
    // The first visible node of that name, from the top of the screen, as soon as a tap can reach it. Fails
    // after ten seconds of frames, and no sooner by the clock: threads may still fetch what is tapped.
    void tap(const std::string& name);
    void tapText(const std::string& text);  // the label that shows it
    void drag(Vec2 from, Vec2 to, int frames = 5);
    void pressBack();
    // The screen as a picture NAME.png, if TESSARUNE_SHOTS names a folder for such; every test's last frame
    // lands there too:
    //
    //     TESSARUNE_SHOTS=/tmp/shots build/test_game --gtest_filter=ShopViewTest.*
    void shoot(const std::string& name);
    static Node* find(Node* root, const std::string& name);

    const std::string& dataFolder() const { return folder; }  // ends with "/"
    static std::string assetsFolder();
    // Writes a file into the data folder, with its parent folders, and returns its absolute path.
    std::string write(const std::string& name, const std::string& bytes);
    // True when a recent log line contains the text.
    static bool logged(const std::string& text);

    // Frames wait for the game's tasks; not in a test whose tasks wait for it.
    bool waitsForTasks = true;

private:
    void tapAt(const std::function<Node*()>& aim, const std::string& what);

    std::string folder;
};
