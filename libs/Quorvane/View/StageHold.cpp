/*
 * Ties a pair of functions to a node's time on the stage and keeps a list of the holds now
 * lasting. The state only moves forward, from waiting through lasting to over, so neither function
 * runs twice.
 */
#include "libs/Quorvane/View/StageHold.h"

#include "libs/Quorvane/View/ViewBase.h"

#include <algorithm>
#include <utility>
#include <vector>

namespace Quorvane {
namespace {

// The list is never deleted, so it outlives holds that are destroyed at program exit.
std::vector<const StageHold*>& lastingHolds() {
    static auto* all = new std::vector<const StageHold*>;
    return *all;
}

// The nearest name around the node that somebody can look for.
std::string nameOf(const Node* node) {
    for (; node; node = node->getParent()) {
        if (auto* screen = dynamic_cast<const ViewBase*>(node)) return screen->getViewId();
        if (!node->getName().empty()) return node->getName();
    }
    return "somebody";
}

}  // namespace

StageHold::StageHold(Node* owner, std::function<void()> begin, std::function<void()> end)
    : begin(std::move(begin)),
      end(std::move(end)),
      watch(
          owner, [this] { start(); }, [this] { stop(); }) {
    // An owner already on the stage won't enter it again for the watch to notice.
    if (!owner || owner->isRunning()) start();
}

StageHold::~StageHold() {
    stop();
}

void StageHold::start() {
    if (state != waiting) return;
    state = lasting;
    lastingHolds().push_back(this);
    begin();
}

void StageHold::stop() {
    // A hold stopped while still waiting is over too, but skips the end function.
    if (std::exchange(state, over) != lasting) return;
    auto& all = lastingHolds();
    all.erase(std::remove(all.begin(), all.end(), this), all.end());
    end();
}

std::string StageHold::describeOwners() {
    std::string text;
    for (const StageHold* hold : lastingHolds()) {
        text += (text.empty() ? "" : ", ") + nameOf(hold->watch.getNode());
    }
    return text;
}

}  // namespace Quorvane
