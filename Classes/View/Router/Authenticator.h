#pragma once

#include "Classes/Keeper/Title/TitleKeeper.h"
#include "Classes/View/Router/DefaultTransition.h"

#include <memory>

// On a new day a change of screens is held back: first come new files and a quiet login. Then the change is
// made; or it waits in reserve, for the player sees a download or today's bonus first.
class DefaultTransition::Authenticator : public Ref, public TitleKeeper::Delegate {
public:
    struct Change {
        std::function<void()> proceed, defer;
        bool leadsHome = false;  // where the calendars show by themselves
    };

    static Authenticator* getInstance();
    // `relogin`: for a new day, not only for new files. A later change takes the place of the one before.
    void authenticate(Change change, bool relogin);
    bool isAtWork() const { return keeper != nullptr; }
    // The scene in which a change was to be made has gone.
    void forget() { end(); }

    void successUpdateResources() override;
    void failUpdateResources(int code) override;
    void successLogin() override;
    void failLogin(int code) override;

private:
    void askForDownload(double needed, double meanwhile);
    void goOn();
    void login();
    void show(Node* screen);
    void abandon();
    Change end();

    RefPtr<TitleKeeper> keeper;  // null while nobody waits
    Change change;
    bool relogin = false;
    std::shared_ptr<void> loading;
};
