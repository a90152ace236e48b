/*
 * Queues transfers and runs them on threads, within the limits on their number and on paths. start
 * appends and startNext moves what may run from the queue to the threads; each result comes back
 * to the main thread, which frees the path, reports or queues again, and calls startNext once
 * more. Queue and set are touched on the main thread alone, so they need no lock.
 */
#include "Classes/models/Resource/AssetTransfers.h"

#include "libs/Quorvane/Thread/ThreadHelper.h"

#include <algorithm>
#include <deque>
#include <set>

using Quorvane::ThreadHelper;

namespace {

struct Transfer {
    std::string path;
    std::function<bool()> work;
    std::function<void()> done;
    int triesLeft = AssetTransfers::mostTries;
};

struct Transfers {
    std::deque<Transfer> waiting;
    std::set<std::string> running;  // paths
};

Transfers& transfers() {
    // Not deleted, so it outlives whatever still runs when the game ends.
    static auto* instance = new Transfers;
    return *instance;
}

void startNext() {
    auto& [waiting, running] = transfers();
    auto isFree = [&](const Transfer& transfer) { return !transfers().running.count(transfer.path); };
    while (running.size() < AssetTransfers::mostAtOnce) {
        // Passes over transfers whose path is in use; they keep their place in the queue.
        auto next = std::find_if(waiting.begin(), waiting.end(), isFree);
        if (next == waiting.end()) return;
        Transfer transfer = std::move(*next);
        waiting.erase(next);
        running.insert(transfer.path);
        const std::string task = "download_" + transfer.path;
        // Counted before the lambda takes its copy, which is const. From 4 it goes to 3, 2, 1 and
        // 0, so the fourth run is the last.
        --transfer.triesLeft;
        ThreadHelper::getInstance()->run(
            [transfer = std::move(transfer)] {
                const bool isOver = transfer.work() || transfer.triesLeft == 0;
                ThreadHelper::getInstance()->runInMainThread([transfer, isOver] {
                    transfers().running.erase(transfer.path);
                    // `done` also follows a last try that failed, so it must find out for itself
                    // whether the file is there.
                    isOver ? transfer.done() : transfers().waiting.push_back(transfer);
                    // In the next frame the task's name is free again, too.
                    ThreadHelper::getInstance()->runInMainThread(startNext);
                });
            },
            task);
    }
}

}  // namespace

void AssetTransfers::start(const std::string& path, const std::function<bool()>& transfer,
                           const std::function<void()>& done) {
    transfers().waiting.push_back({path, transfer, done, mostTries});
    startNext();
}
