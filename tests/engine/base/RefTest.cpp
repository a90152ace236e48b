/*
 * Checks who holds a reference and when an object dies, for the release pool, the containers and
 * the two pointer types. Mortal objects report their death through a callback, and the tests
 * compare the order of deaths or what the callback saw; elsewhere the reference count is read
 * directly. A new object starts with one reference, which a test passes on by adopt or
 * autorelease, or gives up with release.
 */
#include "platform/engine/base/Map.h"
#include "platform/engine/base/Ref.h"
#include "platform/engine/base/RefPtr.h"
#include "platform/engine/base/ReleasePool.h"
#include "platform/engine/base/Vector.h"
#include "platform/engine/base/WeakPtr.h"

#include <functional>
#include <thread>

using engine::Map;
using engine::Ref;
using engine::RefPtr;
using engine::ReleasePool;
using engine::Vector;

namespace {

// Calls a function when it dies.
struct Mortal : Ref {
    explicit Mortal(std::function<void()> atEnd) : atEnd(std::move(atEnd)) {}
    ~Mortal() override { atEnd(); }
    std::function<void()> atEnd;
};

struct ReleasePoolTest : testing::Test {
    // The pool outlives a single test, so leftovers are released before the counting starts.
    ReleasePoolTest() { ReleasePool::drainUntilEmpty(); }

    std::string deaths;
    // The caller owns the one reference of the new object and has to hand it over.
    Mortal* mortal(char name) {
        return new Mortal([this, name] { deaths += name; });
    }
};

}  // namespace

TEST_F(ReleasePoolTest, ReleasesOnceForEachHandOverAndInThatOrder) {
    Mortal* twice = mortal('t');
    // With two references and two hand-overs, the first release leaves the object alive. The drain
    // goes t, a, t, b, so the deaths read "atb".
    twice->retain();
    twice->autorelease();
    mortal('a')->autorelease();
    twice->autorelease();
    mortal('b')->autorelease();
    EXPECT_EQ(deaths, "");
    ReleasePool::drain();
    EXPECT_EQ(deaths, "atb");
}

TEST_F(ReleasePoolTest, WhatADestructorHandsOverWaitsForTheNextDrain) {
    (new Mortal([this] { mortal('x')->autorelease(); }))->autorelease();
    // The first drain destroys the outer object, whose destructor hands over "x". That one must
    // not be released in the same round.
    ReleasePool::drain();
    EXPECT_EQ(deaths, "");
    ReleasePool::drain();
    EXPECT_EQ(deaths, "x");
}

TEST_F(ReleasePoolTest, AWorkersObjectsLiveUntilItHasEnded) {
    // Keeps the worker alive during the first drain: it sets 1 after its hand-over and then waits
    // for 2.
    std::atomic<int> step{0};
    std::thread worker([&] {
        mortal('w')->autorelease();
        step = 1;
        while (step == 1) std::this_thread::yield();
    });
    while (step == 0) std::this_thread::yield();
    ReleasePool::drain();
    EXPECT_EQ(deaths, "");
    step = 2;
    worker.join();
    ReleasePool::drain();
    EXPECT_EQ(deaths, "w");
}

TEST(VectorTest, HoldsOneReferenceForEachPlaceInEachCopy) {
    RefPtr<Ref> object = RefPtr<Ref>::adopt(new Ref);
    Vector<Ref*> list{object, nullptr, object};
    EXPECT_EQ(object->getReferenceCount(), 3u);
    Vector<Ref*> copy = list;
    EXPECT_EQ(object->getReferenceCount(), 5u);
    // The two references that the list held are released and those of the copy move over, so 5
    // becomes 3.
    list = std::move(copy);
    EXPECT_EQ(object->getReferenceCount(), 3u);
    // Sorting by address moves the elements without changing the count, and brings the null
    // pointer to the front.
    std::stable_sort(list.begin(), list.end());
    EXPECT_EQ(object->getReferenceCount(), 3u);
    EXPECT_EQ(list.getIndex(nullptr), 0);
    // Removes only one of the two places; replace then clears the other, which leaves two null
    // places and the test's own reference.
    list.eraseObject(object);
    list.replace(1, nullptr);
    EXPECT_EQ(object->getReferenceCount(), 1u);
    list.pushBack(object);
    list.insert(0, object);
    EXPECT_EQ(list.size(), 4u);
    // The list is object, null, null, object here; the range takes the first three and popBack the
    // last.
    list.erase(list.begin(), list.begin() + 3);
    list.popBack();
    EXPECT_EQ(object->getReferenceCount(), 1u);
}

