#include "Classes/Battle/View/Status/StatusGrid.h"

#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/FieldNode.h"
#include "Classes/Battle/Common/Status/FieldStatusNodeBase.h"
#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "Classes/Battle/View/Status/StatusIconUpdater.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

namespace Battle {

bool StatusGrid::add(StatusNodeBase& status) {
    if (status.getSkillKindType() == StatusNodeBase::Ability || status.getIconName().empty()) return false;
    const StatusRowInfo row{status.getIconName(), status.getDescription(false, false), status.getTurn(),
                            status.getStatusType()};
    auto same = std::find_if(rows.begin(), rows.end(), [&row](const StatusRowInfo& other) {
        return other.statusType == row.statusType && other.iconName == row.iconName &&
               other.description == row.description;
    });
    if (same == rows.end()) {
        rows.push_back(row);
    } else {
        same->turn = same->turn < 0 || row.turn < 0 ? -1 : std::max(same->turn, row.turn);
    }
    return true;
}

StatusGrid StatusGrid::ofFighter(const CharacterNode& fighter, bool withBoard) {
    StatusGrid grid;
    for (auto* status : fighter.GetChildren<StatusNodeBase>()) {
        const bool isListed =
            withBoard || !(StatusIconUpdater::isOfBoard(*status) || status->getEffect() == "panel_virus");
        if (isListed) grid.add(*status);
    }
    return grid;
}

StatusGrid StatusGrid::ofField(CharacterNode& fighter, Invoker invoker, bool withBoard) {
    StatusGrid grid;
    const FieldNode* field = BattleNode::getInstance()->getFieldNode();
    if (!field) return grid;
    for (auto* status : field->GetChildren<StatusNodeBase>()) {
        auto* reach = dynamic_cast<FieldStatusNodeBase*>(status);
        if (!reach || !reach->isTarget(&fighter)) continue;
        if (status->GetModel()->GetValue<int>("invoker_type") != invoker) continue;
        if (!withBoard && StatusIconUpdater::isOfBoard(*status)) continue;
        if (grid.add(*status)) grid.fieldName = reach->getFieldName();
    }
    return grid;
}

std::string StatusGrid::getFieldTitle() const {
    for (const char* color : {"ostrel", "red", "green", "blue", "yellow"}) {
        if (fieldName != std::string(color) + "_field") continue;
        std::string name = color;
        std::transform(name.begin(), name.end(), name.begin(), [](char c) { return c - 'a' + 'A'; });
        return "INFO_" + name + "_FIELD_HEADER";
    }
    return "INFO_FIELD_STATUS_HEADER";
}

Node* StatusGrid::create(float width, float leastHeight, const std::string& side) const {
    using Drelm::Framework::UI::UILayer;
    constexpr float kRowHeight = 38, kMargin = 4;
    const auto lines = static_cast<float>((rows.size() + 1) / 2);
    auto* grid = Node::create();
    grid->setContentSize(Size(width, std::max(lines * kRowHeight + 2 * kMargin, leastHeight)));
    for (std::size_t i = 0; i < rows.size(); ++i) {
        auto* row = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
            "asset/interface/ui/duv_BattleStatus_ActiveSkill_ico.ccbi");
        if (!row) break;  // logged
        const StatusRowInfo& info = rows[i];
        for (const char* other : {"Player", "Enemy"}) {
            auto* label = row->GetUIComponentAtAll<engine::Label>(std::string("text") + other);
            if (!label) continue;
            label->setVisible(side == other);
            label->setString(info.description);
            const float room = width / 2 - 90, wide = label->getContentSize().width;
            if (wide > room) label->setScale(room / wide);
        }
        if (auto* turn = row->GetUIComponentAtAll<engine::Label>("activeTurn"))
            turn->setString(info.turn < 0 ? "∞" : std::to_string(info.turn));
        for (auto [name, type] : {std::pair("bgBuff", 0), std::pair("bgDebuff", 1)}) {
            if (Node* back = row->GetUIComponentAtAll(name)) back->setVisible(info.statusType == type);
        }
        if (auto* icon = row->GetUIComponentAtAll<engine::Sprite>("icon"))
            icon->setSpriteFrame(info.iconName);
        row->ignoreAnchorPointForPosition(false);
        row->setAnchorPoint({0, 1});
        row->setPosition(i % 2 == 0 ? 0 : width / 2,
                         grid->getContentSize().height - static_cast<float>(i / 2) * kRowHeight - kMargin);
        grid->addChild(row);
    }
    return grid;
}

}  // namespace Battle
