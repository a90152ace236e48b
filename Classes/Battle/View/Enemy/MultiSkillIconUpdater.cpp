#include "Classes/Battle/View/Enemy/MultiSkillIconUpdater.h"

#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/FieldNode.h"
#include "Classes/Battle/Common/Status/EnemyCounterStatusNode.h"
#include "Classes/Battle/Common/Status/FieldStatusNodeBase.h"
#include "Classes/Battle/Common/Status/TurnDamageStatusNode.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"

#include <algorithm>

namespace Battle {
namespace {

const engine::Size kCell(34.736843f, 30);
constexpr float kIconScale = 0.7894737f;
constexpr int kLayerTag = 123;

}  // namespace

MultiSkillIconUpdater::MultiSkillIconUpdater(engine::Node* anchor) : anchor(anchor) {
    if (!anchor) return;
    tableView = engine::TableView::create(this, anchor->getContentSize());
    tableView->setDirection(engine::ScrollDirection::horizontal);
    tableView->setTouchEnabled(false);
    tableView->_updateContentSize();
    anchor->addChild(tableView);
}

MultiSkillIconUpdater::~MultiSkillIconUpdater() {
    if (!tableView) return;
    tableView->setDataSource(nullptr);
    tableView->removeFromParent();
}

// ---- What there is ----

void MultiSkillIconUpdater::updateStatus(bool reload) {
    statuses.clear();
    if (!anchor) return;
    auto add = [this](StatusNodeBase* status) {
        if (!status->isAbility() && !status->getIconName().empty()) statuses.push_back(status);
    };
    BattleNode* battle = BattleNode::getInstance();
    FieldNode* field = battle ? battle->getFieldNode() : nullptr;
    for (NodeBase* owner : owners) {
        for (StatusNodeBase* status : owner->GetChildren<StatusNodeBase>()) add(status);
        auto* character = dynamic_cast<CharacterNode*>(owner);
        if (!character || !field) continue;
        for (StatusNodeBase* status : field->GetChildren<StatusNodeBase>()) {
            auto* onField = dynamic_cast<FieldStatusNodeBase*>(status);
            if (onField && onField->isTarget(character)) add(status);
        }
    }
    std::vector<StatusModel> kinds;
    for (StatusNodeBase* status : statuses) {
        const StatusModel kind{status->getIconName(), status->getStatusType()};
        if (std::find(kinds.begin(), kinds.end(), kind) == kinds.end()) kinds.push_back(kind);
    }
    if (kinds == icons) return;  // the icons' turns go on
    icons = std::move(kinds);
    if (reload) tableView->reloadData();
}

template <class Status>
bool MultiSkillIconUpdater::has() {
    updateStatus(true);
    return std::any_of(statuses.begin(), statuses.end(),
                       [](StatusNodeBase* status) { return dynamic_cast<Status*>(status) != nullptr; });
}

bool MultiSkillIconUpdater::hasVirus() {
    return has<TurnDamageStatusNode>();
}

bool MultiSkillIconUpdater::hasCounter() {
    return has<EnemyCounterStatusNode>();
}

// ---- The row ----

engine::Size MultiSkillIconUpdater::cellSizeForTable(engine::TableView*) {
    return kCell;
}

long MultiSkillIconUpdater::numberOfCellsInTableView(engine::TableView*) {
    const int places = static_cast<int>(anchor->getContentSize().width) / static_cast<int>(kCell.width);
    return std::min<long>(places, static_cast<long>(icons.size()));
}

engine::TableViewCell* MultiSkillIconUpdater::tableCellAtIndex(engine::TableView* table, long index) {
    engine::TableViewCell* cell = table->dequeueCell();
    if (!cell) {
        cell = engine::TableViewCell::create();
        auto* layer = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
            "asset/interface/ui/duv_SkillItem02.ccbi");
        if (layer) {
            layer->setScale(kIconScale);
            layer->setPosition(Vec2(kCell) * 0.5f);
            cell->addChild(layer, 0, kLayerTag);
        }
    }
    cell->setTag(static_cast<int>(index));
    auto* layer = dynamic_cast<UILayer*>(cell->getChildByTag(kLayerTag));
    if (!layer) return cell;
    show(layer, index);
    layer->setVisible(true);
    const bool takeTurns = numberOfCellsInTableView(table) < static_cast<long>(icons.size());
    if (Node* icon = layer->GetUIComponent("icon")) icon->setTag(static_cast<int>(index));
    if (takeTurns) {
        layer->setTimelineEndCallback([this, layer](const std::string&) { showNext(layer); });
    } else {
        layer->setTimelineEndCallback(nullptr);
    }
    layer->playTimeline(takeTurns ? "Skill Change 02" : "Skill 02");
    return cell;
}

void MultiSkillIconUpdater::show(UILayer* layer, long item) const {
    const StatusModel& status = icons[static_cast<std::size_t>(item)];
    if (auto* icon = layer->GetUIComponent<engine::Sprite>("icon")) icon->setSpriteFrame(status.iconName);
    if (auto* ground = layer->GetUIComponent<engine::Sprite>("buf")) {
        ground->setSpriteFrame(status.statusType ? "bgi_Skillicon_Red_Infinite.png"
                                                 : "bgi_Skillicon_Blue_Infinite.png");
    }
}

// Each place shows every so-manieth icon; past the last one it stays empty for a turn.
void MultiSkillIconUpdater::showNext(UILayer* layer) {
    Node* icon = layer->GetUIComponent("icon");
    const long places = numberOfCellsInTableView(tableView), count = static_cast<long>(icons.size());
    if (!icon || places < 1) return;
    long next = icon->getTag() + places;
    if (next >= (count + places - 1) / places * places) next %= places;
    icon->setTag(static_cast<int>(next));
    layer->setVisible(next < count);
    if (next < count) show(layer, next);
    layer->playTimeline("Skill Change 02");
}

}  // namespace Battle
