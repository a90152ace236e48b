#pragma once

#include "platform/engine/Names.h"

#include <functional>

namespace Quorvane {
class TableView;
}

class ResponsiveRootNode;

// How the rows of a responsive table come and go. The callback, which may be empty, runs when all is over:
// once, and never when the table has died before that. Without rows it runs at once.
class ResponsiveTableViewTransitions {
public:
    using Callback = std::function<void()>;

    // The rows pop in one after another, and meanwhile nothing can be touched.
    static void transit(Quorvane::TableView* table, const Callback& done);
    // The table shrinks to nothing, to come back with `transit`. Nothing can be touched, either.
    static void transitOut(Quorvane::TableView* table, const Callback& done);
    // Silences what those two have begun so far in this screen, or everywhere. Touches come back in their
    // time.
    static void cancelCallback(const Node* screen = nullptr);

    // The movements alone: touches go on.
    static void transitionZoom(Quorvane::TableView* table, const Callback& done);
    static void transitionZoomOut(Quorvane::TableView* table, const Callback& done);
    static void transitionSlide(Quorvane::TableView* table, const Callback& done);  // from the right
    static void transitionRise(Quorvane::TableView* table, const Callback& done);   // from below

    // The rows on show, from the first, at rest.
    static Vector<ResponsiveRootNode*> getCells(Quorvane::TableView* table);
    static float getDelayTime() { return 0.2f; }
};
