#pragma once

#include "Classes/View/Unit/Enhance/EnhanceResultView.h"
#include "platform/engine/event/Listener.h"

#include <functional>

class UnitIcon;

// The unit grows: its levels first, one after another, then what else it has gained. It works on copies, for
// a link may lead away in the middle. Whatever can't be shown counts as seen. Until it is over its screen
// takes no tap, and the first tap skips the counting.
class EnhanceResultView::Show : public Ref {
public:
    Show(EnhanceResultView* screen, int promisedBugs);
    ~Show() override;

    void begin();

private:
    // ---- Levels ----
    void beginStep(std::size_t number);
    void tick();
    void endStep();
    void beginLevelupTimeline();
    void skip();

    // ---- What else ----
    void beginPlusLimitup();
    void beginLimitBreak();
    void beginSkillLevelup();
    void beginBugup();
    void celebrateAllBugs();
    void end();

    using Step = std::function<void()>;
    void update();
    void playOver(const char* file, const Vec2& place, Step next);
    // For an icon's timeline: calls back once, after a while at the latest.
    std::function<void(const char*)> whenOver(const char* timeline, Step next);
    template <class Icon>
    Icon* icon(const char* name) const;

    EnhanceResultView* screen;  // it holds this
    Vector<UnitModel*> levels;  // the unit as it was, at each level on the way, and as it is
    RefPtr<UnitModel> result, now, after;
    int promisedBugs;
    std::size_t number = 0;  // of the step
    int ticks = 0, from = 0, to = 0, needed = 0;
    bool isCounting = false;
    RefPtr<engine::TouchListener> listener;
};
