#pragma once

#include "Classes/Keeper/Home/MyPageKeeper.h"
#include "Classes/Keeper/ItemStore/ItemStoreKeeper.h"
#include "Classes/Keeper/Mission/MissionKeeper.h"
#include "Classes/Keeper/Quest/QuestKeeper.h"
#include "Classes/Keeper/Setting/TakeoverKeeper.h"
#include "Classes/Keeper/Title/TitleKeeper.h"
#include "Classes/Keeper/Unit/UnitDetailKeeper.h"

#include <functional>
#include <string>

namespace engine {
class CustomEventListener;
}

// The requests around the login and at home, which have no screen of their own: one of each kind at a time.
// Who asks again while one is under way is ignored, unless nobody waits for that one any more: the answer is
// then false, and nobody will be called.
class BackgroundCommunicator : TitleKeeper::Delegate,
                               QuestKeeper::Delegate,
                               MissionKeeper::Delegate,
                               MyPageKeeper::Delegate,
                               TakeoverKeeper::Delegate,
                               ItemStoreKeeper::Delegate,
                               UnitDetailKeeper::Delegate {
public:
    using Success = std::function<void()>;
    using Failure = std::function<void(int code)>;

    class ImageDialog;  // these: View/Login/ChainDialogs.h
    class EffectDialog;
    class AdvertiseDialog;

    static BackgroundCommunicator* getInstance();

    // Whoever asks last hears of it: a title that begins anew goes on with the login that is under way.
    void login(const Success& success, const Failure& failure);
    // While the list is already on its way, it fails at once with -4000.
    bool inquireQuests(const Success& success, const Failure& failure, bool clearCache);
    bool inquireMissions(const Success& success, const Failure& failure);
    bool inquireTipsAndBanners(const Success& success, const Failure& failure, bool clearCache);
    bool inquireGeneratedPasscode(const Success& success, const Failure& failure);
    bool inquireStoreList(const Success& success, const Failure& failure);
    bool inquirePotentialList(const Success& success, const Failure& failure);
    // What only the game can notice, for missions. Nobody is called when no active mission waits for it.
    bool completeClientEvent(const std::string& value, const Success& success, const Failure& failure);

    // ---- What opens by itself at home: View/Login/PopupChain.cpp ----
    // Each shows what is due, if anything. `next` runs once that is closed, or at once; not when the player
    // has followed it elsewhere.
    void showSpecialLoginBonusIfNecessary(const Success& next);
    void showLoginBonusCalenderIfNecessary(const Success& next);
    void showInformationIfNecessary(const Success& next);
    void showHelpResultIfNecessary(const Success& next);
    void showBonusDialogsIfNecessary(const Success& next);
    void showAdvertiseIfNecessary(const Success& next);
    void showRainbowBonusIfNecessary(const Success& next);
    void showEventInformationIfNecessary(const Success& next);
    void showGuideMissionChallengeIfNecessary(const Success& next);

    // Nobody is called back; the answer still counts.
    void cancelInquireQuests() { quests.forgetCallbacks(); }  // nobody calls it yet
    void cancelInquireMissions() { missions.forgetCallbacks(); }
    void cancelInquireTipsAndBanners() { tipsAndBanners.forgetCallbacks(); }
    // 0: all is well; 1: still under way.
    int getLastErrorCodeForInquireQuests() const { return quests.lastCode; }
    // Null unless the list is on its way: ask right after `inquireQuests`.
    QuestKeeper* getQuestKeeper() { return static_cast<QuestKeeper*>(quests.keeper.get()); }
    // What is under way: the server is another one now, and will never answer it.
    void forgetForTest();

private:
    // One kind of request
    struct Slot {
        RefPtr<Quorvane::KeeperBase> keeper;  // while one is under way
        Success success;
        Failure failure;
        int lastCode = 0;
        bool isEnding = false;  // the callback runs

        bool isWaitedFor() const { return success || failure; }
        void forgetCallbacks();
        void end(int code);
    };

    BackgroundCommunicator();
    template <class Keeper>
    Keeper* begin(Slot& slot, Keeper* (*create)(), const Success& success, const Failure& failure);
    // Starts a request, or waits for the one that is under way.
    template <class Start>
    bool ask(Slot& slot, const Success& success, const Failure& failure, Start start);
    void hearMaintenance();

    void successLogin() override { logins.end(0); }
    void failLogin(int code) override { logins.end(code); }
    void questListUpdated() override { quests.end(0); }
    void failRetrieveQuestList(int code) override { quests.end(code); }
    void successInquireMissions() override { missions.end(0); }
    void failInquireMissions(int code) override { missions.end(code); }
    void successInquireInformations() override { tipsAndBanners.end(0); }
    void failInquireInformations(int code) override { tipsAndBanners.end(code); }
    void successConfirmGenerated() override { passcode.end(0); }
    void failConfirmGenerated(int code) override { passcode.end(code); }
    void successInquire() override { stores.end(0); }
    void failInquire(int code) override { stores.end(code); }
    void successInquirePotentials() override { potentials.end(0); }
    void failInquirePotentials(int code) override { potentials.end(code); }
    void successCompleteClientEvent() override { clientEvents.end(0); }
    void failCompleteClientEvent(int code) override { clientEvents.end(code); }

    Slot logins, quests, missions, tipsAndBanners, passcode, stores, potentials, clientEvents;
    RefPtr<engine::CustomEventListener> maintenance;
};
