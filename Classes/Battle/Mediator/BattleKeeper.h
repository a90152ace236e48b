#pragma once

#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

#include <string>
#include <vector>

namespace Quorvane {
class DateTime;
}

// Talks with the server during a raid: what the other players did to the boss, and what this player did.
class BattleKeeper : public Quorvane::KeeperBase {
public:
    struct RaidEvent {
        int helperCharacterId = 0;  // shown beside the event's message
        std::string playerName;
        int playerId = 0;
        long long damage = 0, remainingHp = 0;
        int time = 0, participants = 0;
        int type = 0;  // 0 an attack, 1 somebody joined, 2 the boss has escaped
    };

    class Delegate {
    public:
        virtual ~Delegate() = default;
        virtual void successRaidEvents(const Quorvane::DateTime& lastFetched,
                                       const std::vector<RaidEvent>& events) {}
        virtual void failRaidEvents(int code) {}
        virtual void successSendRaidDamage(const Quorvane::DateTime& lastFetched,
                                           const std::vector<RaidEvent>& events) {}
        virtual void failSendRaidDamage(int code) {}
    };

    static BattleKeeper* create() { return engine::make<BattleKeeper>(); }
    void setDelegate(Delegate* listener) { delegate = listener; }
    virtual void sendRaidEvents(int discoveryId, int hostId, const Quorvane::DateTime& lastFetched);
    // `total`: since the battle's begin. What was reported before, also before an interruption, is left out.
    virtual void sendRaidDamage(int discoveryId, int hostId, const Quorvane::DateTime& lastFetched,
                                long long total);
    static void forgetReportedDamage();  // for the next battle
    static int toRaidEventType(const std::string& text);

protected:
    Quorvane::DelegatePtr<Delegate> delegate;
};
