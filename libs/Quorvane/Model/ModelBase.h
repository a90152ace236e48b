#pragma once

#include "platform/engine/base/Ref.h"

#include <atomic>
#include <functional>
#include <map>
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
    ~ModelBase() override;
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
    struct IValue {
        explicit IValue(const void* type) : type(type) {}
        virtual ~IValue() = default;
        const void* const type;
    };
    template <class T>
    struct TypedValue : IValue {
        explicit TypedValue(T value) : IValue(&tag), value(std::move(value)) {}
        T value;
        static constexpr char tag = 0;  // its address names the type
    };
    using Values = std::map<std::string, IValue*, std::less<>>;

    // To look up whether a name has a value, hold the lock.
    mutable std::recursive_mutex lock;
    Values values;

    // Models that wait for the end of a pause, in the order of their hand-over.
    static std::vector<ModelBase*>& pendingAutoreleasePool();
    static std::atomic<int> pendingAutoreleaseCount;  // open pauses

private:
    template <class T>
    using Stored =
        std::conditional_t<std::is_same_v<T, const char*> || std::is_same_v<T, char*>, std::string, T>;

    class pendingAutoreleaseLock;

    [[noreturn]] static void incorrectType(std::string_view key);
};

template <class T>
void ModelBase::setValue(std::string_view key, T value) {
    using Cell = TypedValue<Stored<T>>;
    std::lock_guard guard(lock);
    auto found = values.lower_bound(key);
    if (found == values.end() || found->first != key) {
        values.emplace_hint(found, key, new Cell(std::move(value)));
        return;
    }
    if (found->second->type != &Cell::tag) incorrectType(key);
    static_cast<Cell*>(found->second)->value = std::move(value);
}

template <class T>
T ModelBase::getValue(std::string_view key) const {
    using Cell = TypedValue<Stored<T>>;
    std::lock_guard guard(lock);
    auto found = values.find(key);
    if (found == values.end()) {
        if constexpr (std::is_same_v<T, const char*>) return "";
        return T();
    }
    if (found->second->type != &Cell::tag) incorrectType(key);
    if constexpr (std::is_same_v<T, const char*>) {
        return static_cast<Cell*>(found->second)->value.c_str();
    } else {
        return static_cast<Cell*>(found->second)->value;
    }
}

}  // namespace Quorvane
