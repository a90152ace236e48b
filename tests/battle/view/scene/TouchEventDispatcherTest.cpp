/*
 * Checks what the shared dispatcher does when receivers join, leave or die while it is calling
 * them, and which handlers it picks with and without a value. Receivers append to one global
 * string, which the trigger helper clears first, so an expected text is the exact call order.
 * Registrations must end with their receivers, since both tests use the same dispatcher and the
 * Enemy event.
 */
#include "Classes/Battle/View/Scene/TouchEventDispatcher.h"
#include "platform/engine/base/Value.h"

#include <gtest/gtest.h>

#include <functional>
#include <memory>
#include <string>

using namespace Battle;

namespace {

using Id = BattleTouchEventId;

std::string heard;

class Receiver : public ITouchEventDelegate {
public:
    explicit Receiver(const char* name) : name(name) {}
    void onTap(Ref*) {
        heard += name;
        if (then) then();
    }
    void onValue(Ref*, const Value& value) { heard += name + std::to_string(value.asInt()); }

    std::string name;
    std::function<void()> then;
};

std::string trigger(Id id) {
    heard.clear();
    TouchEventDispatcher::getInstance()->triggerTouch(id, nullptr);
    return heard;
}

TEST(TouchEventDispatcherTest, ReceiversMayComeAndGoDuringACall) {
    auto* dispatcher = TouchEventDispatcher::getInstance();
    Receiver a("a"), late("z");
    auto b = std::make_unique<Receiver>("b");
    for (Receiver* receiver : {&a, b.get(), &a})
        dispatcher->addDelegate(Id::Skip, receiver, &Receiver::onTap);
    dispatcher->addDelegate(Id::Enemy, &a, &Receiver::onTap);
    EXPECT_EQ(trigger(Id::Skip), "aba");
    // Runs inside a's first call, so the text stops at "a": the destroyed b, the second
    // registration of a and the newly added late are all passed over. The next trigger reaches
    // only late.
    a.then = [&] {
        b = nullptr;
        dispatcher->removeDelegate(Id::Skip, &a);
        dispatcher->addDelegate(Id::Skip, &late, &Receiver::onTap);
    };
    EXPECT_EQ(trigger(Id::Skip), "a");
    a.then = nullptr;
    EXPECT_EQ(trigger(Id::Skip), "z");
    EXPECT_EQ(trigger(Id::Enemy), "a") << "it left the other event only";
}

TEST(TouchEventDispatcherTest, AValueReachesThoseWhoTakeOne) {
    auto* dispatcher = TouchEventDispatcher::getInstance();
    Receiver plain("p"), withValue("v");
    dispatcher->addDelegate(Id::Enemy, &plain, &Receiver::onTap);
    dispatcher->addDelegate(Id::Enemy, &withValue, &Receiver::onValue);
    EXPECT_EQ(trigger(Id::Enemy), "p");
    heard.clear();
    // With a value only the onValue handler answers, giving "v3"; without one only onTap does.
    dispatcher->triggerTouch(Id::Enemy, nullptr, Value(3));
    EXPECT_EQ(heard, "v3");
}

}  // namespace
