#pragma once

#include "Classes/View/Login/BonusDialog.h"
#include "platform/engine/base/Make.h"

// A campaign's next six days: today's reward gets its stamp, then the row moves on to tomorrow's. The last
// day has a word of thanks, and the campaign's final reward.
class SpecialLoginBonusDialogLayer : public BonusDialog {
public:
    // Null when there is nothing to show; nobody is called then.
    static SpecialLoginBonusDialogLayer* show(Completion done) {
        return present(engine::make<SpecialLoginBonusDialogLayer>(std::move(done)));
    }
    bool init(Completion done);
    void updateState() override;

private:
    enum State : int { Appear, Stamp, Open, Read, Close, GoOn, Prompt, End, Over, ReadThanks, CloseThanks };

    void addCalendar();
    void fillIcons();
    void fillIcon(UILayer* icon, std::size_t index);
    void showInStamp(const LoginBonusModel& bonus, const char* when, const std::string& title);
    void thank();

    UILayer *calendarLayer = nullptr, *stampLayer = nullptr;
    Vector<LoginBonusModel*> limitedBonuses;
    int state = Appear, today = 0, lastDay = 0;
};
