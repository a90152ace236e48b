/*
 * Copies out of the models what a row needs to show, so that drawing it asks them nothing more.
 * readArea fills the flags shared by the whole quest and readStage all the other fields. Neither
 * touches the other's, so they can run in either order, and one record can be read again for
 * another stage without leftovers.
 */
#include "Classes/View/Quest/Stage/StageSigns.h"

#include "Classes/View/Quest/Area/AreaSigns.h"
#include "Classes/View/Quest/Stage/StageListView.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaBonus.h"
#include "Classes/models/Quest/Stage/ScoreAttackStageModel.h"
#include "Classes/models/Ranking/ScoreAttackResultModel.h"
#include "Classes/models/Unit/UnitModel.h"

// Defaulted here, where the types behind the RefPtr members are complete; the header only declares
// them.
StageSigns::StageSigns() = default;
StageSigns::~StageSigns() = default;
StageSigns::StageSigns(const StageSigns&) = default;
StageSigns& StageSigns::operator=(const StageSigns&) = default;

void StageSigns::readArea(AreaModel* area) {
    const int rank = My::player()->getRank();
    isForBeginners = isBeginner(rank) && !area->getBeginnerBonuses().empty();
    hasBugMaxBonus = area->isFreeBugmaxBonusEnabled(rank);
    hasDefragBonus = area->isDefragBonusEnabled();
}

void StageSigns::readStage(StageModel* stage) {
    cost = stage->getCost();
    hasLimitedBonus = stage->isLimitedBonusEnabled();
    bonuses = bonusesOf(stage->getArea(), stage->getBonusTexts());
    dweller =
        stage->getThumbnailUnitId() > 0 ? UnitModel::createFromId(stage->getThumbnailUnitId()) : nullptr;
    const auto treasures = stage->getTreasures();
    firstClear = treasures.empty() ? nullptr : ViewHelper::rewardOf(treasures[0]);
    key = stage->isLocked() ? stage->getPriorUnlockCost() : nullptr;
    // The test of key comes first and guards the call after it. A key with a count of 0 isn't
    // marked as free.
    isKeyFree = key && key->getCount() > 0 && My::player()->getCountOfFreeUnlockable() > 0 &&
                stage->isFreeUnlockable();
    auto* scored = dynamic_cast<ScoreAttackStageModel*>(stage);
    // Stays null for a stage that isn't scored, and for a scored one without results.
    best = scored && !scored->getResults().empty() ? scored->getResults().front() : nullptr;

    feature = StageListView::toFunction(stage);
    difficulty = UnlockContentsModel::getState(feature);
    // The criteria are looked up only while the difficulty isn't open; otherwise the text is
    // emptied.
    const UnlockContentsModel* content = difficulty == UnlockContentsModel::State::Unlocked
                                             ? nullptr
                                             : UnlockContentsModel::createFrom(feature);
    criteria = content ? content->getUnlockCriteriaText() : "";
}
