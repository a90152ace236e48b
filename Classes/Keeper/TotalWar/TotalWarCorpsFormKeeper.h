#pragma once

#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"

class TotalWarCorpsListModel;

// Sends the player's corps to the server, those that have changed since they were last saved.
class TotalWarCorpsFormKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successCorpsFormSave() = 0;  // the marks of what has changed are the caller's to clear
        virtual void failCorpsFormSave(int code) = 0;
    };

    static TotalWarCorpsFormKeeper* create(Delegate* delegate);
    void setDelegate(Delegate* listener) { delegate = listener; }

    void requestCorpsFormSave(TotalWarCorpsListModel* list);

private:
    Quorvane::DelegatePtr<Delegate> delegate;
};
