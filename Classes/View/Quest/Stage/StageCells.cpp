// The rows of the stage list.
#include "Classes/View/Quest/Area/AreaSigns.h"
#include "Classes/View/Quest/Stage/DifficultyLock.h"
#include "Classes/View/Quest/Stage/ScoreAttackBonusBalloon.h"
#include "Classes/View/Quest/Stage/StageListView.h"
#include "Classes/View/Quest/Stage/StageSigns.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveRootNode.h"
#include "Classes/View/Widget/Thumbnail/RewardPicture.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/EventAreaModel.h"
#include "Classes/models/Ranking/ScoreAttackResultModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/Sprite.h"

using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using Quorvane::DateTime;
using State = UnlockContentsModel::State;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("StageListView", key);
}

std::string closedText(const StageModel* stage) {
    DateTime end = stage->getCloseEndDate();
    const bool isForGood = end.isUnlimited();
    if (!isForGood) end = end.addSeconds(1);
    const std::string& message = stage->getScheduleMessage();
    return Quorvane::String::format(end.toDisplayString(text("STAGE_OPEN_DATE")),
                                    !message.empty() ? message
                                    : isForGood      ? text("STAGE_CLOSED_MESSAGE")
                                                     : text("STAGE_OPEN_DEFAULT_MESSAGE"));
}

bool hasDetail(StageModel* stage) {
    AreaModel* area = stage->getArea();
    return stage->isAvailable() && area->getType() != QuestType::Ranking &&
           (area->getType() == QuestType::Normal || !area->getIntroduction().empty() ||
            (dynamic_cast<EventAreaModel*>(area) && !area->getDetailPageUrl().empty()));
}

const char* wordOf(StageModel* stage) {
    switch (stage->getTarget()) {
        case QuestTarget::SingleOnly:
            return stage->getArea()->getTileType() == QuestTileType::Story ? "" : "solo_";
        case QuestTarget::MultiOnly:
        case QuestTarget::PublicOnly:
            return "multi_";
        case QuestTarget::LineOnly:
            return "line_";
        default:
            return "";
    }
}

void setUsable(UILayer* row, bool usable) {
    if (auto* button = dynamic_cast<UIInputComponent*>(row->GetUIComponent("detailButton")))
        button->SetEnabled(usable);
}

void showDweller(UILayer* row, UnitModel* dweller) {
    row->setShown("unknown_thumbnail", !dweller);
    auto* thumbnail = row->getOptionalComponent<Thumbnail>("bonusIcon");
    if (!thumbnail) return;
    thumbnail->setVisible(dweller);
    if (!dweller) return;
    auto* model = ThumbnailViewModel::create(dweller);
    model->setStatus(ThumbnailViewModel::IndicateStatuses::None);
    model->setSubStatus(ThumbnailViewModel::SubIndicateStatuses::None);
    thumbnail->set(model);
}

// A unit shows its own picture, and its detail when it is held.
void showFirstClear(UILayer* row, GiftItemModel* reward, bool isReceived) {
    row->setShown("first_clear", reward);
    if (!reward) return;
    row->setShown("fc_get", isReceived);
    auto* icon = row->GetUIComponent<engine::Sprite>("fc_item");
    UnitModel* unit = reward->getUnit();
    if (!unit) return showRewardPicture(*reward, icon, nullptr);
    icon->setOpacity(0);
    Thumbnail* thumbnail = Thumbnail::create();
    showRewardPicture(*reward, nullptr, thumbnail);
    ThumbnailViewModel* model = thumbnail->getViewModel();
    model->setStatus(ThumbnailViewModel::IndicateStatuses::None);
    model->setSubStatus(ThumbnailViewModel::SubIndicateStatuses::None);
    model->setRarityVisible(true);
    thumbnail->reset();
    thumbnail->setPosition(Vec2(icon->getContentSize()) * 0.5f);
    thumbnail->setSwallowsTouches(true);
    thumbnail->setTarget(nullptr, [unit = RefPtr<UnitModel>(unit)](auto*) {
        DefaultTransition::pushTo(UnitDetailView::create(unit), true);
    });
    icon->addChild(thumbnail);
}

void showKey(UILayer* row, StageModel* stage, const StageSigns& signs) {
    const ItemModel* key = signs.key;
    const bool isFreeEvent = key && key->getCode() != "polygon" && key->getCount() < 1 &&
                             stage->getArea()->getType() == QuestType::LockEvent;
    row->setShown("lock_keys", stage->isLocked() && !stage->isStageClosed() && !isFreeEvent);
    if (!key) return;
    const bool isPolygon = key->getCode() == "polygon";
    row->setShown("txt_free", signs.isKeyFree);
    row->setShown("txt_key", !signs.isKeyFree);
    row->setText("txt_key", std::to_string(key->getCount()));
    row->setText("txt_consume", text(isPolygon ? "CONSUME_POLYGON" : "CONSUME_KEY"));
    row->setPicture("ico_key",
                    isPolygon ? "00_common/ico_poly.png" : ImageStore::getImage(key->getImageFilename()));
}

