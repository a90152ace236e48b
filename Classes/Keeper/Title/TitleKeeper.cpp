#include "Classes/Keeper/Title/TitleKeeper.h"

#include "Classes/Analytics/AnalyticsAdapter.h"
#include "Classes/Keeper/Answer/StandInAnswer.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Storage/Tables.h"
#include "libs/Quorvane/Application/AccountAppleModel.h"
#include "libs/Quorvane/Application/AccountModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Internal/CrashlyticsWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/base/Log.h"

#include <sqlcipher/sqlite3.h>

using Quorvane::AccountModel;
using Quorvane::MyBase;

namespace {

constexpr int kNoPlayer = 9901, kUnusableData = -9000;

}  // namespace

TitleKeeper* TitleKeeper::create() {
    auto* keeper = new TitleKeeper;
    keeper->autorelease();
    return keeper;
}

TitleKeeper* TitleKeeper::setDelegate(Delegate* value) {
    delegate = value;
    return this;
}

void TitleKeeper::initApplication() {
    Quorvane::AnalyticsAdapter::initHost();
    if (!AccountModel::exists() || !PlayerModel::exists()) {
        // Without a row or its table there is nobody. A file that can't be read may well hold an account,
        // which a new player must not replace.
        auto* db = Quorvane::SQLiteManager::getInstance();
        int code = db->getLastErrorCode();
        if (code != SQLITE_OK && code != SQLITE_ERROR) {
            engine::log(engine::LogPriority::error, "title", "The player's data can't be read: %s",
                        db->getLastErrMsg().c_str());
            return failInitApplication(kUnusableData);
        }
        Tables::createUserTables();
        Tables::createCacheTables();
        return failInitApplication(kNoPlayer);
    }
    // What fails here is tried again at the next start.
    Tables::migrateTables();
    Tables::upgradeCacheSchemaIfNecessary();
    Tables::fillupUserTablesIfNecessary();
    if (!Tables::isConsistent()) return failInitApplication(kUnusableData);

    MyBase::application()->load();
    MyBase::account()->load();
    MyBase::accountApple()->load();
    My::player()->load();
    Quorvane::CrashlyticsWrapper::setPlayerId(My::player()->getId());
    Quorvane::AnalyticsAdapter::login();
    if (delegate) delegate->successInitApplication();
}

void TitleKeeper::failInitApplication(int code) {
    if (delegate) delegate->failInitApplication(code);
}

// ---- What follows ----

void TitleKeeper::updateResources() {
    answerDone(delegate, &Delegate::successUpdateResources);
}

void TitleKeeper::inquireHighResolutionList() {
    answerDone(delegate, &Delegate::successInquireHighResolutionList);
}

void TitleKeeper::createPlayer() {
    answerDone(delegate, &Delegate::successCreatePlayer);
}

void TitleKeeper::login() {
    answerDone(delegate, &Delegate::successLogin);
}

void TitleKeeper::loginLight() {
    answerDone(delegate, &Delegate::successLogin);
}

void TitleKeeper::reportTutorialProgress(int) {
    answerDone(delegate, &Delegate::successReportTutorialProgress);
}
