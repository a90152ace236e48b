#pragma once

#include "Classes/Keeper/Answer/StandInAnswer.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

class CustomTitleModel;

// The titles that the player owns, and the two shown with the name.
//
// Stand-in: there are none.
class SelectCustomTitleKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successInquireTitles() {}
        virtual void failInquireTitles(int code) {}
        virtual void successUpdateTitle() {}
        virtual void failUpdateTitle(int code) {}
    };

    static SelectCustomTitleKeeper* create() { return engine::make<SelectCustomTitleKeeper>(); }
    void setDelegate(Delegate* screen) { delegate = screen; }

    void inquireTitles() { answerDone(delegate, &Delegate::successInquireTitles); }
    void updateTitle(CustomTitleModel* first, CustomTitleModel* second) {
        answerDone(delegate, &Delegate::successUpdateTitle);
    }

private:
    Quorvane::DelegatePtr<Delegate> delegate;
};
