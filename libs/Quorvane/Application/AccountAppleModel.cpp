#include "libs/Quorvane/Application/AccountAppleModel.h"

#include "libs/Quorvane/Application/GameHooks.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

namespace Quorvane {

bool AccountAppleModel::init() {
    appleId.clear();
    identityToken.clear();
    return true;
}

bool AccountAppleModel::load() {
    return selectValues(SQLiteManager::getInstance());
}

bool AccountAppleModel::save() {
    return replaceValues(SQLiteManager::getInstance());
}

bool AccountAppleModel::selectValues(SQLiteManager* db) {
    auto rows = db->getValuesForKeys("SELECT jwt_token, apple_id FROM accounts_apple");
    if (rows.empty()) return false;
    identityToken = rows[0][0];
    appleId = rows[0][1];
    return true;
}

bool AccountAppleModel::replaceValues(SQLiteManager* db) {
    return db->replaceValues("REPLACE INTO accounts_apple (player_id, jwt_token, apple_id) VALUES (?, ?, ?)",
                             {GameHooks::shared().playerId(), identityToken, appleId});
}

bool AccountAppleModel::exists() {
    return !SQLiteManager::getInstance()->getValuesForKeys(" select player_id from accounts_apple ").empty();
}

bool AccountAppleModel::deleteFromDB() {
    return SQLiteManager::getInstance()->deleteForKey(" DELETE FROM accounts_apple ");
}

}  // namespace Quorvane
