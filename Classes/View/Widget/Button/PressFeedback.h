#pragma once

#include "Classes/View/Widget/Button/ButtonType.h"
#include "platform/engine/Names.h"

namespace engine {
class Sprite;
class Texture;
}  // namespace engine

// How a control answers a press: it glows while the finger is down, the glow fades, and a tap sounds. Buttons
// and the rows of lists have it in common.
//
// The glow is a picture of the control, taken at the first press and kept: whoever changes the control's look
// calls `clearHighlightCache`.
class PressFeedback {
public:
    PressFeedback(const PressFeedback&) = delete;
    PressFeedback& operator=(const PressFeedback&) = delete;

    // A lasting glow, until it is switched off again.
    void setHighlight(bool on) { on ? highlight() : cancelHighlight(); }
    void highlight();
    void cancelHighlight();
    // Ends the glow of a press at once.
    void clear();
    // The same, and this press makes no sound. A tap still counts: handlers that play a sound of their own
    // call it.
    void cancelAction();
    void clearHighlightCache();
    void setType(ButtonType value) { type = value; }  // chooses the sound
    // For a look that moves: the glow of a press follows it.
    void setAlwaysUpdateHighlight(bool on) { alwaysUpdate = on; }
    void updateHighlight(float);

protected:
    explicit PressFeedback(Node* control);
    ~PressFeedback();

    void beginPress();
    void fadeHighlight();  // harmless without a glow
    void playTapSound();   // nothing after `cancelAction`
    void enterStage();     // a lasting glow comes back
    void leaveStage();
    bool isGlowing() const;

private:
    void show();
    void dropGlow();

    Node* const control;
    RefPtr<engine::Sprite> glow;
    RefPtr<engine::Texture> picture;
    ButtonType type = ButtonType::Decide;
    bool alwaysUpdate = false, updating = false, lasting = false, cancelled = false;
};
