#include "Classes/Keeper/Title/AdoptPlayer.h"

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
    auto* db = SQLiteManager::getInstance();
    db->close();
    SQLiteManager::dropDatabase(SQLiteManager::getCacheDataPath());
    db->reopen();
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
