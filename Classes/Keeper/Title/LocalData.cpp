#include "Classes/Keeper/Title/LocalData.h"

#include "Classes/Keeper/Home/MyPageKeeper.h"
#include "Classes/Keeper/Quest/QuestKeeper.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Storage/Tables.h"
#include "libs/Quorvane/Application/AccountModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Internal/CrashlyticsWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Storage/Transaction.h"

using Quorvane::AccountModel;
using Quorvane::MyBase;
using Quorvane::SQLiteManager;

void adoptPlayer(int playerId) {
    dropPlayerData({SQLiteManager::getCacheDataPath()});
    Tables::createCacheTables();
    storePlayer(playerId);
    Quorvane::CrashlyticsWrapper::setPlayerId(playerId);
}

void storePlayer(int playerId, bool account) {
    Quorvane::Transaction writes;
    if (account) {
        AccountModel::deleteFromDB();
        MyBase::account()->setAccountId(playerId);
        MyBase::account()->save();
    }
    PlayerModel::deleteFromDB();
    My::player()->init();
    My::player()->setId(playerId);
    My::player()->save();
    writes.commit();
}

void dropPlayerData(const std::vector<std::string>& databases) {
    auto* db = SQLiteManager::getInstance();
    db->close();
    for (const std::string& path : databases) SQLiteManager::dropDatabase(path);
    db->reopen();
    My::forget();
    QuestKeeper::clearCache();
    MyPageKeeper::clearCache();
}
