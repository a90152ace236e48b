#include "Classes/View/Router/QuestKeeperDelegate.h"

#include "Classes/Keeper/Quest/AreaListKeeper.h"
#include "Classes/Keeper/Quest/StageListKeeper.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "platform/engine/base/Make.h"

#include <utility>

using QuestKeeperDelegate = DefaultTransition::QuestKeeperDelegate;

QuestKeeperDelegate* QuestKeeperDelegate::getInstance() {
    static const auto instance = RefPtr<QuestKeeperDelegate>::adopt(new QuestKeeperDelegate);
    return instance;
}

void QuestKeeperDelegate::forget() {
    if (request.keeper) request.keeper->setDelegate(nullptr);
    request = {};
}

void QuestKeeperDelegate::inquire(Success success, Failure failure, AreaModel* area, StageModel* stage) {
    forget();
    auto* keeper = engine::pooled(RefPtr<QuestKeeper>::adopt(new QuestKeeper));
    request = {keeper, std::move(success), std::move(failure),
               LoadingLayer::hold(Quorvane::HierarchicalScene::currentScene())};
    keeper->setDelegate(this);
    keeper->init();
    keeper->getBattleInformationModel()->setArea(area);
    keeper->getBattleInformationModel()->setStage(stage);
    if (const int code = keeper->canExplore()) return failRetrieveQuestList(code);
    keeper->requestQuestList();
}

// Taken out before anybody is called: the callback may ask for the next one.
void QuestKeeperDelegate::questListUpdated() {
    if (!request.keeper) return;
    if (const int code = readAnew(request.keeper->getBattleInformationModel()))
        return failRetrieveQuestList(code);
    Request done = std::exchange(request, {});
    done.loading = nullptr;
    done.keeper->setDelegate(nullptr);
    if (done.success) done.success(done.keeper);
}

void QuestKeeperDelegate::failRetrieveQuestList(int code) {
    Request done = std::exchange(request, {});
    done.loading = nullptr;
    if (done.keeper) done.keeper->setDelegate(nullptr);
    if (done.failure) done.failure(code);
}

// What the caller has read may be older than the answer.
int QuestKeeperDelegate::readAnew(BattleInformationModel* battle) {
    AreaModel* area = battle->getArea() ? AreaModel::create(battle->getArea()->getAreaId()) : nullptr;
    if (area) {
        battle->setArea(area);
        if (const int code = AreaListKeeper::create(battle)->canSelect(area)) return code;
    }
    const StageModel* before = battle->getStage();
    StageModel* stage =
        before ? StageModel::create(before->getAreaId(), before->getStageId(), area) : nullptr;
    if (!stage) return 0;
    battle->setStage(stage);
    return StageListKeeper::create(battle)->canSelect(stage);
}
