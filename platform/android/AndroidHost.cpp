/*
 * Answers the game's calls to Java with native handlers and carries work back into the game
 * through the scheduler. define() wraps a handler so that Java arguments become plain Values and
 * its result becomes a Java value again. Work given to post() holds the flag of the run it was
 * posted in; end() sets that flag, and reset() then puts a fresh one in place. start() has to come
 * before the game changes its time zone, since timeDifference() rests on the offset read there.
 */
#include "platform/android/AndroidHost.h"

#include "platform/android/CrashFile.h"
#include "platform/android/Desktop.h"
#include "platform/android/HostMethods.h"
#include "platform/android/HostRecords.h"
#include "platform/android/Http.h"
#include "platform/android/JavaMethods.h"
#include "platform/android/JavaThread.h"
#include "platform/engine/base/Clock.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <dlfcn.h>

#include <cstdlib>
#include <ctime>

namespace engine {
namespace {

constexpr int kGameZone = 9 * 3600;  // the game counts in Japanese time

}  // namespace

AndroidHost& AndroidHost::getInstance() {
    // Never deleted: handlers keep a reference to the host, and threads may still use it while the
    // process exits.
    static AndroidHost& instance = *new AndroidHost;
    return instance;
}

AndroidHost::AndroidHost()
    : hostRecords(std::make_unique<HostRecords>()), crashes(std::make_unique<CrashFile>()) {
    javaMethods::defineLibrary();
    // The host is passed along because getInstance() can't be called yet: its static is still
    // being initialized by this constructor.
    defineHostMethods(*this);
    run = std::make_shared<std::atomic<bool>>(false);
    // As a device does with the game's library.
    const JavaIsCalling now;
    using OnLoad = jint (*)(JavaVM*, void*);
    // Searches the whole process, so a JNI_OnLoad linked into the program is found if it is
    // exported. Otherwise Jni gets the machine directly.
    if (auto onLoad = reinterpret_cast<OnLoad>(dlsym(RTLD_DEFAULT, "JNI_OnLoad"))) {
        onLoad(builtInMachine(), nullptr);
    } else {
        Jni::load(builtInMachine(), {});
    }
}

AndroidHost::~AndroidHost() = default;

void AndroidHost::start() {
    if (started) return;
    started = true;
    std::time_t now = std::time(nullptr);
    std::tm local{};
    localtime_r(&now, &local);
    // Seconds east of UTC, with summer time if it applies at this moment.
    utcOffset = static_cast<int>(local.tm_gmtoff);
    // Without TZ the zone stays without a value, which is not the same as a TZ that is set but
    // empty.
    if (const char* named = std::getenv("TZ")) zone = named;
    prepareHttp();
}

void AndroidHost::launch() {
    callNative(helper("CricketAudioHelper"), "initLibrary", nullptr);
}

void AndroidHost::becameActive() {
    if (Director::getInstance()->getRunningScene())
        callNative(helper("App"), "notifyApplicationDidBecomeActive");
}

void AndroidHost::remind() {
    if (!desktop::isThere()) return;
    for (const HostRecords::Notification& due : hostRecords->takeDueNotifications(systemTime()))
        desktop::notify(due.text);
}

void AndroidHost::end() {
    *currentRun() = true;
    crashes->close();
}

void AndroidHost::reset() {
    end();
    {
        std::lock_guard<std::mutex> lock(runMutex);
        // A new flag, not the old one set back to false: functions still queued hold the old one
        // and must stay dropped.
        run = std::make_shared<std::atomic<bool>>(false);
    }
    hostSettings = {};
    hostRecords->clear();
    defineHostMethods(*this);
}

void AndroidHost::define(const std::string& className, const std::string& method,
                         const std::string& signature, Handler handler) {
    // What follows the ')': "V" for "(I)V", the full class descriptor for a text.
    std::string result = signature.substr(signature.find(')') + 1);
    javaMethods::define(className, method, signature, true,
                        [handler = std::move(handler), result](JavaObject*, const JavaArguments& given) {
                            Arguments arguments;
                            arguments.reserve(given.size());
                            for (const JavaReference& argument : given)
                                arguments.push_back(toValue(argument));
                            Value value = handler(arguments);
                            // One letter means a primitive type or void. Classes and arrays have
                            // longer descriptors, which the conversion needs to choose the Java
                            // type.
                            if (result.size() == 1) return javaNumber("", std::move(value));
                            return fromValue(value, result);
                        });
}

void AndroidHost::remove(const std::string& className, const std::string& method,
                         const std::string& signature) {
    javaMethods::remove(className, method, signature);
}

AndroidHost::Ended AndroidHost::currentRun() const {
    // Guards the pointer, which reset() exchanges; the flag behind it is atomic by itself.
    std::lock_guard<std::mutex> lock(runMutex);
    return run;
}

void AndroidHost::post(std::function<void()> function) {
    Ended ended = currentRun();
    if (*ended) return;
    // The flag is looked at again when the scheduler gets here, as the run may have ended since
    // the function was posted.
    Director::getInstance()->getScheduler()->post([function = std::move(function), ended = std::move(ended)] {
        if (!*ended) function();
    });
}

int AndroidHost::timeDifference() const {
    // For a player at UTC+1 this is 3600 - 32400 = -28800: eight hours behind the game.
    return utcOffset - kGameZone;
}

}  // namespace engine
