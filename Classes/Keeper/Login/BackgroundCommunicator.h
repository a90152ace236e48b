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

// The requests around the login and at home, which have no screen of their own.
//
// Stand-in: each has succeeded in the next frame and brought nothing new.
class BackgroundCommunicator {
public:
    using Success = std::function<void()>;
    using Failure = std::function<void(int code)>;

    static BackgroundCommunicator* getInstance();

    void login(const Success& success, const Failure& failure);
    void inquireQuests(const Success& success, const Failure& failure, bool clearCache);
    void inquireMissions(const Success& success, const Failure& failure);
    void inquireTipsAndBanners(const Success& success, const Failure& failure, bool clearCache);
    void inquireGeneratedPasscode(const Success& success, const Failure& failure);
    void inquireStoreList(const Success& success, const Failure& failure);
    void inquirePotentialList(const Success& success, const Failure& failure);
    // What only the game can notice, for missions.
    void completeClientEvent(const std::string& value, const Success& success, const Failure& failure);

    // Nobody is called back; the answer still counts.
    void cancelInquireQuests() {}
    void cancelInquireMissions() {}
    void cancelInquireTipsAndBanners() {}
    // 0: all is well; 1: still under way.
    int getLastErrorCodeForInquireQuests() const { return 0; }
    QuestKeeper* getQuestKeeper() { return nullptr; }
};
