#pragma once

#include "Classes/View/Login/BonusDialog.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/base/Make.h"

// The card of a newcomer's first seven days: today gets its stamp, then a sheet tells of today's reward and one of
// tomorrow's.
class BeginnerLoginBonusDialogLayer : public BonusDialog, public Drelm::Framework::UI::IUIInputDelegate {
public:
    // Null when there is nothing to show; nobody is called then.
    static BeginnerLoginBonusDialogLayer* show(Completion done) {
        return present(engine::make<BeginnerLoginBonusDialogLayer>(std::move(done)));
    }
    bool init(Completion done);
    void updateState() override;
    void OnTouchEnded(Touch* touch, Node* node) override;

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

    Drelm::Framework::UI::UILayer* addSheet(const std::string& file);
    void fillCells(const Vector<LoginBonusModel*>& bonuses);
    static void fillSheet(Drelm::Framework::UI::UILayer* sheet, const Vector<LoginBonusModel*>& bonuses,
                          std::size_t index);
    Drelm::Framework::UI::UILayer* cellOf(int day) const;
    State nextState() const;
    void stateUpdated();
    void open(Drelm::Framework::UI::UILayer* sheet);
    void read(Drelm::Framework::UI::UILayer* sheet);
    void close(Drelm::Framework::UI::UILayer* sheet);

    Drelm::Framework::UI::UILayer *mainLayer = nullptr, *todaySheet = nullptr, *tomorrowSheet = nullptr;
    State state = Begin;
    int today = 0;
    bool hasTomorrow = false;
};
