#pragma once

#include "platform/engine/action/InstantActions.h"
#include "platform/engine/base/WeakPtr.h"
#include "platform/engine/drawing/Sprite.h"

#include <string>

// A flip-book: shows numbered frames of the frame cache, "seq_Break_Fire_%05d.png", by the time that has gone
// by. Frames that are missing are passed over. Hidden once it has ended.
class CCAnimationSprite : public engine::Sprite {
public:
    enum { LoopForever = -1, PlayOnce = 0 };

    static CCAnimationSprite* create();
    static CCAnimationSprite* create(const std::string& pattern);
    static CCAnimationSprite* create(const std::string& pattern, int lastFrame);
    static CCAnimationSprite* create(const std::string& pattern, int firstFrame, int lastFrame);
    static CCAnimationSprite* create(const std::string& pattern, int firstFrame, int lastFrame, float fps);

    CCAnimationSprite();
    ~CCAnimationSprite() override;
    bool init() override;
    virtual bool init(const std::string& pattern, int firstFrame, int lastFrame, float fps);

    void setFileName(const std::string& pattern);  // with one %d
    void setStartFrame(int number);
    void setEndFrame(int number);
    void setFrame(int number) { frame = number; }  // seen from the next `updateFrame` on
    void setFPS(float value) { fps = value < 0 ? 24 : value; }
    void setLoop(int times) { loop = times; }
    void setAutoClean(bool on) { autoClean = on; }  // leaves its parent at the end

    void start();  // from the first frame
    void stop();
    void pause() override { playState = PlayState::Paused; }  // its actions go on
    void play() { playState = PlayState::Playing; }           // goes on where it was paused
    void update(float seconds) override;
    void updateFrame();
    Sprite* getSprite() { return this; }

    // What a node does at the end, at each new round, and at each new frame. The last is done at once, too.
    void setCallBack(Node* target, engine::CallFunc* action);            // nobody calls it yet
    void setCallBackInterval(Node* target, engine::CallFunc* action);    // nobody calls it yet
    void setCallBackEnterframe(Node* target, engine::CallFunc* action);  // nobody calls it yet
    void removeCallBack() { atEnd = {}; }
    void removeCallBackInterval() { atRound = {}; }
    void removeCallBackEnterframe() { atFrame = {}; }

private:
    enum class PlayState { Stopped, Playing, Paused };
    struct Callback {
        engine::WeakPtr<Node> target;  // often the parent: it must be free to go
        engine::RefPtr<engine::CallFunc> action;
        void run() const;
    };

    std::string fileName;
    int startFrame = 0, endFrame = 0, frame = 0, shownFrame = -1;
    PlayState playState = PlayState::Stopped;
    int loop = PlayOnce, loopCount = 0;
    float fps = 30, elapsed = 0, startTime = 0;
    bool autoClean = false;
    Callback atEnd, atRound, atFrame;
};
