#pragma once

#include "Classes/Keeper/Answer/StandInAnswer.h"
#include "Classes/models/Mission/MissionModel.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

#include <string>

// The player's missions: their list, their rewards, and what only the game itself can notice.
//
// Stand-in: asks no server; the missions stay as they are, and nothing is given.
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

    void inquireMissions() { answerDone(delegate, &Delegate::successInquireMissions); }
    void check(MissionModel* mission) { answerDone(delegate, &Delegate::successCheck); }
    void check(const Vector<MissionModel*>& missions) {}  // tells nobody
    void receive(MissionModel* mission) { answerDone(delegate, &Delegate::successReceive); }
    void completeReview() { answerDone(delegate, &Delegate::successCompleteReview); }
    void completeFollowTwitter() { answerDone(delegate, &Delegate::successCompleteFollowTwitter); }
    void completeInstallInformationApp() {
        answerDone(delegate, &Delegate::successCompleteInstallInformationApp);
    }
    void completeJoinCommunity(const std::string& code) {
        answerDone(delegate, &Delegate::successCompleteJoinCommunity);
    }
    void completeUnconditional(int missionId) {
        answerDone(delegate, &Delegate::successCompleteUnconditional);
    }
    void completeOtherApplicationsMission(const std::string& type, const std::string& code) {
        answerDone(delegate, &Delegate::successCompleteOtherApplicationsMission);
    }
    void completeClientEvent(const std::string& value) {
        answerDone(delegate, &Delegate::successCompleteClientEvent);
    }

private:
    Quorvane::DelegatePtr<Delegate> delegate;
};
