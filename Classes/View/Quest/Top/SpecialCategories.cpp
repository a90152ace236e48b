// Which special quests are listed, and in which order.
#include "Classes/Keeper/Quest/QuestTiles.h"
#include "Classes/View/Quest/Top/SpecialAreaCategoryView.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Quest/Area/RaidAreaModel.h"
#include "Classes/models/Quest/Area/RankingAreaModel.h"
#include "Classes/models/Quest/Area/TotalWarAreaModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Traversal/TraversalModel.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/SortByKey.h"

#include <algorithm>
#include <map>
#include <tuple>

using Category = SpecialAreaCategoryView::Category;
using Function = UnlockContentsModel::Function;
using State = UnlockContentsModel::State;

namespace {

// Looked up like an ordinary quest id, so a calendar tile that carries it speaks for its whole
// kind. Event rows ask with the id of their area instead.
constexpr int kWholeKind = -1;  // in place of a quest's id

// Null when that is of another kind.
template <class Area>
Area* firstVisible(QuestType type) {
    for (AreaModel* area : My::questsOf(type)) {
        // The search ends at the first visible area whatever its class, so later visible areas are
        // not looked at even if they would fit.
        if (area->isVisible()) return dynamic_cast<Area*>(area);
    }
    return nullptr;
}

bool isAnyVisible(std::initializer_list<QuestType> types) {
    return std::any_of(types.begin(), types.end(), [](QuestType type) {
        // Held in a local so that begin and end belong to one and the same list.
        const Vector<AreaModel*> areas = My::questsOf(type);
        return std::any_of(areas.begin(), areas.end(), [](AreaModel* area) { return area->isVisible(); });
    });
}

// What the calendar says of the kinds and of single quests
class Calendar {
public:
    int orderOf(QuestType type, int questId) const {
        // Without a tile the order is 0, so such a row ties with tiles whose order is 0.
        const QuestKeeper::SpecialTileData* tile = find(type, questId);
        return tile ? tile->getDisplayOrder() : 0;
    }
    std::string bannerOf(QuestType type) const {
        // Kinds missing here, such as TotalWar and Event, get an empty string unless the calendar
        // has a banner; listCategories sets their picture afterwards.
        static const std::map<QuestType, const char*> usual = {
            {QuestType::Ranking, "ranking"},     {QuestType::Raid, "raid"},
            {QuestType::Traversal, "traversal"}, {QuestType::Loop, "tower"},
            {QuestType::Accessor, "accessor"},   {QuestType::Lock, "lock"}};
        const QuestKeeper::SpecialTileData* tile = find(type, kWholeKind);
        // A banner from the calendar goes before the usual one. Without it Raid gives
        // "05_quest/Quest_Top/raid_M.png".
        if (tile && !tile->getBanner().empty()) return ImageStore::getImage(tile->getBanner());
        auto found = usual.find(type);
        return found == usual.end() ? "" : std::string("05_quest/Quest_Top/") + found->second + "_M.png";
    }

private:
    const QuestKeeper::SpecialTileData* find(QuestType type, int questId) const {
        for (const QuestKeeper::SpecialTileData* tile : tiles) {
            // Kind and id must both match, and the first such tile wins.
            if (tile->getQuestType() == type && tile->getQuestId() == questId) return tile;
        }
        return nullptr;
    }

    // Fetched once per Calendar, so all rows of one listing are judged by the same tiles.
    Vector<QuestKeeper::SpecialTileData*> tiles = QuestKeeper::getSpecialTileData();
};

// Fills in what the rows have in common. The order and the default banner are those of the whole
// kind, and callers overwrite them where a single quest has its own.
Category* row(const Calendar& calendar, QuestType type, Function feature, int status,
              AreaModel* area = nullptr) {
    Category* category = Category::create();
    category->setType(type);
    category->setArea(area);
    category->setStatus(status);
    category->setDefaultBanner(calendar.bannerOf(type));
    category->setLockState(UnlockContentsModel::getState(feature));
    category->setDisplayOrder(calendar.orderOf(type, kWholeKind));
    return category;
}

// For events that are in sight before they begin and after they have ended
template <class Area>
int statusOf(const Area* area) {
    // Null means that no fitting area is visible. A raid in Preview or Calculating is visible but
    // not Open, so it becomes Waiting and not Closed.
    if (!area) return Category::Closed;
    return area->getState() == Area::Open ? Category::Open : Category::Waiting;
}

}  // namespace

