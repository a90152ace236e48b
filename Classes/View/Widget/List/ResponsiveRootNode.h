#pragma once

#include "Classes/View/Widget/Button/PressFeedback.h"
#include "platform/engine/node/Node.h"

// What a row of a responsive table hangs its content under: it stands in the middle of its cell, and its own
// space runs from (0, 0) to the row's size. Here the row answers a press.
class ResponsiveRootNode : public Node, public PressFeedback {
public:
    static constexpr int kTag = 100;

    ResponsiveRootNode() : PressFeedback(this) {}

    // A row that isn't to respond neither glows nor sounds; its taps are reported all the same.
    void setEnabled(bool on) { enabled = on; }
    bool isEnabled() const { return enabled; }

    void onEnter() override;
    void onExit() override;

private:
    template <class Table>
    friend class ResponsiveTable;

    // By the table.
    void pressRow();
    void releaseRow(bool cancelled);

    long index = -1;
    bool enabled = true, highlighted = false;
};
