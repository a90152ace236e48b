#pragma once

#include "Classes/View/Login/BonusDialog.h"
#include "platform/engine/base/Make.h"

// The card of a newcomer's first seven days: today gets its stamp, then a sheet tells of today's reward and
// one of tomorrow's.
class BeginnerLoginBonusDialogLayer : public BonusDialog {
public:
    // Null when there is nothing to show; nobody is called then.
    static BeginnerLoginBonusDialogLayer* show(Completion done) {
        return present(engine::make<BeginnerLoginBonusDialogLayer>(std::move(done)));
    }
    bool init(Completion done);
    void updateState() override;

private:
    enum State : int {
        Begin,
        Appear,
        UnmarkYesterday,
        StampToday,
        OpenToday,
        ReadToday,
        CloseToday,
        OpenTomorrow,
        ReadTomorrow,
        CloseTomorrow,
        Prompt,
        End
    };

    UILayer* addSheet(const std::string& file);
    void fillCells(const Vector<LoginBonusModel*>& bonuses);
    static void fillSheet(UILayer* sheet, const Vector<LoginBonusModel*>& bonuses, std::size_t index);
    UILayer* cellOf(int day) const;
    State nextState() const;
    void stateUpdated();
    void open(UILayer* sheet);
    void read(UILayer* sheet);
    void close(UILayer* sheet);

    UILayer *todaySheet = nullptr, *tomorrowSheet = nullptr;
    State state = Begin;
    int today = 0;
    bool hasTomorrow = false;
};