// Rows are appended, so the list must be empty before. Each kind except Event gets a row even when
// nothing is on, which then shows as closed.
void SpecialAreaCategoryView::listCategories() {
    const Calendar calendar;
    auto* ranking = firstVisible<RankingAreaModel>(QuestType::Ranking);
    categories.pushBack(row(calendar, QuestType::Ranking, Function::Ranking, statusOf(ranking), ranking));
    auto* raid = firstVisible<RaidAreaModel>(QuestType::Raid);
    categories.pushBack(row(calendar, QuestType::Raid, Function::Raid, statusOf(raid), raid));

    const Vector<TraversalModel*> boards = TraversalModel::getAvailableSchedule();
    for (TraversalModel* schedule : boards) {
        // One row for each board. It has no area, so its picture and its end come from the board.
        Category* category = row(calendar, QuestType::Traversal, Function::Traversal, Category::Open);
        category->setTraversal(schedule);
        categories.pushBack(category);
    }
    if (boards.empty())
        categories.pushBack(row(calendar, QuestType::Traversal, Function::Traversal, Category::Closed));

    // Its lock is the screen's: the row never sorts as locked.
    auto* war = firstVisible<TotalWarAreaModel>(QuestType::TotalWar);
    // Kept apart from the row because the cells read it in stateOf and set it to Unlocked when the
    // lock has burst.
    totalWarLockState = UnlockContentsModel::getState(Function::TotalWar);
    Category* totalWar = row(calendar, QuestType::TotalWar, Function::None, statusOf(war), war);
    // Replaces the banner that row() chose, so one given by the calendar has no effect for total
    // war.
    totalWar->setDefaultBanner(
        ImageStore::getFilePathWithCheckDownloaded("05_quest/Quest_Top/totalwar_M.png"));
    categories.pushBack(totalWar);

    EventAreaModel* tower = EventAreaModel::getAvailableTowerArea();
    // A tower is either open or closed here, never waiting; when closed, the area is null.
    categories.pushBack(
        row(calendar, QuestType::Loop, Function::Loop, tower ? Category::Open : Category::Closed, tower));
    // The three kinds share a single Accessor row, and one visible area of any of them opens it.
    const bool hasWeapons =
        isAnyVisible({QuestType::Accessor, QuestType::DailyAccessor, QuestType::WeeklyAccessor});
    categories.pushBack(row(calendar, QuestType::Accessor, Function::Accessor,
                            hasWeapons ? Category::Open : Category::Closed));
    categories.pushBack(row(calendar, QuestType::Lock, Function::Lock,
                            isAnyVisible({QuestType::Lock}) ? Category::Open : Category::Closed));

    for (AreaModel* area : My::questsOf(QuestTileType::Special)) {
        auto* event = dynamic_cast<EventAreaModel*>(area);
        // LockEvent areas are listed as Event rows as well, so their order is looked up under
        // Event too.
        const bool isEvent = area->getType() == QuestType::Event || area->getType() == QuestType::LockEvent;
        if (!event || !isEvent) continue;
        Category* category = row(calendar, QuestType::Event, Function::Event, Category::Open, event);
        category->setDefaultBanner(ImageStore::getImage(event->getImageFilename()));
        // Takes the place of the order of the whole kind. An event without a tile of its own gets
        // 0, not the order of its kind.
        category->setDisplayOrder(calendar.orderOf(QuestType::Event, area->getAreaId()));
        categories.pushBack(category);
    }
    sortCategories(categories);
}

void SpecialAreaCategoryView::sortCategories(Vector<Category*>& list) {
    engine::sortByKey(list, [](const Category* category) {
        // Compared from left to right, and false is less than true. Pending is not Locked, so such
        // a row counts with the unlocked ones. Status comes before order: status values 2 and 1
        // give -2 and -1, and the display orders matter only between equal statuses.
        return std::make_tuple(category->getLockState() == State::Locked, -category->getStatus(),
                               category->getDisplayOrder());
    });
}

// ---- A row ----

Category::Category() = default;
Category::~Category() = default;

Category* Category::create() {
    return engine::pooled(RefPtr<Category>::adopt(new Category));
}

void Category::setTraversal(TraversalModel* model) {
    traversal = model;
}

std::string Category::getBanner() const {
    auto* event = dynamic_cast<EventAreaModel*>(area.get());
    // The picture of the event itself goes first, then that of the board, then the default. A
    // tower's area is an event too, so its picture goes before the calendar's banner.
    if (event && !event->getImageFilename().empty()) return ImageStore::getImage(event->getImageFilename());
    if (traversal && !traversal->getFilename().empty()) return ImageStore::getImage(traversal->getFilename());
    return defaultBanner;
}
