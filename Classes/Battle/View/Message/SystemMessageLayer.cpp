#include "Classes/Battle/View/Message/SystemMessageLayer.h"

#include "libs/Quorvane/View/LabelFactory.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"

namespace Battle {

bool SystemMessageLayer::init() {
    if (!Layer::init()) return false;
    setContentSize(Size());
    label = Quorvane::LabelFactory::create("", 22);
    Quorvane::LabelFactory::enableOutline(label, engine::Color4B(0, 0, 0, 255), 2);
    label->setAnchorPoint({0, 0});
    label->setPosition(10, 0);
    label->setVisible(false);
    addChild(label);
    return true;
}

void SystemMessageLayer::entryMessage(int, const std::string& text) {
    waiting.push_back(text);
    if (!label->isVisible()) popMessage();
}

void SystemMessageLayer::popMessage() {
    label->setVisible(!waiting.empty());
    if (waiting.empty()) return;
    label->setString(waiting.front());
    waiting.pop_front();
    label->runAction(engine::Sequence::create(engine::DelayTime::create(2),
                                              engine::CallFunc::create([this] { popMessage(); })));
}

}  // namespace Battle
