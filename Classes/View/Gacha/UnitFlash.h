#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/node/Node.h"

#include <functional>
#include <string>

// A white flash that grows out of an egg until nothing else can be seen. Behind it the screens change; it
// lies over all of them and outlives the one that has lit it.
class UnitFlash : public engine::Node {
public:
    struct Plan {
        std::string movie;      // where its file lies; without one all happens at once
        Vec2 place;             // of the egg, in the window
        bool hasHare = false;   // somebody runs ahead of the great ones
        std::string voices[2];  // heard as it shines; "": none

        std::function<void()> whiteComplete;     // change the screens now
        std::function<void(bool skipped)> done;  // they can be seen
    };
    // Both functions are called, once and in this order, whatever is missing.
    static void show(const Plan& plan);
    bool init(const Plan& plan);

private:
    void reveal();
    void finish(bool isSkipped);
    void remove();

    Plan plan;
    Node* skip = nullptr;
};
