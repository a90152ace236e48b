#include "Classes/View/Gacha/HumptyGachaAnimationView.h"

#include "Classes/Keeper/Gacha/DrawResult.h"
#include "Classes/View/Dialog/NotificationPopup.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"

#include <utility>

GachaView::HumptyGachaAnimationView* GachaView::HumptyGachaAnimationView::create(GachaKeeper* keeper) {
    return engine::make<HumptyGachaAnimationView>(keeper);
}

bool GachaView::HumptyGachaAnimationView::init(GachaKeeper* keeper) {
    constexpr int kColumns = 5;
    constexpr float kStep = 118;
    if (!ViewBase::init()) return false;
    const auto& results = keeper->getDrawResults();
    const int count = static_cast<int>(results.size());
    const Size window = getContentSize();
    for (int i = 0; i < count; ++i) {
        Thumbnail* thumbnail = Thumbnail::create();
        thumbnail->set(ThumbnailViewModel::create(results[i]->giftItem->getUnit()));
        const int row = i / kColumns, inRow = std::min(count - row * kColumns, kColumns);
        const float column = static_cast<float>(i % kColumns) - static_cast<float>(inRow - 1) / 2;
        thumbnail->setPosition(
            Vec2(window.width / 2 + column * kStep, window.height / 2 - static_cast<float>(row) * kStep));
        addChild(thumbnail);
    }
    setTouchMode(engine::TouchMode::oneByOne);
    setTouchEnabled(true);
    return true;
}

void GachaView::HumptyGachaAnimationView::nodeActivated(bool) {
    Bars::hide();
    if (!std::exchange(hasResumed, true)) NotificationPopup::resumePopup();
}

void GachaView::HumptyGachaAnimationView::onTouchEnded(Touch*, Event*) {
    DefaultTransition::popToPrevious(true);
}
