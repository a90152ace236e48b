#include "platform/android/JavaThread.h"

#include "platform/engine/base/Log.h"

#include <atomic>
#include <cstdlib>
#include <mutex>

namespace engine {
namespace {

constexpr std::uint32_t kGlobalOwner = 0;

std::uint32_t nextOwner() {
    static std::atomic<std::uint32_t> last{kGlobalOwner};
    return (++last & 0xffff) ? last & 0xffff : ++last & 0xffff;
}

struct GlobalReferences {
    std::mutex mutex;
    ReferenceTable table{kGlobalOwner};
};

GlobalReferences& globals() {
    static GlobalReferences& instance = *new GlobalReferences;
    return instance;
}

// Plain data, so that the game's static objects can still attach after the thread's own objects are gone.
thread_local JavaThread* currentThread = nullptr;

}  // namespace

// A reference is a number: 4 bits unused, 20 bits slot, 16 bits generation, 16 bits owner.
jobject ReferenceTable::add(JavaReference object) {
    if (!object) return nullptr;
    std::size_t index = slots.size();
    if (free.empty()) {
        slots.emplace_back();
    } else {
        index = free.back();
        free.pop_back();
    }
    slots[index].object = std::move(object);
    std::uint64_t number =
        (std::uint64_t(owner) << 40) | (std::uint64_t(slots[index].generation) << 24) | (index << 4);
    return reinterpret_cast<jobject>(number);
}

std::uint32_t ReferenceTable::ownerOf(jobject reference) {
    return static_cast<std::uint32_t>(reinterpret_cast<std::uint64_t>(reference) >> 40);
}

std::size_t ReferenceTable::indexOf(jobject reference) const {
    auto number = reinterpret_cast<std::uint64_t>(reference);
    std::size_t index = (number >> 4) & 0xfffff;
    if (ownerOf(reference) != owner) javaMistake("a local reference is used on another thread");
    if (index >= slots.size() || slots[index].generation != ((number >> 24) & 0xffff)) {
        javaMistake("a reference is used after it was given back");
    }
    return index;
}

const JavaReference& ReferenceTable::get(jobject reference) const {
    return slots[indexOf(reference)].object;
}

void ReferenceTable::remove(jobject reference) {
    std::size_t index = indexOf(reference);
    slots[index].object = nullptr;
    if (++slots[index].generation == 0) slots[index].generation = 1;
    free.push_back(index);
}

std::vector<bool> ReferenceTable::openFrame() const {
    std::vector<bool> used(slots.size());
    for (std::size_t i = 0; i < slots.size(); ++i) used[i] = slots[i].object != nullptr;
    return used;
}

void ReferenceTable::closeFrame(const std::vector<bool>& usedBefore) {
    for (std::size_t i = 0; i < slots.size(); ++i) {
        if (!slots[i].object || (i < usedBefore.size() && usedBefore[i])) continue;
        slots[i].object = nullptr;
        if (++slots[i].generation == 0) slots[i].generation = 1;
        free.push_back(i);
    }
}

JavaThread::JavaThread() : JNIEnv{&javaFunctions()}, locals(nextOwner()) {}

JavaThread* JavaThread::current() {
    return currentThread;
}

JavaThread* JavaThread::attach() {
    if (!currentThread) currentThread = new JavaThread;
    return currentThread;
}

void JavaThread::detach() {
    delete currentThread;
    currentThread = nullptr;
}

JavaReference JavaThread::resolve(jobject reference) const {
    if (!reference) return nullptr;
    if (ReferenceTable::ownerOf(reference) != kGlobalOwner) return locals.get(reference);
    std::lock_guard<std::mutex> lock(globals().mutex);
    return globals().table.get(reference);
}

jobject addGlobalReference(JavaReference object) {
    std::lock_guard<std::mutex> lock(globals().mutex);
    return globals().table.add(std::move(object));
}

void removeGlobalReference(jobject reference) {
    std::lock_guard<std::mutex> lock(globals().mutex);
    globals().table.remove(reference);
}

void javaMistake(const std::string& text) {
    log(LogPriority::error, "JNI", "%s", text.c_str());
    std::abort();
}

}  // namespace engine
