#pragma once

#include "libs/Quorvane/Model/KeeperBase.h"

// Brings the game from its start to a player who is logged in.
class TitleKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successInitApplication() {}
        // 9901: nobody has played here yet. -9000: the stored data can't be read or isn't ours; it stays as
        // it is.
        virtual void failInitApplication(int code) {}
    };

    static TitleKeeper* create();
    // Not held; null ends the reports.
    TitleKeeper* setDelegate(Delegate* value);

    // Creates the databases, or brings them up to date and loads the models. Reports before it returns.
    void initApplication();

private:
    void failInitApplication(int code);

    Delegate* delegate = nullptr;
};
