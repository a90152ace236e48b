#include "libs/Quorvane/Application/AccountModel.h"

#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/android/KeyStore.h"
#include "platform/engine/base/SettingsStore.h"

#include <cstdlib>

namespace Quorvane {
namespace {

constexpr const char* kImported = "MIGRATION_IMPORTED_USER";

}  // namespace

bool AccountModel::init() {
    accountId = 0;
    password.clear();
    return true;
}

bool AccountModel::load() {
    return selectValues(SQLiteManager::getInstance());
}

bool AccountModel::save() {
    return replaceValues(SQLiteManager::getInstance());
}

bool AccountModel::selectValues(SQLiteManager* db) {
    auto rows = db->getValuesForKeys(
        " SELECT account_id, "
        "        password "
        " FROM   accounts ");
    if (rows.empty()) return false;
    const std::string& stored = rows[0][1];
    std::string clear;
    if (!stored.empty() && !engine::unseal(engine::secretKey(), stored, clear)) return false;
    accountId = std::atoi(rows[0][0].c_str());
    password = clear;
    return true;
}

bool AccountModel::replaceValues(SQLiteManager* db) {
    // Without a password there is nothing to hide, and the account doesn't depend on the device's key.
    std::string stored = password.empty() ? "" : engine::seal(engine::secretKey(), password);
    if (stored.empty() != password.empty()) return false;
    return db->replaceValues(
        " REPLACE INTO accounts ( "
        "    account_id, "
        "    password "
        " ) VALUES ( "
        "    ?, "
        "    ? "
        " ) ",
        {accountId, stored});
}

bool AccountModel::exists() {
    return !SQLiteManager::getInstance()->getValuesForKeys(" select account_id from accounts ").empty();
}

bool AccountModel::deleteFromDB() {
    return SQLiteManager::getInstance()->deleteForKey(" DELETE FROM accounts ");
}

bool AccountModel::isImported() {
    return engine::SettingsStore::getBool(kImported, false);
}

void AccountModel::setImported() {
    engine::SettingsStore::setBool(kImported, true);
}

}  // namespace Quorvane
