#include "Classes/Battle/Common/Record/BattleBackup.h"

#include "Classes/models/Battle/RandomGenerator.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Storage/Transaction.h"
#include "libs/Quorvane/Thread/ThreadHelper.h"
#include "platform/engine/base/Log.h"

#include <sqlcipher/sqlite3.h>

#include <algorithm>
#include <iterator>
#include <mutex>

using Quorvane::SQLiteManager;

namespace {

constexpr RandomKey kStreams[] = {RandomKey::Battle, RandomKey::Board, RandomKey::Roulette};

// Never locked while the storage works: nobody waits for the disk here.
std::mutex waitingMutex;
BattleBackup::Rows waiting;
std::vector<BattleBackup::Edit> waitingEdits;  // of what is stored then

}  // namespace

BattleBackup::Rows BattleBackup::makeRows(const std::string& battle) {
    Rows rows = {{kBattleKey, battle}};
    for (RandomKey key : kStreams) rows.push_back(RandomGenerator::getInstance(key)->getSaveString());
    return rows;
}

void BattleBackup::put(Rows rows) {
    std::lock_guard<std::mutex> lock(waitingMutex);
    waiting = std::move(rows);
    waitingEdits.clear();
}

void BattleBackup::save(Rows rows) {
    put(std::move(rows));
    Quorvane::ThreadHelper::getInstance()->run(writeNewest, "BattleSave");
}

bool BattleBackup::saveNow(Rows rows) {
    put(std::move(rows));
    return writeNewest();
}

bool BattleBackup::writeNewest() {
    auto* storage = SQLiteManager::getInstance();
    if (!storage->beginTransaction()) {
        engine::log(engine::LogPriority::error, "battle", "The battle's backup can't be written: %s",
                    storage->getLastErrMsg().c_str());
        return true;
    }
    // Taken inside the transaction: who removes the backup meanwhile does it after this one.
    Rows rows;
    std::vector<Edit> edits;
    {
        std::lock_guard<std::mutex> lock(waitingMutex);
        rows.swap(waiting);
        edits.swap(waitingEdits);
    }
    bool isWritten = std::all_of(rows.begin(), rows.end(), [](const auto& row) {
        TemporaryStoreModel entry;
        entry.setKey(row.first);
        entry.setValue(row.second);
        return entry.saveWithoutLoadCache();
    });
    for (const Edit& edit : edits) {
        if (!isWritten) break;
        TemporaryStoreModel entry;
        const std::string changed = entry.load(kBattleKey) ? edit(entry.getValue()) : "";
        entry.setValue(changed);
        isWritten = changed.empty() || entry.saveWithoutLoadCache();
    }
    if (isWritten && storage->commit()) return true;
    const bool isFull = storage->getLastErrorCode() == SQLITE_FULL;
    engine::log(engine::LogPriority::error, "battle", "The battle's backup stays as it was: %s",
                storage->getLastErrMsg().c_str());
    storage->rollback();
    return !isFull;
}

void BattleBackup::change(Edit edit) {
    {
        std::lock_guard<std::mutex> lock(waitingMutex);
        waitingEdits.push_back(std::move(edit));
    }
    Quorvane::ThreadHelper::getInstance()->run(writeNewest, "BattleSave");
}

bool BattleBackup::remove() {
    {
        std::lock_guard<std::mutex> lock(waitingMutex);
        waiting.clear();
        waitingEdits.clear();
    }
    Quorvane::Transaction writes;  // streams that are left over would tell of a damaged battle
    bool isRemoved = TemporaryStoreModel::deleteFromDB(kBattleKey);
    for (RandomKey key : kStreams) {
        isRemoved &=
            TemporaryStoreModel::deleteFromDB(RandomGenerator::getInstance(key)->getSaveString().first);
    }
    return isRemoved && writes.commit();
}

bool BattleBackup::isDamaged() {
    const auto isStored = [](const std::string& key) {
        return !TemporaryStoreModel::getStringForKey(key, "").empty();
    };
    return !isStored(kBattleKey) && std::any_of(std::begin(kStreams), std::end(kStreams), [&](RandomKey key) {
        return isStored(RandomGenerator::getInstance(key)->getSaveString().first);
    });
}
