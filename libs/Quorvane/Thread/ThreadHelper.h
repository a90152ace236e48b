#pragma once

#include <functional>
#include <list>
#include <string>

namespace Quorvane {

// Named background tasks. One task of a name runs at a time; others of that name wait in a line, first in,
// first out, whatever scene runs. Names are the caller's, as "TitleKeeper::successGetUnitList".
//
// A task that makes models runs inside a pause of their release:
//
//     ModelBase::pauseAutoRelease();
//     ThreadHelper::getInstance()->run([=] {
//         ... make models ...
//         ThreadHelper::getInstance()->runInMainThread([=] { ... show them ... });
//         ModelBase::resumeAutorelease();
//     }, "TitleKeeper::successGetUnitList");
class ThreadHelper {
public:
    static ThreadHelper* getInstance();
    virtual ~ThreadHelper() = default;

    // Main thread. An empty function is refused.
    virtual void run(const std::function<void()>& work, const std::string& name);
    // Any thread. Runs in the next frame, never inside the call.
    virtual void runInMainThread(const std::function<void()>& function);

    // The names of running tasks, in the order of their start. Main thread.
    static std::list<std::string>& runningTasks();

    // Waits until no task is at work, or somebody asks the main thread.
    static void waitForTest();
    // Waits for what is at work and forgets it, with all that waits: its end would come to another director,
    // and its name stay taken for ever.
    static void resetForTest();

private:
    class Task;

    static void start(const std::function<void()>& work, const std::string& name);
    static void finish(Task* task, bool done);
    static void retryLater(const std::string& name);
    static void startNext(const std::string& name);
};

// Tells the listeners of a custom event in the next frame, on the main thread. Any thread; the data must stay
// valid until then.
void postCustomEvent(const std::string& name, void* userData);

// Any thread: the answer of a question that only the main thread can answer, in its next frame. The main
// thread must not be waiting for the caller. False when the application ends before.
bool askMainThread(const std::function<bool()>& question);

}  // namespace Quorvane
