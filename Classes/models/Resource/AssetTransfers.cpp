#include "Classes/models/Resource/AssetTransfers.h"

#include "libs/Quorvane/Thread/ThreadHelper.h"

#include <algorithm>
#include <deque>
#include <set>

using Quorvane::ThreadHelper;

namespace {

struct Transfer {
    std::string path;
    std::function<void()> work, done;
};

struct Transfers {
    std::deque<Transfer> waiting;
    std::set<std::string> running;  // paths
};

Transfers& transfers() {
    static auto* instance = new Transfers;
    return *instance;
}

void startNext() {
    auto& [waiting, running] = transfers();
    auto isFree = [&](const Transfer& transfer) { return !transfers().running.count(transfer.path); };
    while (running.size() < AssetTransfers::mostAtOnce) {
        auto next = std::find_if(waiting.begin(), waiting.end(), isFree);
        if (next == waiting.end()) return;
        Transfer transfer = std::move(*next);
        waiting.erase(next);
        running.insert(transfer.path);
        auto finish = [path = transfer.path, done = std::move(transfer.done)] {
            transfers().running.erase(path);
            done();
            // In the next frame the task's name is free again, too.
            ThreadHelper::getInstance()->runInMainThread(startNext);
        };
        ThreadHelper::getInstance()->run(
            [work = std::move(transfer.work), finish] {
                work();
                ThreadHelper::getInstance()->runInMainThread(finish);
            },
            "download_" + transfer.path);
    }
}

}  // namespace

void AssetTransfers::start(const std::string& path, const std::function<void()>& transfer,
                           const std::function<void()>& done) {
    transfers().waiting.push_back({path, transfer, done});
    startNext();
}
