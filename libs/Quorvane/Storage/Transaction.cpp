#include "libs/Quorvane/Storage/Transaction.h"

#include "libs/Quorvane/Storage/SQLiteManager.h"

namespace Quorvane {
namespace {

// Of this thread: how many are open, one inside another, and whether one of them was given up.
thread_local int depth = 0;
thread_local bool isGivenUp = false;

}  // namespace

Transaction::Transaction() {
    if (depth++ == 0) isGivenUp = !SQLiteManager::getInstance()->beginTransaction();
}

Transaction::~Transaction() {
    if (!isOpen) return;
    isGivenUp = true;
    commit();
}

bool Transaction::commit() {
    if (!isOpen) return false;
    isOpen = false;
    if (--depth > 0) return !isGivenUp;
    SQLiteManager* storage = SQLiteManager::getInstance();
    if (!isGivenUp) return storage->commit();
    storage->rollback();
    return false;
}

}  // namespace Quorvane
