/*
 * Keeps a list of all living watches and calls those of a node when it enters or leaves.
 * Constructor and destructor keep the list in step.
 */
#include "platform/engine/node/StageWatch.h"

#include "platform/engine/node/Node.h"

#include <algorithm>
#include <utility>
#include <vector>

namespace engine {
namespace {

// Few at any time.
std::vector<StageWatch*>& watches() {
    // Never destroyed, so a watch that goes during exit still finds the list.
    static auto* all = new std::vector<StageWatch*>;
    return *all;
}

bool isWatching(const StageWatch* watch) {
    return std::find(watches().begin(), watches().end(), watch) != watches().end();
}

}  // namespace

StageWatch::StageWatch(Node* node, std::function<void()> entered, std::function<void()> left)
    : node(node), entered(std::move(entered)), left(std::move(left)) {
    watches().push_back(this);
}

StageWatch::~StageWatch() {
    watches().erase(std::remove(watches().begin(), watches().end(), this), watches().end());
}

void StageWatch::tell(const Node* node, bool isEntering) {
    if (watches().empty()) return;
    // The functions may end any of them.
    const std::vector<StageWatch*> told = watches();
    for (StageWatch* watch : told) {
        // The list is searched by address first: a watch ended by an earlier function must not be
        // dereferenced.
        if (!isWatching(watch) || watch->node.get() != node) continue;
        // A copy, because the function may destroy its own watch.
        const std::function<void()> function = isEntering ? watch->entered : watch->left;
        if (function) function();
    }
}

}  // namespace engine
