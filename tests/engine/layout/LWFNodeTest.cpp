/*
 * Checks when a movie node raises its events, how it ends, loops and rewinds, and where it draws
 * its pictures. make() writes a movie of 30 frames at 30 a second, loads it and adds handlers that
 * append to notes; the tests then put it into the scene, step the app and compare. The first step
 * shows frame 0 and each further frame takes two steps. The drawing test renders to a small canvas
 * and compares it as rows of letters.
 */
#include "platform/engine/drawing/Image.h"
#include "platform/engine/drawing/RenderTexture.h"
#include "platform/engine/layout/LWFNode.h"
#include "platform/engine/node/Scene.h"
#include "tests/engine/drawing/Sketch.h"
#include "tests/support/AppBox.h"

using engine::LWFNode;
using testing::ElementsAre;
using testing::IsEmpty;

class LWFNodeTest : public testing::Test {
protected:
    LWFNodeTest() { app.scene(); }
    // fields must hold at least one entry, because the text before it ends in a comma. Each call
    // writes the same file again.
    LWFNode* make(const std::string& fields, LWFNode::TextureHandler textures = nullptr) {
        LWFNode* movie = LWFNode::create(
            app.write("movies/m.lwf", "{\"size\": [600, 400], \"fps\": 30, \"frames\": 30, " + fields + "}"),
            textures);
        // The movies here don't list "END" among their events; the node raises it itself when a
        // movie is over.
        for (const char* event : {"a", "b", "done", "END"}) {
            movie->addEventHandler(event, [this, event] { notes.push_back(event); });
        }
        return movie;
    }

    AppBox app;
    std::vector<std::string> notes;
};

TEST_F(LWFNodeTest, RaisesItsEventsInOrderAndEndsOnce) {
    RefPtr<LWFNode> movie = make(R"("events": [[29, "done"], [0, "a"], [15, "b"]])");
    EXPECT_EQ(movie->getFrameCount(), 30);
    // Frame 15 at 30 frames a second is 0.5 s; an event that the movie lacks gives -1.
    EXPECT_FLOAT_EQ(movie->getFirstEventTime("b"), 0.5f);
    EXPECT_EQ(movie->getFirstEventTime("c"), -1);
    app.step(30);
    EXPECT_THAT(notes, IsEmpty());  // it advances only in the running scene
    app.scene()->addChild(movie);
    app.step();
    EXPECT_THAT(notes, ElementsAre("a"));
    app.step(29);
    EXPECT_THAT(notes, ElementsAre("a"));
    // The 31st step: one for frame 0 and two for each of the 15 frames after it.
    app.step();
    EXPECT_THAT(notes, ElementsAre("a", "b"));
    app.step(1, 5);  // a long frame
    app.step(90);
    EXPECT_THAT(notes, ElementsAre("a", "b", "done", "END"));

    notes.clear();
    movie->rewindAll();
    movie->removeFromParent();
    app.scene()->addChild(movie);
    app.step(90);
    EXPECT_THAT(notes, ElementsAre("a", "b", "done", "END"));
}

TEST_F(LWFNodeTest, HandlersMayStopRewindOrRemoveIt) {
    LWFNode* movie = make(R"("events": [[1, "a"], [1, "b"]])");
    int rounds = 0;
    movie->addEventHandler("a", [&] {
        // "a" and "b" share frame 1. Rewinding or removing the movie at "a" must hold back "b", so
        // the notes show three times "a" and neither "b" nor "END".
        if (++rounds < 3)
            movie->rewindAll();
        else
            movie->removeFromParent();
    });
    app.scene()->addChild(movie);
    app.step(60);
    EXPECT_THAT(notes, ElementsAre("a", "a", "a"));
}

TEST_F(LWFNodeTest, LoopsOnlyWhenTheFileSaysSo) {
    app.scene()->addChild(make(R"("loop": true, "events": [[0, "a"]])"));
    // A lap takes 60 steps, so frame 0 comes up at steps 1, 61, 121 and 181, and "END" is never
    // raised.
    app.step(60 * 3 + 1);
    EXPECT_THAT(notes, ElementsAre("a", "a", "a", "a"));
}

TEST_F(LWFNodeTest, CreateTellsMoviesFromOtherFilesAndAsksForPictures) {
    std::vector<std::string> asked;
    make(R"("pictures": [["egg.png", 10, 20], ["sub/top.png", 1, 2]])",
         [&](const std::string& path, const std::string& folder, const std::string& file) {
             EXPECT_EQ(path, folder + file);
             // Cuts off the data folder, which is not the same everywhere, before comparing.
             asked.push_back(folder.substr(app.dataFolder().size()) + "|" + file);
             return path;
         });
    EXPECT_THAT(asked, ElementsAre("movies/|egg.png", "movies/sub/|top.png"));
    EXPECT_EQ(LWFNode::create("nowhere.lwf"), nullptr);
    for (const char* text : {"", "<html>", "{}", "[1]", R"({"size": [1], "fps": 30, "frames": 3})"}) {
        EXPECT_EQ(LWFNode::create(app.write("bad.lwf", text)), nullptr) << text;
    }
}

TEST_F(LWFNodeTest, PicturesHangFromTheUpperLeftCornerOrFillTheStage) {
    savePicture("RG\nBY\n", app.write("movies/p.png", ""));
    // The numbers give the picture's centre, measured from the stage's upper left corner: at (1,
    // 1) a picture of 2 by 2 touches that corner.
    std::string path = app.write("movies/m.lwf", R"({"size": [4, 4], "fps": 30, "frames": 9, "pictures": [
        ["p.png", 1, 1, {"x": [[0, 1], [4, 3]]}]]})");
    LWFNode* movie = LWFNode::create(path);
    auto draw = [&] {
        engine::RenderTexture* canvas = engine::RenderTexture::create(8, 8);
        canvas->begin();
        movie->visit();
        canvas->end();
        return sketch(*canvas->newImage());
    };
    movie->setPosition(Vec2(2, 6));
    EXPECT_EQ(draw(), "........\n........\n..RG....\n..BY....\n........\n........\n........\n........\n");
    movie->setPosition(Vec2());
    // The stage is 4 high and has to fill 8, so everything is drawn at twice its size.
    movie->fitForHeight(8, 8);
    EXPECT_EQ(draw(), "RRGG....\nRRGG....\nBBYY....\nBBYY....\n........\n........\n........\n........\n");
    app.scene()->addChild(movie);
    // One step for frame 0 and eight for four more. There x is 3, so the left edge is at 2, and
    // doubled it lies in column 4.
    app.step(9);  // frame 4
    EXPECT_EQ(draw().substr(0, 9), "....RRGG\n");
}
