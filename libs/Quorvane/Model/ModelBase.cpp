/*
 * Lets models wait in a list instead of entering the release pool while a pause is open.
 * autorelease() adds to the list as long as the pause count is above zero; the resumeAutorelease()
 * that ends the last pause, on the main thread, moves the list into the pool. The count can be
 * read without the mutex, but the list is changed only under it.
 */
#include "libs/Quorvane/Model/ModelBase.h"

#include "libs/Quorvane/Application/ErrorReport.h"
#include "libs/Quorvane/Internal/CrashlyticsWrapper.h"
#include "libs/Quorvane/Thread/ThreadHelper.h"
#include "platform/engine/base/Thread.h"

#include <chrono>
#include <cstdlib>
#include <system_error>
#include <thread>

namespace Quorvane {
namespace {

std::mutex& pendingAutoreleasePoolMutex() {
    static auto* mutex = new std::mutex;
    return *mutex;
}

}  // namespace

std::atomic<int> ModelBase::pendingAutoreleaseCount{0};

// Holds the list of waiting models. Nobody keeps it longer than a moment, so after 3 s something is badly
// wrong: the crash report then says where.
class ModelBase::pendingAutoreleaseLock {
public:
    pendingAutoreleaseLock() : held(pendingAutoreleasePoolMutex(), std::defer_lock) {
        auto end = std::chrono::steady_clock::now() + std::chrono::seconds(3);
        // A std::mutex can't wait with a time limit, hence the loop of attempts.
        while (!held.try_lock()) {
            if (std::chrono::steady_clock::now() < end) {
                std::this_thread::yield();
                continue;
            }
            std::system_error error(std::make_error_code(std::errc::device_or_resource_busy));
            CrashlyticsWrapper::setCustomKey(
                "exception at",
                "void Quorvane::{anonymous}::tryLock(Quorvane::ModelBase::pendingAutoreleaseLock&)");
            CrashlyticsWrapper::setCustomKey("exception", error.what());
            throw error;
        }
    }

private:
    std::unique_lock<std::mutex> held;
};

ModelBase* ModelBase::create() {
    auto* model = new ModelBase;
    model->autorelease();
    return model;
}

void ModelBase::incorrectType(std::string_view key) {
    // A string_view need not end in a zero, which %s relies on, so the key is copied.
    ErrorReport::sendError("incorrect type for key %s", std::string(key).c_str());
    std::abort();
}

std::vector<ModelBase*>& ModelBase::pendingAutoreleasePool() {
    static auto* models = new std::vector<ModelBase*>;
    return *models;
}

void ModelBase::pauseAutoRelease() {
    ++pendingAutoreleaseCount;
}

engine::Ref* ModelBase::autorelease() {
    // A first look without the mutex, so that models made outside a pause don't contend for it.
    if (pendingAutoreleaseCount > 0) {
        pendingAutoreleaseLock guard;
        // The last pause may have ended meanwhile, and with it the wait.
        if (pendingAutoreleaseCount > 0) {
            // A bare pointer: the model lives on by the reference that the pool is to take over
            // later.
            pendingAutoreleasePool().push_back(this);
            return this;
        }
    }
    if (!engine::isMainThread()) {
        ErrorReport::sendError("autorelease called on secondary thread without pausing");
    }
    return Ref::autorelease();
}

void ModelBase::resumeAutorelease() {
    if (!engine::isMainThread()) {
        // The pause may still be open when this returns to a worker.
        ThreadHelper::getInstance()->runInMainThread(resumeAutorelease);
        return;
    }
    // Only this thread counts down.
    if (pendingAutoreleaseCount == 0) {
        ErrorReport::sendError("autorelease resumed without a pause");
        return;
    }
    // With two pauses open, the first call goes from 2 to 1 and leaves here; the second reaches 0
    // and goes on.
    if (--pendingAutoreleaseCount > 0) return;
    std::vector<ModelBase*> models;
    {
        pendingAutoreleaseLock guard;
        // If a new pause has opened since the countdown, the models stay in the list until that
        // one ends.
        if (pendingAutoreleaseCount == 0) models.swap(pendingAutoreleasePool());
    }
    // Calls Ref's own method, since the override could put a model back into the list during a new
    // pause.
    for (ModelBase* model : models) model->Ref::autorelease();
}

void ModelBase::dispatchCustomEvent(const std::string& name, void* userData) {
    postCustomEvent(name, userData);
}

}  // namespace Quorvane
