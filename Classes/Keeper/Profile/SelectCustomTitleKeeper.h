#pragma once

#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

class CustomTitleModel;

// The titles that the player owns, and the two parts shown with the name.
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

    void inquireTitles();                                                 // into the local data
    void updateTitle(CustomTitleModel* first, CustomTitleModel* second);  // null for none

private:
    Quorvane::DelegatePtr<Delegate> delegate;
};
