#pragma once

#include "Classes/Keeper/Raid/RaidRescueKeeper.h"
#include "Classes/View/Router/DefaultTransition.h"

#include <memory>

// Joins the fight against another player's raid boss. One request at a time: a later one takes the place of
// the one before, who hears nothing more.
class DefaultTransition::RaidRescueKeeperDelegate : public Ref, public RaidRescueKeeper::Delegate {
public:
    static RaidRescueKeeperDelegate* getInstance();
    void inquire(std::function<void()> success, std::function<void(int code)> failure,
                 const std::string& discoveryCode, const std::string& hostCode);

    void successHelp(RaidRescueKeeper::RescueType type) override;
    void failHelp(int code) override;

private:
    struct Request {
        RefPtr<RaidRescueKeeper> keeper;
        std::function<void()> success;
        std::function<void(int code)> failure;
        std::shared_ptr<void> loading;
    };
    Request request;  // empty while nobody asks
};
