#pragma once

#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/node/Layer.h"

#include <functional>
#include <string>

namespace Drelm::Framework::UI {
class UILayer;
}

// Two words to a newcomer at home: that the lesson is over, and welcome. The function runs when one is closed.
class TutorialMissionDialog : public engine::ColorLayer, public Drelm::Framework::UI::IUIInputDelegate {
public:
    static TutorialMissionDialog* showTutorialComplete(std::function<void()> closed);
    static TutorialMissionDialog* showWelcome(std::function<void()> closed);

    bool init(bool isWelcome, std::function<void()> closed);
    void onEnter() override;
    void onKeyReleased(engine::KeyCode code, Event* event) override;
    void OnTouchEnded(Touch* touch, Node* node) override;

private:
    static TutorialMissionDialog* show(bool isWelcome, std::function<void()> closed);
    void close();

    std::function<void()> closed;
    Drelm::Framework::UI::UILayer* layout = nullptr;
};
