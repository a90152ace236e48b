#pragma once

#include "Classes/Keeper/Answer/StandInAnswer.h"
#include "Classes/models/Raid/RaidModel.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

#include <string>

// Calls others to a raid boss.
//
// Stand-in: nobody hears it.
class RaidRescueKeeper : public Quorvane::KeeperBase {
public:
    enum class RescueType : int { All, Friend, Sns };
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successRescueMessage(const std::string& message) {}
        virtual void failRescueMessage(int code) {}
        virtual void successHelp(RescueType type) {}
        virtual void failHelp(int code) {}
    };

    static RaidRescueKeeper* create(RaidModel* raid) {
        auto* keeper = engine::make<RaidRescueKeeper>();
        keeper->raid = raid;
        return keeper;
    }
    void setDelegate(Delegate* screen) { delegate = screen; }

    void sendRaidHelpAll(int discoveryId) { answerHelp(RescueType::All); }
    void sendRaidHelpFriend(int discoveryId) { answerHelp(RescueType::Friend); }
    void sendRaidHelpJoin(const std::string& discoveryCode, const std::string& hostCode) {
        answerHelp(RescueType::Sns);
    }

private:
    void answerHelp(RescueType type) {
        engine::Director::getInstance()->getScheduler()->post([delegate = delegate, type] {
            if (delegate) delegate->successHelp(type);
        });
    }

    Quorvane::DelegatePtr<Delegate> delegate;
    RefPtr<RaidModel> raid;
};
