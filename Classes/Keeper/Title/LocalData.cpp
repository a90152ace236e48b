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

bool storePlayer(int playerId, Former former) {
    Quorvane::Transaction writes;
    if (former == Former::LeavesNothing && !Tables::emptyUserTables()) return false;
    MyBase::account()->setAccountId(playerId);
    My::player()->init();
    My::player()->setId(playerId);
    const bool isStored = AccountModel::deleteFromDB() && MyBase::account()->save() &&
                          PlayerModel::deleteFromDB() && My::player()->save();
    return isStored && writes.commit();
}

// The former player's game goes only once the new one is sure.
bool adoptPlayer(int playerId, Former former) {
    if (!storePlayer(playerId, former)) {
        MyBase::account()->load();
        My::player()->load();
        return false;
    }
    dropPlayerData({SQLiteManager::getCacheDataPath()});
    Tables::createCacheTables();
    Quorvane::CrashlyticsWrapper::setPlayerId(playerId);
    return true;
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