void showBestScore(UILayer* row, const ScoreAttackResultModel* best) {
    row->setText("bestScore", best ? Quorvane::Number::separate(best->getScore()) : "");
    const std::string mark = best ? best->getEvaluation() : "";
    for (const char* rank : {"SSS", "SS", "S", "A", "B", "C"}) {
        row->setShown(std::string("rank_") + rank, mark == rank);
    }
}

// What only stages without a score show.
void fillGeneral(UILayer* row, StageModel* stage, const StageSigns& signs, long index,
                 Drelm::Framework::UI::IUIInputDelegate* screen) {
    const std::string frame = signs.firstClear ? "tb" : "t";
    for (const char* other : {"listItem_tb", "listItem_t", "listItem_b", "listItem"})
        row->setShown(other, false);
    for (const char* label : {"remainingLbl_tb", "remainingLbl_t", "remainingLbl_b", "remainingLbl"}) {
        row->setShown(label, false);
    }
    row->setShown("listItem_" + frame, true);
    row->setText("titleLbl_" + frame, stage->getNameWithoutDifficulty());
    row->setText("quest_level_" + frame, stage->getDifficultyName());
    row->setPicture("normal", "05_quest/bgi_quest_eventStageList_" + (wordOf(stage) + frame) + ".png");
    row->setShown("gray", !stage->isAvailable());
    showLimitedBonuses(row, signs.hasBugMaxBonus, signs.hasLimitedBonus, signs.hasDefragBonus);
    showFirstClear(row, signs.firstClear, stage->getStatus() == QuestStatus::Clear);
    if (hasDetail(stage)) {
        row->AddInputDelegate("detailButton", screen);
        row->GetUIComponent("detailButton")->setTag(static_cast<int>(index));
    } else {
        setUsable(row, false);
        row->setShown("quest_info", false);
    }
}

}  // namespace

engine::TableViewCell* StageListView::tableCellAtIndexForNormalCell(engine::TableView* table, long index) {
    StageModel* stage = rows[static_cast<std::size_t>(index)];
    const StageSigns& seen = signs[static_cast<std::size_t>(index)];
    const bool isScored = stage->getType() == StageType::ScoreAttack, isClosed = stage->isStageClosed();
    const ListRow made = listRow(
        table, index, isScored ? "View/Quest_EventItem_ScoreAttack.ccbi" : "View/Quest_EventItem.ccbi");
    UILayer* row = made.content;
    made.root->setEnabled(true);
    if (row->getOptionalComponent("chosen")) row->setShown("chosen", index == chosenRow);

    bool isRankTooLow = false;
    if (isScored) {
        row->setText("titleLbl", stage->getNameWithoutDifficulty());
        row->setText("quest_level", stage->getDifficultyName());
        setUsable(row, false);
        row->setShown("quest_info", false);
        row->setShown("lock", !stage->isAvailable());
        showBestScore(row, seen.best);
    } else {
        fillGeneral(row, stage, seen, index, this);
        isRankTooLow = My::player()->getRank() < stage->getNeedRank();
        row->setShown("lock", isRankTooLow);
        if (isRankTooLow) {
            row->setText("unlock_terms",
                         Quorvane::Number::format(stage->getNeedRank(), text("RANK_CONDITION")));
        }
    }
    row->setText("costLbl", std::to_string(seen.cost));
    row->setShown("Beginner", seen.isForBeginners && !isClosed);
    showStatus(row, isClosed || isRankTooLow ? QuestStatus::None : stage->getStatus());
    if (!isClosed && !isRankTooLow) showBonuses(row, seen.bonuses);
    showDweller(row, seen.dweller);
    if (row->getOptionalComponent("lock_keys")) showKey(row, stage, seen);

    if (!row->getOptionalComponent("lock4")) return made.cell;
    const bool isDifficultyOpen = seen.difficulty == State::Unlocked;
    row->setShown("lock4", !isDifficultyOpen || isClosed);
    if (isDifficultyOpen && !isClosed) return made.cell;
    setUsable(row, false);
    showLockCaption(row, isClosed && seen.difficulty != State::Locked ? closedText(stage) : seen.criteria);
    if (seen.difficulty == State::Pending && !isClosed) {
        pendingUnlockRow = index;
        row->runAction(engine::CallFunc::create([=] { openDifficulty(row, seen.feature); }));
    }
    return made.cell;
}

// Once for all rows of the difficulty.
void StageListView::openDifficulty(UILayer* row, UnlockContentsModel::Function feature) {
    stageTable->cancelInertia();
    auto refresh =
        engine::whileAlive(this, [this] { runAction(engine::CallFunc::create([this] { refreshRows(); })); });
    opening = openLock(this, row, feature, refresh);
}

engine::TableViewCell* StageListView::tableCellAtIndexForBonusCell(engine::TableView* table, long index) {
    const ListRow row = emptyRow(table, index);
    row.root->setEnabled(false);
    auto* balloon = ScoreAttackBonusBalloon::create(dynamic_cast<ScoreAttackStageModel*>(rows.back()));
    balloon->setPosition(Vec2(row.root->getContentSize()) * 0.5f);
    row.root->addChild(balloon, 0, ResponsiveRootNode::kTag);
    return row.cell;
}
