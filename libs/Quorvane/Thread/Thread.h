#pragma once

#include <thread>

namespace Quorvane {

class Runnable {
public:
    virtual ~Runnable() = default;
    virtual void run() = 0;
};

// A worker thread, attached to the Java VM while it runs. It may start again after it was joined. Destroy it
// only when its `run` is over or about to end: the destructor waits for it.
class Thread : public virtual Runnable {
public:
    Thread() = default;
    ~Thread() override;
    Thread(const Thread&) = delete;
    Thread& operator=(const Thread&) = delete;

    // 0, the system's error code when there can be no thread, or -9999.
    virtual int start();
    // Waits for the end of `run`.
    void join();
    bool isStarted() const { return handle.joinable(); }  // and not joined since

protected:
    // On the new thread, in place of `run`: the Java VM refused it.
    virtual void attachFailed() {}

private:
    static void* __run(void* thread);

    std::thread handle;
};

}  // namespace Quorvane
