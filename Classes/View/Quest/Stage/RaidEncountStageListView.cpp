#include "Classes/View/Quest/Stage/RaidEncountStageListView.h"

#include "Classes/Keeper/Raid/RaidBossKeeper.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Main/Footer.h"
#include "Classes/View/Raid/RaidBossView.h"
#include "Classes/View/Router/DefaultTransition.h"

void RaidEncountStageListView::resetContents() {
    shownStageType = StageType::Raid;
    EventStageListView::resetContents();
}

void RaidEncountStageListView::onEnter() {
    EventStageListView::onEnter();
    if (Footer* footer = Footer::getInstance()) footer->setTips("SELECT_RAID_BOSS");
}

void RaidEncountStageListView::successSelect() {
    constexpr int kBossIsGone = 3805;
    loading = nullptr;
    auto boss = RefPtr<RaidBossKeeper>::adopt(new RaidBossKeeper(keeper->getBattleInformationModel()));
    RaidBossView* view = RaidBossView::create(engine::pooled(boss));
    if (!view) return showFailure(kBossIsGone);
    DefaultTransition::pushTo(view, true);
}

// A boss that costs more than the player can ever have isn't fought all the same.
void RaidEncountStageListView::failSelect(int code) {
    if (code != 2002) return EventStageListView::failSelect(code);
    giveUp(loading, code);
}
