#pragma once

#include "platform/android/NativeCall.h"
#include "platform/engine/base/Value.h"

#include <atomic>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

namespace engine {

class CrashFile;
class HostRecords;

// A Java method's arguments as plain values: texts and byte arrays as text, arrays and lists as vectors, maps
// and bundles as maps. The result travels back the same way; the method's signature tells a text from bytes.
using Arguments = ValueVector;

struct HostSettings {
    std::string country;         // "": as the locale says, and of no telephone
    std::string picturesFolder;  // for what is shared; "": as the desktop says
    // What the device tells by itself, in the player's language. None: in English, as it stands.
    std::function<std::string(const std::string& english)> translate;
    std::string userAgent = "Linux";
    std::string linkScheme = "com.morrowick.tessarune";  // links of this kind come back to the game
    double connectTimeout = 10;                          // seconds without a connection
    double stallTimeout = 20;                            // seconds without data
    double postStallTimeout = 10;                        // the same for posts: the player waits for them
    // An answer arrives no sooner than so many seconds of frame time after its request.
    double answerDelay = 0;
    // It arrives exactly then: the frame waits for the network. Whole flows run the same in every test.
    bool waitsForAnswers = false;
};

// The Java side of the application: the static methods that the game's bridges call, and the way back into
// the game's exported functions.
//
//     host.define("jp/morrowick/Quorvane/NetworkHelper", "getNetworkStatus", "()I",
//                 [](const Arguments&) { return Value(2); });
class AndroidHost {
public:
    using Handler = std::function<Value(const Arguments&)>;

    static AndroidHost& getInstance();

    // Before anything of the game runs: reads the time zone, which the game changes at its launch, and
    // prepares network transfers, the game's own included. The first call counts.
    void start();
    // When director and scheduler exist, just before the application's launch handler.
    void launch();
    // After each return to the foreground.
    void becameActive();
    // Each frame: the game's reminders that are due go to the desktop, if there is one.
    void remind();
    // No transfer is going on afterwards, and no answer arrives.
    void end();

    // At any time, from any thread. Handlers run on the caller's thread.
    void define(const std::string& className, const std::string& method, const std::string& signature,
                Handler handler);
    void remove(const std::string& className, const std::string& method, const std::string& signature);

    // Calls a native method that the game exports, on this thread. Texts, numbers, booleans, lists of texts
    // and lists of store products can be passed; std::string is a possible result.
    template <class Result = void, class... Given>
    Result callNative(const std::string& className, const std::string& method, const Given&... arguments) {
        return NativeCall(className, method).call<Result>(arguments...);
    }
    // The same on the main thread, in a later frame.
    template <class... Given>
    void postNative(const std::string& className, const std::string& method, Given... arguments) {
        post([=] { callNative(className, method, arguments...); });
    }

    // True once the run has ended: what was started in it stops, and what it posted is dropped.
    using Ended = std::shared_ptr<std::atomic<bool>>;
    Ended currentRun() const;
    void post(std::function<void()> function);

    // A link of the game's own kind, from the command line or a web page. False when it is another link.
    bool openLink(const std::string& url);

    int timeDifference() const;  // seconds from the game's time zone to the player's
    const std::optional<std::string>& playersZone() const { return zone; }  // the variable TZ before the game
    HostSettings& settings() { return hostSettings; }
    HostRecords& records() { return *hostRecords; }
    CrashFile& crashFile() { return *crashes; }

    // For tests: every method as at the start, default settings, nothing recorded, no transfer.
    void reset();

private:
    AndroidHost();
    ~AndroidHost();

    HostSettings hostSettings;
    std::unique_ptr<HostRecords> hostRecords;
    std::unique_ptr<CrashFile> crashes;
    int utcOffset = 0;
    std::optional<std::string> zone;
    bool started = false;
    mutable std::mutex runMutex;
    Ended run;
};

}  // namespace engine
