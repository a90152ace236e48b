#pragma once

#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/node/Layer.h"

#include <functional>
#include <map>
#include <string>

class StoryModel;
namespace Drelm::Framework::UI {
class UILayer;
}
namespace engine {
class Sprite;
}
namespace Quorvane {
class MultiColorLabel;
}

namespace Battle {

// Tells a story over whatever is on the screen: a line at a time, which a tap completes and the next one
// closes. It pauses nothing: whoever opens it does.
class StoryLayer : public engine::Layer, public Drelm::Framework::UI::IUIInputDelegate {
public:
    // The story without lines ends as soon as it starts.
    static StoryLayer* create(int groupId, int storyId);
    static StoryLayer* create(StoryModel* story);
    ~StoryLayer() override;

    virtual void onStorySkillStart(std::function<void()> finished);
    void showNext();                                         // closes the line that is shown
    void readByItself() { setAuto(true, kReadingSeconds); }  // until the player stops it
    void openStoryLogLayer();

    bool onTouchBegan(Touch* touch, Event* event) override { return true; }
    void onTouchEnded(Touch* touch, Event* event) override { goOn(); }
    void OnTouchEnded(Touch* touch, Node* node) override;  // the buttons
    void onKeyReleased(engine::KeyCode code, Event* event) override;

protected:
    virtual bool init(StoryModel* story);

private:
    static constexpr float kReadingSeconds = 3.5f;  // a line
    using UILayer = Drelm::Framework::UI::UILayer;
    enum Style { Normal, Monologue, Movie, MovieMonologue, Styles };
    // What a line is written in. Both movie styles share one.
    struct Window {
        UILayer* layer = nullptr;
        UILayer* skipIcon = nullptr;
        Quorvane::MultiColorLabel* text = nullptr;
        Node* caption = nullptr;
    };
    class Line;

    bool readLayouts();
    Window makeWindow(UILayer* layer);
    Line lineAt(int place) const;
    Window& windowOf(const Line& line);
    UILayer* part(const char* name) const;
    void play(const char* part, const char* timeline);
    static void play(UILayer* layer, const char* timeline);

    void goOn();  // completes the text, or closes the line
    void showStorySerif();
    void setStorySerif(const Line& line, float delay);
    void showPicture(const Line& line, const Line& before);
    void showEmotion(const std::string& name);
    UILayer* getEmotion(const std::string& name) const;
    void closeStorySerif();
    void onSerifClosed();
    void closeStorySkillAnimation();  // the end
    void setAuto(bool on, float firstSeconds = 1);
    void setButtonCaption();

    RefPtr<StoryModel> story;
    std::function<void()> onEnd;
    int index = -1;  // of the line that is shown
    bool isAuto = false, isClosing = false, isOver = false;
    std::string formerMusic;
    float formerVolume = 1;
    UILayer* dialog = nullptr;
    Window windows[3];
    UILayer* emotion = nullptr;
};

}  // namespace Battle
