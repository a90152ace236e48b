#include "Classes/View/Quest/Stage/SuggestionStageListView.h"

#include "Classes/Keeper/Battle/BattleMediator.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Widget/LoadingLayer.h"

SuggestionStageListView* SuggestionStageListView::create(StageListKeeper* keeper, int sourceAreaId,
                                                         int sourceStageId) {
    auto* view = engine::make<SuggestionStageListView>(keeper);
    if (!view) return nullptr;
    view->sourceAreaId = sourceAreaId;
    view->sourceStageId = sourceStageId;
    return view;
}

void SuggestionStageListView::go(StageModel* stage) {
    loading = LoadingLayer::hold(this);
    keeper->goBattleDirect(stage->getAreaId(), stage->getStageId(), sourceAreaId, sourceStageId);
}

void SuggestionStageListView::successGoBattleDirect() {
    if (!BattleMediator::gotoBattle(keeper->getBattleInformationModel())) loading = nullptr;
}

void SuggestionStageListView::failGoBattleDirect(int code) {
    loading = nullptr;
    showFailure(code);
}
