/*
 * Picks from the player's quests those that belong to one list, and checks whether a chosen one
 * may be entered. The list type has to be set before `init()`, which takes either the current or
 * the announced quests and then tells the delegate. Choosing a category or a chapter only stores
 * the filter, and the next `init()` applies it. Choosing a quest writes it into the shared battle
 * information.
 */
#include "Classes/Keeper/Quest/AreaListKeeper.h"

#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/EventAreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "platform/engine/base/Make.h"

#include <algorithm>
#include <limits>

AreaListKeeper* AreaListKeeper::create(BattleInformationModel* information) {
    return engine::make<AreaListKeeper>(information);
}

// Stores the information only. The list stays empty until the `init` without arguments runs.
bool AreaListKeeper::init(BattleInformationModel* given) {
    information = given;
    return true;
}

void AreaListKeeper::init() {
    // Both halves only add, so without this a rebuild would keep quests of the former type or
    // filter.
    areas.clear();
    if (type == AreaListType::EventSchedule || type == AreaListType::EnhanceSchedule)
        initPreviewAreas();
    else
        initAreas();
    if (delegate) delegate->showOnInit();
}

void AreaListKeeper::initAreas() {
    for (AreaModel* area : My::quests()) {
        // The first quest with an id that belongs here wins, and later ones with that id are
        // skipped.
        auto isSame = [&](AreaModel* other) { return other->getAreaId() == area->getAreaId(); };
        if (std::none_of(areas.begin(), areas.end(), isSame) && belongs(area)) areas.pushBack(area);
    }
}

void AreaListKeeper::initPreviewAreas() {
    for (AreaModel* area : My::previewQuests()) {
        // Event 12 announced with two different starts gives two entries. An area that isn't an
        // `EventAreaModel` is entered once per id, whatever its start.
        auto isSame = [&](AreaModel* other) {
            // An event that is announced for two dates stands there twice.
            return other->getAreaId() == area->getAreaId() &&
                   (!dynamic_cast<EventAreaModel*>(area) || other->getStart() == area->getStart());
        };
        if (std::none_of(areas.begin(), areas.end(), isSame) && isAnnounced(area)) areas.pushBack(area);
    }
}

// The first rule that knows the quest decides.
bool AreaListKeeper::belongs(AreaModel* area) const {
    const QuestType kind = area->getType();
    const QuestTileType tile = area->getTileType();
    const bool isEventList = type == AreaListType::Event && area->isVisible();
    // Has to stand before the next rule, which would put such an event among the normal quests.
    if (kind == QuestType::Normal && dynamic_cast<EventAreaModel*>(area)) {
        return isEventList && tile != QuestTileType::Special;
    }
    // Those with a story tile go on to the tile rules below.
    if ((kind == QuestType::Tutorial || kind == QuestType::Normal) && tile != QuestTileType::Story) {
        return type == AreaListType::Normal && area->isAvailable();
    }
    // The tile goes before the kind, so an event with a daily tile is in the daily list and not
    // among the events.
    switch (tile) {
        case QuestTileType::Story:
            // A chapter below 1, such as the initial -1, lets all chapters in.
            return type == AreaListType::Story &&
                   (selectedChapterId < 1 || area->getStoryChapterId() == selectedChapterId);
        case QuestTileType::Daily:
            return type == AreaListType::Daily;
        case QuestTileType::Reinforced:
            return type == AreaListType::Enhance;
        default:
            break;
    }
    switch (kind) {
        case QuestType::Event:
        case QuestType::Weekly:
        case QuestType::LockEvent:
            return isEventList && tile != QuestTileType::Special;
        // Unlike the events above, also with a special tile.
        case QuestType::Guerilla:
            return isEventList;
        case QuestType::Lock: {
            // Null for an area of another class, which is then listed only while no category is
            // chosen.
            auto* locked = dynamic_cast<LockAreaModel*>(area);
            return type == AreaListType::Lock &&
                   (selectedCategory.getId() < 1 ||
                    (locked && locked->getCategoryId() == selectedCategory.getId()));
        }
        case QuestType::Loop:
            return type == AreaListType::Tower;
        case QuestType::Accessor:
        case QuestType::DailyAccessor:
        case QuestType::WeeklyAccessor:
            return type == AreaListType::Weapon;
        default:
            return false;
    }
}

bool AreaListKeeper::isAnnounced(AreaModel* area) const {
    const QuestTileType tile = area->getTileType();
    // Each schedule takes one tile, so with any other list type nothing is announced.
    const bool isWanted = (type == AreaListType::EventSchedule && tile == QuestTileType::Event) ||
                          (type == AreaListType::EnhanceSchedule && tile == QuestTileType::Reinforced);
    const QuestType kind = area->getType();
    return isWanted &&
           (kind == QuestType::Weekly || kind == QuestType::Event || kind == QuestType::LockEvent) &&
           area->shouldShowOnSchedule();
}

BattleInformationModel::PlayMode AreaListKeeper::getSelectedPlayMode() const {
    // Needs the battle information to be there, while `getSelectedArea` copes without it.
    return information->getPlayMode();
}

AreaModel* AreaListKeeper::getSelectedArea() const {
    return information ? information->getArea() : nullptr;
}

int AreaListKeeper::canSelect(AreaModel* area) {
    constexpr int kRankTooLow = 2908, kNoPlayLeft = 2925;
    const int rank = My::player()->getRank();
    // The maximum stands for no available stage, and then the rank isn't compared. With available
    // stages for ranks 10 and 5 and a closed one for 3, the lowest is 5, so rank 4 gets 2908.
    int lowest = std::numeric_limits<int>::max();
    for (StageModel* stage : area->getStages()) {
        if (stage->isAvailable()) lowest = std::min(lowest, stage->getNeedRank());
    }
    if (lowest != std::numeric_limits<int>::max() && rank < lowest) return kRankTooLow;
    // Above 4 only the play limit is left to check. Up to 4 that limit isn't looked at, and the
    // three weapon kinds need a rank above 0.
    if (AreaModel::getTutorialVersion(true) > 4) return area->isReachLimit() ? kNoPlayLeft : 0;
    const QuestType kind = area->getType();
    const bool dropsWeapons =
        kind == QuestType::Accessor || kind == QuestType::DailyAccessor || kind == QuestType::WeeklyAccessor;
    return dropsWeapons && rank <= 0 ? kRankTooLow : 0;
}

void AreaListKeeper::select(AreaModel* area) {
    // Set before the check, so the quest stays selected even when the delegate hears that it can't
    // be entered.
    information->setArea(area);
    const int code = canSelect(area);
    if (!delegate) return;
    if (code == 0)
        delegate->successSelect();
    else
        delegate->failSelect(code);
}

void AreaListKeeper::select(const LockAreaModel::Category& category) {
    selectedCategory = category;
    if (delegate) delegate->successSelect();
}

void AreaListKeeper::select(int chapterId) {
    // Any number below 1 lifts the filter again.
    selectedChapterId = chapterId;
    if (delegate) delegate->successSelect();
}
