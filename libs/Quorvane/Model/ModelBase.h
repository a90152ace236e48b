#pragma once

#include "libs/Quorvane/Model/ModelValues.h"
#include "platform/engine/base/Ref.h"

#include <atomic>
#include <functional>
#include <mutex>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace Quorvane {

// Base of every data model: typed values by name, readable and writable from any thread, and a hand-over to
// the release pool that can wait until a worker has finished making models.
//
// Factories end as everywhere: `model->autorelease(); return model;`.
class ModelBase : public engine::Ref {
public:
    ModelBase() = default;
    ModelBase(const ModelBase&) = delete;
    ModelBase& operator=(const ModelBase&) = delete;

    static ModelBase* create();

    // The first value of a name fixes its type; `const char*` counts as text. Another type ends the process.
    // A name without a value reads as zero, false, null or "".
    template <class T>
    void setValue(std::string_view key, T value);
    // As `const char*` the text stays valid until it is set again.
    template <class T>
    T getValue(std::string_view key) const;

    // While a pause is open, models of all threads wait instead of going to the release pool. Open one before
    // a worker starts to make models, and close it when the models are held by somebody. Pauses nest. Any
    // thread.
    static void pauseAutoRelease();
    static void resumeAutorelease();
    engine::Ref* autorelease() override;

    // The listeners hear of it in the next frame; the data must stay valid until then. Any thread.
    static void dispatchCustomEvent(const std::string& name, void* userData = nullptr);

protected:
    mutable std::recursive_mutex lock;  // of the values
    ModelValues values;

    [[noreturn]] static void incorrectType(std::string_view key);

    // Models that wait for the end of a pause, in the order of their hand-over.
    static std::vector<ModelBase*>& pendingAutoreleasePool();
    static std::atomic<int> pendingAutoreleaseCount;  // open pauses

private:
    template <class T>
    using Stored =
        std::conditional_t<std::is_same_v<T, const char*> || std::is_same_v<T, char*>, std::string, T>;

    class pendingAutoreleaseLock;
};

template <class T>
void ModelBase::setValue(std::string_view key, T value) {
    std::lock_guard guard(lock);
    values.set<Stored<T>>(key, std::move(value), incorrectType);
}

template <class T>
T ModelBase::getValue(std::string_view key) const {
    std::lock_guard guard(lock);
    const Stored<T>* value = values.find<Stored<T>>(key, incorrectType);
    if constexpr (std::is_same_v<T, const char*>) {
        return value ? value->c_str() : "";
    } else {
        return value ? *value : T();
    }
}

}  // namespace Quorvane
