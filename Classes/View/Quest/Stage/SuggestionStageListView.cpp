/*
 * Starts a battle straight from the tapped stage: go passes it to start, which puts up the loading
 * layer and asks the keeper, whose answer arrives in successGoBattleDirect or failGoBattleDirect.
 */
#include "Classes/View/Quest/Stage/SuggestionStageListView.h"

#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/View/Battle/OpenBattle.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "platform/engine/base/WhileAlive.h"

SuggestionStageListView* SuggestionStageListView::create(StageListKeeper* keeper, int sourceAreaId,
                                                         int sourceStageId) {
    auto* view = engine::make<SuggestionStageListView>(keeper);
    if (!view) return nullptr;
    view->sourceAreaId = sourceAreaId;
    view->sourceStageId = sourceStageId;
    return view;
}

void SuggestionStageListView::go(StageModel* stage) {
    if (!isOpenBattleFirst()) start(stage);
}

void SuggestionStageListView::start(const RefPtr<StageModel>& stage) {
    chosen = stage;
    loading = LoadingLayer::hold(this);
    keeper->goBattleDirect(stage->getAreaId(), stage->getStageId(), sourceAreaId, sourceStageId);
}

void SuggestionStageListView::successGoBattleDirect() {
    // The loading layer stays up when gotoBattle returns true; it is released here only when that
    // returns false.
    if (!BattleMediator::gotoBattle(keeper->getBattleInformationModel())) loading = nullptr;
}

void SuggestionStageListView::failGoBattleDirect(int code) {
    loading = nullptr;
    // chosen still holds the failed stage, so a retry repeats the same request.
    showStartFailure(code, engine::whileAlive(this, [this] { start(chosen); }));
}
