/*
 * Exercises the JNI layer itself: values crossing both ways, class lookup on threads, pending
 * exceptions, attaching and the release of local references. Tests define methods on a helper
 * class in the host, call them through bridge() or raw JNI, and compare what arrived and what came
 * back. After a fixture test no local reference may be left, so those that raw JNI calls create
 * have to be deleted by the test.
 */
#include "platform/android/AndroidHost.h"
#include "platform/android/JavaThread.h"
#include "tests/platform/android/Bridge.h"
#include "tests/support/AppBox.h"

#include <stdexcept>
#include <thread>

using engine::AndroidHost;
using engine::Arguments;
using engine::Jni;
using engine::JniMethod;

namespace {

const std::string kTest = "jp/morrowick/Quorvane/TestHelper";

class JniTest : public testing::Test {
protected:
    AppBox app;
    AndroidHost& host = AndroidHost::getInstance();

    // Classes are kept when the library is loaded, so this one has to be there by then, and again.
    JniTest() {
        host.define(kTest, "isThere", "()Z", [](const Arguments&) { return true; });
        // Has to live until load() returns, as it makes that call count as one from Java, where
        // the application's classes can be found.
        const engine::JavaIsCalling now;
        Jni::load(Jni::vm(), {kTest});
    }
    void TearDown() override { EXPECT_EQ(Jni::liveLocalReferences(), 0u); }
};

TEST_F(JniTest, EveryKindOfValueCrosses) {
    Arguments seen;
    host.define(kTest, "mix", "(ZIJFDLjava/lang/String;[B)Ljava/lang/String;", [&](const Arguments& a) {
        // A copy, since the arguments are checked after the call has ended.
        seen = a;
        return Value("答え😀");
    });
    // The length is given because the text would otherwise end at the zero byte. The emoji lies
    // beyond 16 bits, where JNI's modified UTF-8 differs from the usual form, so a missing
    // conversion would show.
    std::string bytes("a\0b", 3), name = "名前😀";
    // 1 << 40 doesn't fit into 32 bits, so a long that was cut down to an int on the way would
    // show.
    EXPECT_EQ(bridge<std::string>("TestHelper", "mix", "(ZIJFDLjava/lang/String;[B)Ljava/lang/String;", true,
                                  -7, jlong(1) << 40, 0.5f, 0.25, name, Bytes{bytes}),
              "答え😀");
    ASSERT_EQ(seen.size(), 7u);
    EXPECT_TRUE(seen[0].asBool());
    EXPECT_EQ(seen[1].asInt(), -7);
    EXPECT_EQ(seen[2].asLong(), 1LL << 40);
    EXPECT_EQ(seen[3].asFloat(), 0.5f);
    EXPECT_EQ(seen[4].asDouble(), 0.25);
    EXPECT_EQ(seen[5].asString(), name);
    EXPECT_EQ(seen[6].asString(), bytes);
}

// On a device nobody finds the application's classes on a thread that C++ has attached.
TEST_F(JniTest, WorkersCallTheClassesThatWereKept) {
    host.define(kTest, "echo", "(Ljava/lang/String;)Ljava/lang/String;",
                [](const Arguments& a) { return Value(a[0].asString() + "🦊"); });
    std::thread([&] {
        JNIEnv* env = Jni::env();
        // The worker can't look the class up, and the failed lookup leaves an exception pending
        // that must be cleared before the next JNI call. System classes are still found. bridge()
        // works all the same because load() has kept the helper class.
        EXPECT_FALSE(env->FindClass(kTest.c_str()));
        env->ExceptionClear();
        jclass list = env->FindClass("java/util/ArrayList");
        EXPECT_TRUE(list);
        env->DeleteLocalRef(list);
        EXPECT_EQ(
            bridge<std::string>("TestHelper", "echo", "(Ljava/lang/String;)Ljava/lang/String;", "A🦊"),
            "A🦊🦊");
        EXPECT_EQ(Jni::liveLocalReferences(), 0u);
    }).join();
}

TEST_F(JniTest, WhatIsNoRightTextStillCrosses) {
    JNIEnv* env = Jni::env();
    // The literal is split because b is a hex digit and would be read as part of the escape before
    // it. The byte ff and the broken sequence e7 ad turn into one question mark for each byte, and
    // the text after them stays intact.
    EXPECT_EQ(Jni::takeText(env, Jni::newText(env,
                                              "a\xff\xe7\xad"
                                              "b答")),
              "a???b答");
    EXPECT_EQ(Jni::takeText(env, Jni::newText(env, "")), "");
}

TEST_F(JniTest, OverloadsAreToldApartAndMethodsComeAndGo) {
    host.define(kTest, "size", "(I)I", [](const Arguments&) { return 1; });
    host.define(kTest, "size", "(F)I", [](const Arguments&) { return 2; });
    EXPECT_EQ(bridge<int>("TestHelper", "size", "(I)I", 5), 1);
    EXPECT_EQ(bridge<int>("TestHelper", "size", "(F)I", 5.0f), 2);

    // Name and signature together pick a method, so removing the int form leaves the float form
    // callable.
    host.remove(kTest, "size", "(I)I");
    JniMethod removed, unknownClass;
    EXPECT_FALSE(Jni::findStaticMethod(removed, kTest.c_str(), "size", "(I)I"));
    EXPECT_FALSE(Jni::findStaticMethod(unknownClass, "no/such/Helper", "size", "(I)I"));
    // JNI raises an exception for a missing class or method. The lookup has to clear it and report
    // false, or the next call would run with it pending.
    EXPECT_FALSE(Jni::env()->ExceptionCheck());
    EXPECT_EQ(bridge<int>("TestHelper", "size", "(F)I", 5.0f), 2);
}

TEST_F(JniTest, AnErrorOfTheHostIsAPendingExceptionUntilTheCallsEnd) {
    // The lambda does nothing but throw, so its return type has to be written out; it would be
    // void otherwise.
    host.define(kTest, "fail", "()I", [](const Arguments&) -> Value { throw std::runtime_error("broken"); });
    {
        JniMethod m;
        ASSERT_TRUE(Jni::findStaticMethod(m, kTest.c_str(), "fail", "()I"));
        // The C++ exception doesn't come through the JNI call: the call returns 0 and leaves a
        // Java exception pending. That one is gone once m leaves the inner block, which is why the
        // block is there.
        EXPECT_EQ(m.env->CallStaticIntMethod(m.cls, m.id), 0);
        EXPECT_TRUE(m.env->ExceptionCheck());
    }
    EXPECT_FALSE(Jni::env()->ExceptionCheck());
}

// As the game hands a map of values to the attribution service.
TEST_F(JniTest, MapsListsAndBoxedNumbersAreBuiltThroughTheirJavaClasses) {
    ValueMap seen;
    host.define(kTest, "send", "(Ljava/util/Map;)V", [&](const Arguments& a) {
        seen = a[0].asMap();
        return Value();
    });
    JNIEnv* env = Jni::env();
    std::vector<jobject> references;
    // Notes a local reference for deletion and passes it on with its own type, so it can be
    // wrapped around a call.
    auto keep = [&](auto reference) {
        references.push_back(reference);
        return reference;
    };
    jclass mapClass = keep(env->FindClass("java/util/HashMap"));
    jclass listClass = keep(env->FindClass("java/util/ArrayList"));
    jclass integerClass = keep(env->FindClass("java/lang/Integer"));
    jobject map = keep(env->NewObject(mapClass, env->GetMethodID(mapClass, "<init>", "(I)V"), 2));
    jobject list = keep(env->NewObject(listClass, env->GetMethodID(listClass, "<init>", "()V")));
    jmethodID put =
        env->GetMethodID(mapClass, "put", "(Ljava/lang/Object;Ljava/lang/Object;)Ljava/lang/Object;");
    jobject seven = keep(env->CallStaticObjectMethod(
        integerClass, env->GetStaticMethodID(integerClass, "valueOf", "(I)Ljava/lang/Integer;"), 7));
    // put() returns the former value of the key, null for a new one, so there is no result to
    // delete.
    env->CallObjectMethod(map, put, keep(Jni::newText(env, "list")), list);
    env->CallObjectMethod(map, put, keep(Jni::newText(env, "seven")), seven);
    // The map holds the list itself: what is added later is in it too.
    EXPECT_TRUE(
        env->CallBooleanMethod(list, env->GetMethodID(listClass, "add", "(Ljava/lang/Object;)Z"), seven));
    {
        JniMethod m;
        ASSERT_TRUE(Jni::findStaticMethod(m, kTest.c_str(), "send", "(Ljava/util/Map;)V"));
        env->CallStaticVoidMethod(m.cls, m.id, map);
    }
    // The map has to stay alive until the call is over. seen holds converted values and can be
    // read after this.
    for (jobject reference : references) env->DeleteLocalRef(reference);
    EXPECT_EQ(seen, (ValueMap{{"list", ValueVector{7}}, {"seven", 7}}));
}

TEST_F(JniTest, ThreadsAttachAndDetach) {
    // Attaches this thread, which has to stay attached when the worker detaches; the last line
    // checks that.
    Jni::env();
    std::thread([&] {
        JavaVM* vm = Jni::vm();
        void* env = nullptr;
        EXPECT_EQ(vm->GetEnv(&env, JNI_VERSION_1_4), JNI_EDETACHED);
        JNIEnv* attached = nullptr;
        ASSERT_EQ(vm->AttachCurrentThread(&attached, nullptr), JNI_OK);
        EXPECT_EQ(vm->GetEnv(&env, JNI_VERSION_1_4), JNI_OK);
        EXPECT_EQ(env, attached);
        // bridge() uses the attachment it finds and leaves undoing it to DetachCurrentThread()
        // below.
        EXPECT_EQ(bridge<int>("NetworkHelper", "getNetworkStatus", "()I"), 2);
        EXPECT_EQ(vm->DetachCurrentThread(), JNI_OK);
        EXPECT_EQ(vm->GetEnv(&env, JNI_VERSION_1_4), JNI_EDETACHED);
        bridge<int>("NetworkHelper", "getNetworkStatus",
                    "()I");  // attaches again, and leaves that to the layer
    }).join();
    void* env = nullptr;
    EXPECT_EQ(Jni::vm()->GetEnv(&env, JNI_VERSION_1_4), JNI_OK);
}

// Without a box: the processes that end here would leave its folder behind.
TEST(JniMistakeTest, EndsTheProcess) {
    // Starts the program afresh for a death check instead of just forking, which copes better with
    // other running threads.
    testing::GTEST_FLAG(death_test_style) = "threadsafe";
    AndroidHost::getInstance();
    jstring text = Jni::newText(Jni::env(), "once");
    Jni::env()->DeleteLocalRef(text);
    // The second return is the mistake. It happens in a child process, so this one goes on to the
    // next check.
    EXPECT_DEATH(Jni::env()->DeleteLocalRef(text), "after it was given back");
    EXPECT_DEATH(Jni::env()->GetVersion(), "isn't provided");
}

TEST_F(JniTest, NativeMethodsOfTheGameAreCalledByName) {
    nativeCalls().clear();
    engine::StoreProduct product;
    product.title = "12 bits";
    product.price = 1.99;
    host.callNative("jp/morrowick/Quorvane/PurchaseHelper", "successRequestProducts",
                    std::vector<engine::StoreProduct>{product});
    EXPECT_THAT(nativeCalls(), testing::ElementsAre("products 12 bits=1.99"));
    EXPECT_EQ(host.callNative<std::string>("jp/morrowick/Quorvane/App", "getAppVer"), "7.10");
    // Class and method name make up the exported symbol, with underscores for the slashes. If
    // there is no such symbol, the call is logged and the program goes on.
    host.callNative("jp/morrowick/Quorvane/App", "noSuchMethod", 5);
    EXPECT_TRUE(app.logged("doesn't export Java_jp_morrowick_Quorvane_App_noSuchMethod"));
}

}  // namespace
