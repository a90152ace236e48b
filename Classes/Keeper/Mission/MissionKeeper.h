#pragma once

#include "Classes/models/Mission/MissionCategory.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

#include <array>
#include <string>
#include <vector>

// The player's missions: their list, their rewards, and what only the game itself can notice.
//
// `receive` and `collectivelyReceive` leave here what they have brought, until the next one succeeds.
class MissionKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successInquireMissions() {}
        virtual void failInquireMissions(int code) {}
        virtual void successCheck() {}
        virtual void failCheck(int code) {}
        virtual void successReceive() {}
        virtual void failReceive(int code) {}
        virtual void successCollectivelyReceive() {}
        virtual void failCollectivelyReceive(int code) {}
        virtual void successCompleteReview() {}
        virtual void failCompleteReview(int code) {}
        virtual void successCompleteFollowTwitter() {}
        virtual void failCompleteFollowTwitter(int code) {}
        virtual void successCompleteInstallInformationApp() {}
        virtual void failCompleteInstallInformationApp(int code) {}
        virtual void successCompleteJoinCommunity() {}
        virtual void failCompleteJoinCommunity(int code) {}
        virtual void successCompleteUnconditional() {}
        virtual void failCompleteUnconditional(int code) {}
        virtual void successCompleteOtherApplicationsMission() {}
        virtual void failCompleteOtherApplicationsMission(int code) {}
        virtual void successCompleteClientEvent() {}
        virtual void failCompleteClientEvent(int code) {}
    };

    static MissionKeeper* create() { return engine::make<MissionKeeper>(); }
    void setDelegate(Delegate* screen) { delegate = screen; }

    // Merges the server's list into the stored missions and `My::missions()`.
    void inquireMissions();
    // The player has seen it. Nothing is asked when it isn't new.
    void check(MissionModel* mission);
    // The same for several, on this device alone; nobody is told.
    void check(const engine::Vector<MissionModel*>& missions);
    // Fails with 2003, and asks nothing, when a unit would find the folder overfull.
    void receive(MissionModel* mission);
    // All that is completed there.
    void collectivelyReceive(MissionModel::Category* category);

    void completeReview();
    void completeFollowTwitter();
    void completeInstallInformationApp();
    void completeJoinCommunity(const std::string& code);  // nobody calls it yet
    void completeUnconditional(int missionId);
    void completeOtherApplicationsMission(const std::string& type, const std::string& code);
    void completeClientEvent(const std::string& value);

    engine::Vector<UnitModel*> receivedUnits;
    // The player's missions of each kind whose rewards came.
    std::vector<int> getReceivedMissonIds() const { return receivedIds[0]; }
    std::vector<int> getReceivedDailyMissonIds() const { return receivedIds[1]; }
    std::vector<int> getReceivedWeeklyMissonIds() const { return receivedIds[2]; }
    bool getIsFolderLimit() const { return folderLimit; }      // some units found no room
    bool getIsReceivedError() const { return receivedError; }  // some rewards couldn't be given

private:
    using Answered = void (Delegate::*)();
    using Refused = void (Delegate::*)(int);

    void tell(Answered answered);
    void tell(Refused refused, int code);
    // A request after which nothing changes here: the next list shows it.
    void report(const std::string& path, engine::ValueMap parameters, Answered answered, Refused refused);
    void applyReceipt(const Fields& answer);

    Quorvane::DelegatePtr<Delegate> delegate;
    std::array<std::vector<int>, 3> receivedIds;
    bool folderLimit = false, receivedError = false;
};
