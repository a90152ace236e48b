#include "Classes/Battle/Common/Status/StatusUtility.h"

#include "Classes/Battle/Common/Status/Board/DisBombStatusNode.h"
#include "Classes/Battle/Common/Status/Board/DisPanelStatusNode.h"
#include "Classes/Battle/Common/Status/Board/EnhanceBlockStatusNode.h"
#include "Classes/Battle/Common/Status/Look/ChangeAttributeStatusNode.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"

namespace Battle {
namespace {

// The value of the model that tells an effect's kinds apart
struct KindRow {
    const char *effect, *value;
};
constexpr KindRow kKinds[] = {
    {"enhance", "status"},
    {"enemy_enhance", "status"},
    {"change_panel_ratio", "status"},
    {"tolerance", "target"},
    {"barrier_attack_skill_color", "option"},
    {"barrier_attack_skill_tribe", "option"},
    {"barrier_attack_skill_type", "option"},
    {"drop_block", "block_type"},
};

BlockAttribute unitColor(const std::string& word) {
    constexpr const char* kColors[] = {"none", "red", "green", "blue", "yellow"};
    const auto* found = std::find(std::begin(kColors), std::end(kColors), word);
    return found == std::end(kColors) ? BlockAttribute::None : static_cast<BlockAttribute>(found - kColors);
}

}  // namespace

std::string StatusUtility::getParamStr(StatusNodeBase* status, const std::string& name) {
    using Drelm::Framework::Battle::parameterAs;
    const auto* parameter = parameterAs<std::string>(status->GetModel()->GetParam(name.c_str()));
    return parameter ? parameter->GetValue() : "";
}

bool StatusUtility::isMatchTargetEffect(StatusNodeBase* status, const std::string& effect,
                                        const std::string& kind) {
    if (status->getEffect() != effect) return false;
    if (kind.empty()) return true;
    for (const KindRow& row : kKinds) {
        if (effect == row.effect) return getParamStr(status, row.value) == kind;
    }
    const BlockAttribute color = BlockUtility::getBlockAttribute(kind);
    if (auto* panels = dynamic_cast<DisPanelStatusNode*>(status); panels && effect == "dis_panel") {
        return panels->getTargetAttribute() == color;
    }
    if (auto* bombs = dynamic_cast<DisBombStatusNode*>(status); bombs && effect == "dis_bomb") {
        return bombs->getTargetAttribute() == color;
    }
    if (auto* blocks = dynamic_cast<EnhanceBlockStatusNode*>(status); blocks && effect == "enhance_block") {
        return blocks->getBlockAttribute() == color;
    }
    if (auto* changed = dynamic_cast<ChangeAttributeStatusNode*>(status);
        changed && effect == "change_attribute") {
        return changed->getChangeAttribute() == unitColor(kind);
    }
    return true;
}

}  // namespace Battle
