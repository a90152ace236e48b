#pragma once

#include "Classes/models/Raid/RaidModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/RefPtr.h"

#include <string>

// Calls others to a raid boss.
class RaidRescueKeeper : public Quorvane::KeeperBase {
public:
    enum class RescueType : int { All, Friend, Sns };
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successRescueMessage(const std::string& message) {}
        virtual void failRescueMessage(int code) {}
        // Without a raid: when the next calls to the boss of the battle are possible. Comes first.
        virtual void readTimes(const Quorvane::Fields& help) {}
        virtual void successHelp(RescueType type) {}
        virtual void failHelp(int code) {}
    };

    // Null: the boss of the battle that is being fought.
    static RaidRescueKeeper* create(RaidModel* raid) { return engine::make<RaidRescueKeeper>(raid); }
    bool init(RaidModel* boss) {
        raid = boss;
        return true;
    }
    void setDelegate(Delegate* screen) { delegate = screen; }

    void sendSnsMessage(int discoveryId);  // asks for a text that can be posted; nobody calls it yet
    void sendRaidHelpAll(int discoveryId);
    void sendRaidHelpFriend(int discoveryId);
    void sendRaidHelpJoin(const std::string& discoveryCode, const std::string& hostCode);  // of such a post

private:
    void call(RescueType type, const std::string& path, engine::ValueMap parameters);

    Quorvane::DelegatePtr<Delegate> delegate;
    engine::RefPtr<RaidModel> raid;
};
