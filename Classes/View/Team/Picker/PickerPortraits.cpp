// Whom the player sees at the top: who awaits him on the stage or, as a guest, who leads his team.
#include "Classes/View/Quest/Stage/StagePortrait.h"
#include "Classes/View/Team/Picker/LeaderPortrait.h"
#include "Classes/View/Team/Picker/TeamPickerView.h"
#include "Classes/models/Quest/Stage/RaidStageModel.h"
#include "Classes/models/Raid/RaidModel.h"
#include "Classes/models/Unit/UnitModel.h"

void TeamPickerView::showPortrait() {
    StageModel* stage = keeper->getSelectedStage();
    const auto* raid = dynamic_cast<RaidStageModel*>(stage);
    // True only for a raid stage whose raid is known and belongs to someone else. An ordinary
    // stage makes the cast null, so its cost stays visible; without a stage the cost is hidden as
    // well.
    const bool isOthersBoss =
        raid && raid->getRaidModel() && !raid->getRaidModel()->isMy();  // takes no energy
    layout->setShown("cost", stage && !isOthersBoss);
    if (stage) layout->setText("lab_Cost", std::to_string(stage->getCost()));
    isGuest() ? setTeamUnitLargeSprite() : setUnitLargeSprite();
}

void TeamPickerView::setUnitLargeSprite() {
    StageModel* stage = keeper->getSelectedStage();
    layout->setShown("stage_unit", stage != nullptr);
    if (!stage) return;
    UILayer* portrait = layout->GetChildLayer("stage_unit");
    portrait->playTimeline("loop");
    const int dweller = stage->getThumbnailUnitId();
    // An id of 0 or less names no unit, and showStagePortrait() then gets null instead of a model.
    showStagePortrait(portrait, keeper->getSelectedArea(), stage,
                      dweller > 0 ? UnitModel::createFromId(dweller) : nullptr);
}

// onPageChanged() calls this again for a guest, so the picture follows the team that is turned to.
void TeamPickerView::setTeamUnitLargeSprite() {
    layout->setShown("stage_unit", true);
    showLeaderPortrait(layout->GetChildLayer("stage_unit"), shownTeam()->getLeader());
}
