#include "Classes/Battle/View/Party/CountDownBalloon.h"

#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/text/Label.h"

namespace Battle {

bool CountDownBalloon::init() {
    if (!Node::init()) return false;
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
        "asset/interface/ui/duv_MultiBalloon.ccbi");
    if (!layout) return true;
    layout->setPosition(0.5f, 0);
    addChild(layout);
    countLabel = layout->GetUIComponentAtAll<engine::Label>("countDownLabel");
    if (countLabel) defaultColor = countLabel->getColor();
    return true;
}

void CountDownBalloon::setCount(unsigned char count) {
    const bool wasWarning = currentCount <= warningStartCount, isWarning = count <= warningStartCount;
    currentCount = count;
    if (countLabel) countLabel->setString(std::to_string(count));
    if (isWarning && !wasWarning) setWarningAnimation();
    if (wasWarning && !isWarning) setDefaultAnimation();
}

void CountDownBalloon::setWarningAnimation() {
    if (countLabel) countLabel->setColor(RED);
}

void CountDownBalloon::setDefaultAnimation() {
    if (countLabel) countLabel->setColor(defaultColor);
}

void CountDownBalloon::setVisible(bool on) {
    if (on == shown) return;
    shown = on;
    if (on) Node::setVisible(true);
    if (!layout) return Node::setVisible(on);
    layout->playTimeline(on ? "appear" : "disappear");
    if (on) return layout->setVisible(true);
    layout->setTimelineEndCallback([this](const std::string& name) {
        if (name != "disappear" || shown) return;
        layout->setVisible(false);
        Node::setVisible(false);
    });
}

}  // namespace Battle
