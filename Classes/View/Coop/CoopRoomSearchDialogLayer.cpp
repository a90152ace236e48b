#include "Classes/View/Coop/CoopRoomSearchDialogLayer.h"

#include "Classes/View/Widget/List/ListPlace.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/models/Quest/Area/GuerillaAreaModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/SortByKey.h"

#include <set>

using Quorvane::Localized;

namespace {

bool isOffered(AreaModel* area) {
    switch (area->getType()) {
        case QuestType::Guerilla:
            return area->isVisible() && GuerillaAreaModel::isGuerillaTimeNow();
        case QuestType::Event:
        case QuestType::Weekly:
        case QuestType::LockEvent:
            return area->isAvailable();
        default:
            return false;
    }
}

}  // namespace

CoopRoomSearchDialogLayer* CoopRoomSearchDialogLayer::showDialog(Chosen chosen) {
    auto* dialog = engine::make<CoopRoomSearchDialogLayer>(std::move(chosen));
    if (!dialog) return nullptr;
    dialog->setDialogType(DialogType::OneButton, Localized::textOf("DialogLayer", "BUTTON_CLOSE"), "", "");
    dialog->show();
    return dialog;
}

bool CoopRoomSearchDialogLayer::init(Chosen chosen) {
    constexpr Size kDialog(600, 950), kList(570, 650);
    constexpr float kBottomMargin = 20;
    if (!DialogLayer::init("", nullptr, nullptr, nullptr)) return false;
    whenChosen = std::move(chosen);
    areas = getAreas();
    setDialogSize(kDialog);
    setHeaderVisible(true);
    setHeaderTitle(Localized::textOf("CoopRoomListView", "SEARCH_DIALOG_HEADER"));
    setCloseButtonVisible(false);

    Node* place = Node::create();
    place->setContentSize(kList);
    place->setAnchorPoint(Vec2(0.5f, 0.5f));
    place->setPosition(contents->getPosition() + Vec2(contents->getContentSize()) * 0.5f);
    layout->addChild(place);
    auto* table = ResponsiveTableView::create(this, kList, nullptr, 0, kBottomMargin);
    table->setDelegate(this);
    placeList(place, table);
    return true;
}

// A quest with several schedules counts once.
Vector<EventAreaModel*> CoopRoomSearchDialogLayer::getAreas() {
    Vector<EventAreaModel*> areas;
    std::set<int> known;
    for (AreaModel* area : AreaModel::getAllAvailableAreas()) {
        auto* event = dynamic_cast<EventAreaModel*>(area);
        if (!event || known.count(area->getAreaId()) || area->getTarget() == QuestTarget::SingleOnly ||
            !isOffered(area))
            continue;
        known.insert(area->getAreaId());
        areas.pushBack(event);
    }
    engine::sortByKey(
        areas, [](EventAreaModel* area) { return std::make_pair(area->getPriority(), area->getAreaId()); },
        std::greater<>());
    return areas;
}

engine::TableViewCell* CoopRoomSearchDialogLayer::tableCellAtIndex(engine::TableView* table, long index) {
    const EventAreaModel* area = areas[static_cast<std::size_t>(index)];
    auto row = listRow(table, index, "View/Quest_BannerItem.ccbi");
    row.content->setText("name", area->getName());
    row.content->setText("detail", area->getDescription());
    if (!area->getImageFilename().empty())
        row.content->setPicture("banner_image", ImageStore::getImage(area->getImageFilename()));
    return row.cell;
}

void CoopRoomSearchDialogLayer::tableCellTouched(engine::TableView*, engine::TableViewCell* cell) {
    const RefPtr<AreaModel> area = areas[static_cast<std::size_t>(cell->getIndex())];
    close();
    if (whenChosen) std::exchange(whenChosen, nullptr)(area);
}
