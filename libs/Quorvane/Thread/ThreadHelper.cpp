/*
 * Runs work on threads of its own, one at a time for each name, with later work of that name kept
 * in a line. `run` starts the work or queues it; the worker then posts `finish` to the main
 * thread, which frees the name, and a timer takes the next entry through `startNext`. The names
 * and lines have no lock and belong to the main thread, while atomic counters let tests wait for
 * workers. `askMainThread` goes the other way and blocks a worker until the main thread has
 * answered.
 */
#include "libs/Quorvane/Thread/ThreadHelper.h"

#include "libs/Quorvane/Application/ErrorReport.h"
#include "libs/Quorvane/Thread/Thread.h"
#include "platform/engine/base/Thread.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <algorithm>
#include <atomic>
#include <cassert>
#include <chrono>
#include <deque>
#include <future>
#include <map>
#include <thread>

using engine::Director;
using engine::Scheduler;

namespace Quorvane {
namespace {

// A line moves on only at these checks, so a name that has become free can stay idle for about
// this long.
constexpr float kRetrySeconds = 0.5f;

using Line = std::deque<std::function<void()>>;

// What waits for its name to become free. Main thread.
std::map<std::string, Line>& lines() {
    static auto* instance = new std::map<std::string, Line>;
    return *instance;
}

std::atomic<int> atWork{0};
std::atomic<int> questions{0};  // to the main thread, unanswered

template <class Condition>
void waitWhile(Condition isTrue, int mostSeconds) {
    // Gives up in the end even if the condition still holds: 20 seconds are 20,000 sleeps of at
    // least a millisecond each.
    for (int i = 0; i < mostSeconds * 1000 && isTrue(); ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
}

bool isRunning(const std::string& name) {
    auto& running = ThreadHelper::runningTasks();
    return std::find(running.begin(), running.end(), name) != running.end();
}

}  // namespace

class ThreadHelper::Task : public Thread {
public:
    Task(std::function<void()> work, std::string name) : work(std::move(work)), name(std::move(name)) {}

    void run() override {
        work();
        // Once this is posted, the main thread may begin to delete the task, so nothing below
        // touches a member. The count falls only after the post: when it reaches 0, each `finish`
        // is already with the scheduler.
        getInstance()->runInMainThread([this] { finish(this, true); });
        --atWork;
    }
    void attachFailed() override {
        getInstance()->runInMainThread([this] { finish(this, false); });
        --atWork;
    }

    const std::function<void()> work;
    const std::string name;
};

ThreadHelper* ThreadHelper::getInstance() {
    // Never destroyed, so a worker that is still running while the process exits can go on using
    // it.
    static auto* instance = new ThreadHelper;
    return instance;
}

std::list<std::string>& ThreadHelper::runningTasks() {
    static auto* names = new std::list<std::string>;
    return *names;
}

void ThreadHelper::run(const std::function<void()>& work, const std::string& name) {
    assert(engine::isMainThread());
    if (!work) {
        ErrorReport::sendError("no work for the task %s", name.c_str());
        return;
    }
    // A free name isn't enough: work that already waits in the line must not be overtaken by a
    // newcomer.
    if (!isRunning(name) && !lines().count(name)) {
        start(work, name);
    } else {
        lines()[name].push_back(work);
        retryLater(name);
    }
}

void ThreadHelper::runInMainThread(const std::function<void()>& function) {
    if (function) Director::getInstance()->getScheduler()->post(function);
}

void ThreadHelper::start(const std::function<void()>& work, const std::string& name) {
    runningTasks().push_back(name);
    auto* task = new Task(work, name);
    // Counted before the start, because a quick worker may count itself out before `start`
    // returns.
    ++atWork;
    if (task->start() == 0) return;
    --atWork;
    finish(task, false);
}

void ThreadHelper::waitForTest() {
    waitWhile([] { return atWork > 0 && questions <= 0; }, 20);
}

void ThreadHelper::resetForTest() {
    waitWhile([] { return atWork > 0; }, 5);
    runningTasks().clear();
    lines().clear();
}

void ThreadHelper::finish(Task* task, bool done) {
    auto& running = runningTasks();
    const auto name = std::find(running.begin(), running.end(), task->name);
    // The name may be gone already, since `resetForTest` clears the list.
    if (name != running.end()) running.erase(name);
    if (!done) {
        // This work was first in turn, so it goes back ahead of what came after it.
        lines()[task->name].push_front(task->work);
        retryLater(task->name);
    }
    // The destructor joins the thread, so this waits for the worker's last steps. It comes last
    // because the name and the work are read from the task above.
    delete task;
}

// The director is the target: a change of scene must not lose the work.
void ThreadHelper::retryLater(const std::string& name) {
    Director* director = Director::getInstance();
    std::string key = "Quorvane::ThreadHelper::run " + name;
    // One timer for each name is enough, however many entries its line has.
    if (director->getScheduler()->isScheduled(director, key)) return;
    director->getScheduler()->schedule(
        director, key, [name](float) { startNext(name); }, kRetrySeconds, 0, 0);
}

void ThreadHelper::startNext(const std::string& name) {
    auto line = lines().find(name);
    if (!isRunning(name)) {
        std::function<void()> work = std::move(line->second.front());
        line->second.pop_front();
        // A start that fails puts the work back into this same line through `finish`, so whether
        // the line is empty is tested only afterwards. A line of one entry goes to 0 and back to
        // 1, and is kept for a retry. Insertion into a std::map leaves the iterator valid.
        start(work, name);
    }
    if (line->second.empty()) {
        lines().erase(line);
    } else {
        retryLater(name);
    }
}

void postCustomEvent(const std::string& name, void* userData) {
    ThreadHelper::getInstance()->runInMainThread([name, userData] {
        Director::getInstance()->getEventDispatcher()->dispatchCustomEvent(name, userData);
    });
}

bool askMainThread(const std::function<bool()>& question) {
    // Waiting here would block the very frame that has to answer.
    if (engine::isMainThread()) return question();
    auto answer = std::make_shared<std::promise<bool>>();
    std::future<bool> given = answer->get_future();
    // The promise is moved in, so the posted function alone keeps it alive. If that function is
    // dropped, the promise breaks and `get` throws instead of waiting for ever. The question can
    // go by reference, as the caller stays blocked until it is answered.
    ThreadHelper::getInstance()->runInMainThread([answer = std::move(answer), &question] {
        const bool said = question();
        // The answer may come before the asker has counted its question: the counter then goes to
        // -1 and back to 0, which is why `waitForTest` compares with <= 0.
        --questions;
        answer->set_value(said);
    });
    ++questions;  // from now on the next frame answers it
    try {
        return given.get();
    } catch (const std::future_error&) {  // the question was dropped unheard
        --questions;
        return false;
    }
}

}  // namespace Quorvane
