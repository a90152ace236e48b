#include "Classes/View/Unit/Receipt.h"

#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Dialog/NotificationPopup.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Unit/UnitNews.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "platform/engine/base/WhileAlive.h"

using engine::whileAlive;

GiftItemModel* unitRewardOf(const Vector<GiftItemModel*>& rewards) {
    for (GiftItemModel* reward : rewards) {
        const UnitModel* unit = reward->getType() == GiftType::Unit ? reward->getUnit() : nullptr;
        if (unit && !unit->isEnhanceMaterial() && !unit->isAwakeMaterial()) return reward;
    }
    return nullptr;
}

bool isFolderOverfull() {
    return static_cast<int>(My::folder().size()) > My::player()->getFolderSize();
}

void showReceiptThen(Node* screen, const Vector<GiftItemModel*>& rewards, const Vector<UnitModel*>& received,
                     std::function<void(bool)> done) {
    GiftItemModel* reward = unitRewardOf(rewards);
    const bool isFull = reward && isFolderOverfull();
    const std::function<void(bool)> tellNews = whileAlive(screen, [screen, done](bool isFull) {
        if (!hasUnitNews()) return done(isFull);
        showUnitNewsThen(screen, [done] { done(false); });
    });
    RefPtr<UnitModel> unit = reward && !received.empty() ? received[0] : nullptr;
    if (!unit || !unit->isPotentialTarget()) return tellNews(isFull);
    unit->setCount(reward->getQuantity());
    if (unit->isCaptured()) {
        NotificationPopup::showGetDeepLog(unit);
        return tellNews(isFull);
    }
    Quorvane::HierarchicalScene::whenStill(screen, [unit, tellNews] {
        DefaultTransition::pushTo(UnitDetailView::createForAcquire(unit, [tellNews] { tellNews(false); }),
                                  true);
    });
}

void showReceipt(Node* screen, const Vector<GiftItemModel*>& rewards, const Vector<UnitModel*>& received) {
    constexpr int kFolderIsFull = 2003;
    showReceiptThen(screen, rewards, received, [](bool isFull) {
        if (isFull) showFailure(kFolderIsFull);
    });
}
