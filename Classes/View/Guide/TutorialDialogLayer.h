#pragma once

#include "Classes/View/Guide/CardLayer.h"
#include "libs/Quorvane/View/Dialog/DialogLayerBase.h"

// The text box of every guided step, with or without a picture.
class TutorialDialogLayer : public CardLayer {
public:
    // The image may be empty. The colour fills the window behind the box. A step whose text is blank has only
    // its arrow: then this is null and counts as closed, as it does when its layout is missing.
    static TutorialDialogLayer* showDialog(const std::string& text, const std::string& image,
                                           std::function<void()> closed, const engine::Color4B& color);
    static TutorialDialogLayer* showDialog(const std::string& text, std::function<void()> closed,
                                           const engine::Color4B& color) {
        return showDialog(text, "", std::move(closed), color);
    }
    bool init(const std::string& text, const std::string& image, std::function<void()> closed,
              const engine::Color4B& color);

    TutorialDialogLayer* setFixedPriority(int priority);
    TutorialDialogLayer* setDisplayFrame(bool visible);  // around the picture

    void onEnter() override;
    void onKeyReleased(engine::KeyCode code, Event* event) override;

private:
    int getZ() const override { return Quorvane::DialogLayerBase::zOrder; }
};
