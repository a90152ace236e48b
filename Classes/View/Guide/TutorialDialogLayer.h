#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/base/WeakPtr.h"
#include "platform/engine/node/Layer.h"

#include <functional>
#include <string>

class DialogLayer;

// The text box of every guided step: it takes each touch until OK.
// Stand-in: an ordinary dialog with OK, without the picture.
class TutorialDialogLayer : public engine::ColorLayer {
public:
    // The image may be empty. The colour fills the window behind the box.
    static TutorialDialogLayer* showDialog(const std::string& text, const std::string& image,
                                           std::function<void()> closed, const engine::Color4B& color);
    static TutorialDialogLayer* showDialog(const std::string& text, std::function<void()> closed,
                                           const engine::Color4B& color) {
        return showDialog(text, "", std::move(closed), color);
    }

    // Ahead of the scene graph's order, OK one before the box. 0: back to that order.
    TutorialDialogLayer* setFixedPriority(int priority);
    TutorialDialogLayer* setDisplayFrame(bool visible) { return this; }  // around the picture

private:
    engine::WeakPtr<DialogLayer> dialog;
};
