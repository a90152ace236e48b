/*
 * Fills a small bar with a currency's icon and owned amount, and rotates through them when there
 * are several. init loads the layout and places the node from the window's right edge and the
 * device's bottom margin; show depends on that layout and must come after it. show resets the
 * icon, displays the first currency through showOne, and for two or more starts an endless fade
 * cycle that calls showOne again at every turn.
 */
#include "Classes/View/Widget/Panel/PurseBar.h"

#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>

using Drelm::Framework::UI::UILayer;

void showFitted(Quorvane::QuorSprite* sprite, const std::string& file, float side) {
    sprite->setVisible(!file.empty());
    if (file.empty()) return;
    // The larger side decides the scale, so proportions stay: a picture of 72 by 48 with a side of
    // 36 gets 0.5. The 1.0f keeps an empty size from dividing by zero.
    const auto fit = [sprite, side] {
        const Size size = sprite->getContentSize();
        sprite->setScale(side / std::max({size.width, size.height, 1.0f}));
    };
    sprite->setTexture(file, fit, false);
}

bool PurseBar::init() {
    constexpr float kFromRight = 120, kHeight = 190;
    if (!Node::init()) return false;
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "View/Unit_Exchange_PossessionPoint.ccbi");
    if (!layout) return false;
    setPosition(engine::Director::getInstance()->getWinSize().width - kFromRight,
                kHeight + Quorvane::Internal::DeviceWrapper::getMarginBottom());
    addChild(layout);
    return true;
}

void PurseBar::show(const std::vector<StoreCurrency>& currencies) {
    constexpr float kFade = 0.5f, kStay = 1;
    Node* icon = layout->GetUIComponent("icon");
    // An earlier call may have left a cycle running and the icon half faded. Without this reset a
    // single currency would go on blinking.
    icon->stopAllActions();
    icon->setOpacity(255);
    showOne(currencies.empty() ? StoreCurrency() : currencies.front());
    if (currencies.size() < 2) return;
    Vector<engine::Action*> turns;
    for (const StoreCurrency& currency : currencies) {
        // The currency is copied into the callback because the cycle runs on after the caller's
        // vector may be gone.
        turns.pushBack(engine::CallFunc::create([this, currency] { showOne(currency); }));
        turns.pushBack(engine::FadeTo::create(kFade, 255));
        turns.pushBack(engine::DelayTime::create(kStay));
        turns.pushBack(engine::FadeTo::create(kFade, 0));
    }
    // Each turn swaps the picture first and then fades up, so the icon has to start invisible. A
    // turn lasts 0.5 + 1 + 0.5 = 2 seconds.
    icon->setOpacity(0);
    icon->runAction(engine::RepeatForever::create(engine::Sequence::create(turns)));
}

void PurseBar::showOne(const StoreCurrency& currency) {
    constexpr float kSide = 36;
    showFitted(layout->GetUIComponent<Quorvane::QuorSprite>("icon"), currency.getMiniIcon(), kSide);
    layout->setText("ghosts", Quorvane::Number::separate(currency.owned));
}
