// The rows of the stage list.
#include "Classes/View/Quest/Area/AreaRow.h"
#include "Classes/View/Quest/Stage/StageListView.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/Thumbnail/RewardPicture.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/EventAreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"

using Drelm::Framework::UI::UILayer;
using Quorvane::DateTime;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("StageListView", key);
}

std::string closedText(const StageModel* stage) {
    DateTime end = stage->getCloseEndDate();
    const bool isForGood = end.isUnlimited();
    if (!isForGood) end = end.addSeconds(1);
    const std::string& message = stage->getScheduleMessage();
    return Quorvane::String::format(end.toString(text("STAGE_OPEN_DATE")),
                                    !message.empty() ? message
                                    : isForGood      ? text("STAGE_CLOSED_MESSAGE")
                                                     : text("STAGE_OPEN_DEFAULT_MESSAGE"));
}

void showKey(UILayer* row, StageModel* stage) {
    ItemModel* cost = stage->isLocked() && !stage->isStageClosed() ? stage->getPriorUnlockCost() : nullptr;
    row->setShown("lock_keys", cost != nullptr);
    if (!cost) return;
    const bool isFree =
        My::player()->getCountOfFreeUnlockable() > 0 && cost->getCount() > 0 && stage->isFreeUnlockable();
    const bool isPolygon = cost->getCode() == "polygon";
    row->setShown("txt_free", isFree);
    row->setShown("txt_key", !isFree);
    row->setText("txt_key", std::to_string(cost->getCount()));
    row->setText("txt_consume", text(isPolygon ? "CONSUME_POLYGON" : "CONSUME_KEY"));
    row->setPicture("ico_key",
                    isPolygon ? "00_common/ico_poly.png" : ImageStore::getImage(cost->getImageFilename()));
}

bool hasDetail(StageModel* stage) {
    AreaModel* area = stage->getArea();
    return stage->isAvailable() && area->getType() != QuestType::Ranking &&
           (area->getType() == QuestType::Normal || !area->getIntroduction().empty() ||
            (dynamic_cast<EventAreaModel*>(area) && !area->getDetailPageUrl().empty()));
}

}  // namespace

engine::TableViewCell* StageListView::tableCellAtIndex(engine::TableView* table, long index) {
    auto row = listRow(table, index, "View/Quest_EventItem.ccbi");
    fillStage(row.content, rows[static_cast<std::size_t>(index)], index);
    return row.cell;
}

void StageListView::fillStage(UILayer* row, StageModel* stage, long index) {
    const bool isClosed = stage->isStageClosed(), isAvailable = stage->isAvailable();
    const bool isRankTooLow = My::player()->getRank() < stage->getNeedRank();
    row->setText("number", std::to_string(stage->getAreaId()) + "-" + std::to_string(stage->getStageId()));
    row->setText("titleLbl", stage->getNameWithoutDifficulty());
    row->setText("quest_level", stage->getDifficultyName());
    row->setText("costLbl", std::to_string(stage->getCost()));
    showStatus(row, isClosed || isRankTooLow ? QuestStatus::None : stage->getStatus());
    row->setShown("gray", !isAvailable);
    row->setShown("detailButton", hasDetail(stage));
    row->AddInputDelegate("detailButton", this);
    row->GetUIComponent("detailButton")->setTag(static_cast<int>(index));

    // What the first clear brings.
    const auto treasures = stage->getTreasures();
    const bool hasTreasure = !treasures.empty() && treasures[0].type != StageModel::TreasureType::None;
    row->setShown("first_clear", hasTreasure);
    if (hasTreasure) {
        ViewHelper::applyThumbnail(treasures[0], row->GetUIComponent<engine::Sprite>("fc_item"), nullptr);
        row->setShown("fc_get", stage->getStatus() == QuestStatus::Clear);
    }

    row->setShown("lock", isRankTooLow);
    if (isRankTooLow)
        row->setText("unlock_terms", Quorvane::Number::format(stage->getNeedRank(), text("RANK_CONDITION")));
    showKey(row, stage);

    const UnlockContentsModel::Function feature = toFunction(stage);
    const bool isLocked = UnlockContentsModel::getState(feature) != UnlockContentsModel::State::Unlocked;
    row->setShown("lock4", isLocked || isClosed);
    if (isClosed)
        row->setText("unlock_countdown4", closedText(stage));
    else if (auto* criteria = isLocked ? UnlockContentsModel::createFrom(feature) : nullptr)
        row->setText("unlock_countdown4", criteria->getUnlockCriteriaText());
}
