#pragma once

#include "Classes/View/Title/LoginFlow.h"
#include "platform/engine/base/WeakPtr.h"

#include <functional>
#include <string>
#include <vector>

class TitleKeeper;
class TitleView;

// Steps one after another, each with the event that ends it; other events do nothing. After an error, which
// the player is told and which leads back to the title, it hears nothing more.
//
// Both flows share the steps that are written here.
class StartUpFlow : public ILoginFlow {
public:
    void start() override { updateState(); }
    void tapped() override;
    void responded(int code) override;
    void viewStateUpdated(TitleViewStates state) override { hear(Event::TimelineEnd); }
    void completeDownload() override { hear(Event::Download); }

protected:
    enum class Event {
        Tap,       // while the title waits for it
        StoryTap,  // after a scene of the story
        Answer,    // to a request or a measurement
        TimelineEnd,
        Download,
        Own,  // the step itself goes on, by `updateState`
    };
    struct Step {
        std::function<void()> enter;
        Event ending;
    };

    bool init(TitleView* title, std::vector<Step> list, int firstState);

    void updateState();   // to the next step
    void stateUpdated();  // into the present one, perhaps anew
    void fail(int code);
    void beginAgain();  // the title, without a word
    // Wraps what somebody calls later: nothing happens once the flow is gone or over, or in another step.
    std::function<void()> laterHere(std::function<void()> function);
    void stateUpdatedIn(float seconds);

    TitleKeeper* keeper() const;
    void say(const char* key);

    // ---- Shared steps ----
    void showProgress();
    void checkVersions();
    void inquireHighResolutions();
    void chooseResolution();
    void confirmDownload();
    void downloadMasters();
    void measureRegion();
    void greet();

    TitleView* view = nullptr;  // holds the flow
    int state = 0;

private:
    void hear(Event event);

    std::vector<Step> steps;
    bool isOver = false;
};
