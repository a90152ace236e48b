#pragma once

#include "platform/engine/Names.h"

#include <functional>
#include <string>
#include <vector>

// A screen that only other screens lead to, with what it needs to open. `EveryScreenTest` shows it as it does
// all that the router knows. Register it beside the area's tests:
//
//     const KnownScreen stages("StageListView", [] { return StageListView::create(keeperOf(1)); });
class KnownScreen {
public:
    KnownScreen(std::string name, std::function<Node*()> make)
        : name(std::move(name)), make(std::move(make)) {
        all().push_back(this);
    }
    KnownScreen(const KnownScreen&) = delete;

    static std::vector<const KnownScreen*>& all() {
        static std::vector<const KnownScreen*> screens;
        return screens;
    }

    const std::string name;
    const std::function<Node*()> make;
};
