#include "Classes/Battle/View/Status/StatusIconUpdater.h"

#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/FieldNode.h"
#include "Classes/Battle/Common/Status/FieldStatusNodeBase.h"
#include "Classes/Battle/Common/Status/Tolerance/ToleranceStatusNode.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

namespace Battle {
namespace {

constexpr float kScale = 0.8f;

template <std::size_t Count>
bool isAmong(const char* const (&words)[Count], const std::string& word) {
    return std::find(std::begin(words), std::end(words), word) != std::end(words);
}

std::vector<StatusNodeBase*> statusesOf(const std::vector<NodeBase*>& nodes) {
    std::vector<StatusNodeBase*> found;
    for (NodeBase* node : nodes) {
        if (!node) continue;
        for (NodeBase* child : node->children()) {
            if (auto* status = dynamic_cast<StatusNodeBase*>(child)) found.push_back(status);
        }
    }
    return found;
}

}  // namespace

bool StatusIconUpdater::isOfBoard(StatusNodeBase& status) {
    static constexpr const char* kEffects[] = {"panel_break",
                                               "invalidate_dis_panel",
                                               "change_bomb_range",
                                               "crash_condition",
                                               "enhance_crash",
                                               "time_limit",
                                               "dark",
                                               "degrade_crash",
                                               "color_gain",
                                               "invalidate_crash_panel",
                                               "multicolor_chain",
                                               "enhance_block"};
    static constexpr const char* kTolerated[] = {"dark", "time_limit", "bomb_small"};
    const std::string effect = status.getEffect();
    if (effect != "tolerance") return isAmong(kEffects, effect);
    auto* tolerance = dynamic_cast<ToleranceStatusNode*>(&status);
    return tolerance && isAmong(kTolerated, tolerance->getToleranceEffect());
}

StatusIconUpdater::StatusIconUpdater(std::vector<NodeBase*> nodes) : nodes(std::move(nodes)) {}

StatusIconUpdater::~StatusIconUpdater() {
    letGo();
}

void StatusIconUpdater::letGo() {
    if (!iconLayer) return;
    iconLayer->stopAllActions();
    iconLayer->setTimelineEndCallback(nullptr);
    iconLayer = nullptr;
}

void StatusIconUpdater::setIconUILayer(UILayer* layer) {
    letGo();
    if (!layer) return;
    iconLayer = layer;
    layer->setTimelineEndCallback([this](const std::string&) { startAnimation(); });
    layer->setScale(kScale);
    updateStatus();
}

void StatusIconUpdater::updateStatus() {
    if (!iconLayer) return;
    iconLayer->stopAllActions();
    index = 0;
    icons = collect();
    startAnimation();
}

void StatusIconUpdater::startAnimation() {
    if (!iconLayer) return;
    iconLayer->setVisible(!icons.empty());
    if (icons.empty()) return;
    if (index >= icons.size()) index = 0;
    const Icon& icon = icons[index++];
    auto show = [this](const char* part, const std::string& frame) {
        if (auto* sprite = iconLayer->GetUIComponentAtAll<engine::Sprite>(part))
            sprite->setSpriteFrame(frame);
    };
    show("buf", icon.background);
    show("icon", icon.frame);
    if (auto* turns = iconLayer->GetUIComponent<engine::Label>("turn")) {
        turns->setString(icon.turns < 0 ? "" : std::to_string(icon.turns));
    }
    const std::string timeline = icons.size() == 1 ? "Skill " : "Skill Change ";
    iconLayer->playTimeline(timeline + (icon.turns == -1 ? "02" : "01"));
}

std::vector<StatusIconUpdater::Icon> SkillIconUpdater::collect() {
    std::vector<StatusNodeBase*> statuses;
    FieldNode* field = BattleNode::getInstance()->getFieldNode();
    for (NodeBase* node : nodes) {
        for (StatusNodeBase* status : statusesOf({node})) statuses.push_back(status);
        auto* character = dynamic_cast<CharacterNode*>(node);
        if (!character) continue;
        for (StatusNodeBase* status : statusesOf({field})) {
            auto* ofField = dynamic_cast<FieldStatusNodeBase*>(status);
            if (ofField && ofField->isTarget(character)) statuses.push_back(status);
        }
    }
    std::vector<Icon> icons;
    for (StatusNodeBase* status : statuses) {
        const std::string frame = status->getIconName();
        if (status->isAbility() || frame.empty() || isOfBoard(*status)) continue;
        const int turns = status->getTurn();
        const std::string color =
            status->getStatusType() == StatusNodeBase::Buff ? "bgi_Skillicon_Blue" : "bgi_Skillicon_Red";
        auto same = std::find_if(icons.begin(), icons.end(), [&](const Icon& icon) {
            return icon.frame == frame && icon.background == color;
        });
        if (same == icons.end()) {
            icons.push_back({frame, color, turns});
        } else {
            same->turns = same->turns < 0 || turns < 0 ? -1 : std::max(same->turns, turns);
        }
    }
    for (Icon& icon : icons) icon.background += icon.turns == -1 ? "_Infinite.png" : ".png";
    return icons;
}

std::vector<StatusIconUpdater::Icon> AbilityIconUpdater::collect() {
    const std::vector<StatusNodeBase*> statuses = statusesOf(nodes);
    std::vector<Icon> icons;
    for (StatusNodeBase* status : statuses) {
        if (!status->isAbility() || status->isBugmaxEffect() || !status->isConditionActive()) continue;
        const std::string frame = status->getIconName();
        auto hides = [status](StatusNodeBase* other) {
            return !other->isAbility() && other->isHidingDuplicateAbilityIcon() &&
                   status->shouldHideAbilityIcon(other);
        };
        const bool isHidden =
            status->isHidingDuplicateAbilityIcon() && std::any_of(statuses.begin(), statuses.end(), hides);
        if (frame.empty() || isHidden) continue;
        icons.push_back({frame, status->isWeaponEffect() ? "bgi_Abilityicon_Pink_Infinite.png"
                                                         : "bgi_Abilityicon_Green_Infinite.png"});
    }
    return icons;
}

}  // namespace Battle