TEST(VectorTest, AnElementHasLeftTheListWhenItsDestructorRuns) {
    Vector<Mortal*> list;
    std::vector<std::size_t> sizes;
    auto add = [&] {
        list.pushBack(RefPtr<Mortal>::adopt(new Mortal([&] { sizes.push_back(list.size()); })));
    };
    for (int i = 0; i < 6; ++i) add();
    list.erase(list.begin());
    list.popBack();
    list.erase(list.begin(), list.begin() + 1);
    // Replacing keeps the place, so the size stays 3. Of the three places left, two hold objects,
    // and clear must show both an empty list.
    list.replace(0, nullptr);
    list.clear();
    EXPECT_EQ(sizes, (std::vector<std::size_t>{5, 4, 3, 3, 0, 0}));
}

TEST(MapTest, AnInsertReplacesTheKeysEarlierElement) {
    std::string deaths;
    Map<int, Mortal*> map;
    auto put = [&](int key, char name) {
        map.insert(key, RefPtr<Mortal>::adopt(new Mortal([&deaths, name] { deaths += name; })));
    };
    put(2, 'b');
    put(1, 'a');
    put(2, 'c');
    EXPECT_EQ(deaths, "b");
    Map<int, Mortal*> copy = map;
    // The copy still holds "c", so it dies only when the copy is overwritten.
    map.erase(2);
    EXPECT_EQ(map.at(2), nullptr);
    EXPECT_EQ(deaths, "b");
    copy = map;
    EXPECT_EQ(deaths, "bc");
    EXPECT_EQ(copy.begin()->first, 1);
}

TEST(RefPtrTest, LetsGoLastAndTakesRelatedPointers) {
    RefPtr<Mortal> pointer;
    bool sawOld = true;
    // Starting from true, the flag turns false only if the callback runs and finds the pointer
    // already null.
    pointer = RefPtr<Mortal>::adopt(new Mortal([&] { sawOld = pointer != nullptr; }));
    pointer.reset();
    EXPECT_FALSE(sawOld);

    pointer = RefPtr<Mortal>::adopt(new Mortal([] {}));
    RefPtr<Ref> base = pointer;
    base = pointer;
    RefPtr<Ref> same = base;
    // The move drops one of three references, leaving those of pointer and same.
    same = std::move(base);
    EXPECT_EQ(pointer->getReferenceCount(), 2u);
    // Assigning its own object must not release the last reference before taking the new one.
    pointer = pointer.get();
    EXPECT_EQ(pointer->getReferenceCount(), 2u);
}

TEST(WeakPtrTest, ForgetsAnObjectThatDies) {
    Ref* object = new Ref;
    engine::WeakPtr<Ref> first = object, second = object, copy = first;
    EXPECT_EQ(copy.get(), object);
    object->release();
    EXPECT_EQ(first.get(), nullptr);
    EXPECT_EQ(copy.get(), nullptr);
    // One at the same address is another one.
    RefPtr<Ref> next = RefPtr<Ref>::adopt(new Ref);
    engine::WeakPtr<Ref> third = next.get();
    // The new object may get the old address, so a weak pointer cannot go by the address alone.
    EXPECT_EQ(second.get(), nullptr);
    EXPECT_EQ(third.get(), next.get());
}
