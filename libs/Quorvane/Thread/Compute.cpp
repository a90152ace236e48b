#include "libs/Quorvane/Thread/Compute.h"

#include "libs/Quorvane/Model/ModelBase.h"
#include "libs/Quorvane/Thread/ThreadHelper.h"

namespace Quorvane {
namespace {

struct Job {
    std::function<void()> work, then;
};

// Models that the work makes wait until somebody holds them.
std::shared_ptr<void> pauseRelease() {
    ModelBase::pauseAutoRelease();
    return std::shared_ptr<void>(nullptr, [](void*) { ModelBase::resumeAutorelease(); });
}

}  // namespace

void computeInTurn(const std::string& name, std::function<void()> work, std::function<void()> then) {
    auto job = std::make_shared<Job>(Job{std::move(work), std::move(then)});
    // The task that holds this function is deleted on the main thread, after `then` has run.
    ThreadHelper::getInstance()->run(
        [job] {
            std::shared_ptr<void> pause = pauseRelease();
            job->work();
            ThreadHelper::getInstance()->runInMainThread([job, pause] { job->then(); });
        },
        name);
}

}  // namespace Quorvane
