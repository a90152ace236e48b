#include "Classes/View/Shop/BattlePurchaseView.h"

#include "Classes/View/Main/CaptionBar.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/node/Layer.h"

BattlePurchaseView* BattlePurchaseView::create(PurchaseKeeper* keeper, const engine::Color4B& background) {
    return engine::make<BattlePurchaseView>(keeper, background);
}

bool BattlePurchaseView::init(PurchaseKeeper* server, const engine::Color4B& background) {
    constexpr float kRaised = 120;  // there is no header
    if (!PurchaseView::init(server)) return false;
    addChild(engine::ColorLayer::create(background), -1);
    auto* bar = engine::make<CaptionBar>();
    if (!bar) return false;
    bar->setPositionY(bar->getPositionY() + kRaised);
    bar->setCaption(Quorvane::Localized::textOf("PurchaseView", "CAPTION"), false, 150);
    bar->setBackButtonVisible(true);
    bar->setMultiButtonVisible(false);
    bar->setBackButtonCallback([this] { close(); });
    addChild(bar);
    setTouchMode(engine::TouchMode::oneByOne);
    setTouchEnabled(true);
    return true;
}

void BattlePurchaseView::close() {
    const std::function<void()> told = std::move(closed);
    removeFromParent();
    if (told) told();
}
