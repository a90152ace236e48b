#include "Classes/Battle/Common/Skill/Board/DimensionShieldSkillNodeBase.h"

#include "Classes/Battle/Common/Damage/DamageCalculator.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "libs/framework/Battle/Message.h"

#include <algorithm>

namespace Battle {

namespace {

constexpr float kBoardWidth = 640, kBoardHeight = 483 - 38.5f;  // without the strip at the top

}  // namespace

Vec2 DimensionShieldSkillNodeBase::calcPositionBySquareCount() const {
    const int rows = std::max(1, whole("square_count", 5)), cell = whole("position");
    const float count = static_cast<float>(rows);
    const float column = static_cast<float>(cell % rows), row = static_cast<float>(rows - 1 - cell / rows);
    return Vec2((column + 0.5f) * kBoardWidth / count, (row + 0.5f) * kBoardHeight / count);
}

Size DimensionShieldSkillNodeBase::calcSizeBySquareCount() const {
    const auto rows = static_cast<float>(std::max(1, whole("square_count", 5)));
    return Size(kBoardWidth / rows + 1, kBoardHeight / rows + 1);
}

void DimensionShieldSkillNodeBase::invoke(CharacterNode* performer) {
    Vec2 centre(real("x", -1), real("y", -1));
    Size size(real("w", 100), real("h", 100));
    if (has("square_count")) {
        centre = calcPositionBySquareCount();
        if (!has("w") && !has("h")) size = calcSizeBySquareCount();
    }
    if (has("size")) {
        // As far as a bomb of that size bursts
        constexpr float kPanelReach = 90;
        const int bomb = whole("size");
        const float reach =
            bomb < 1 ? 0 : kPanelReach * DamageCalculator::blockBreakRow(bomb)[DamageCalculator::kBurstRange];
        size = Size(2 * reach, 2 * reach);
    }
    auto fill = [&](Model& status) {
        status.SetValue("turn", whole("turn", 1));
        status.SetValue("x", centre.x);
        status.SetValue("y", centre.y);
        status.SetValue("w", size.width);
        status.SetValue("h", size.height);
        status.SetValue("angle", real("angle"));
        status.SetValue("type", whole("base_type", 1));
    };
    giveStatus(performer, PuzzleNode::getInstance(), fill, false);

    auto* message = new Message(MessageType::DimensionShield);
    message->SetValue(MessageParameter::Invoker, performer);
    message->SetValue(MessageParameter::Animation, text("animation"));
    publishMessage(message);
}

DimensionShieldSkillNodeBase::Parameters DimensionShieldSkillNodeBase::getParameters() const {
    using Whole = SkillDescription::IntegerParameter;
    return SkillDescription::parameters(Whole("turn", true, -1), Whole("x", false, 0, 640),
                                        Whole("y", false, 0, 483), Whole("w", false, 20, 320),
                                        Whole("h", false, 20, 242), Whole("base_type", false, 1, 3),
                                        Whole("angle", false, 0, 360), Whole("square_count", false, 2, 8),
                                        Whole("position", false, 0, 63), Whole("size", false, 6, 24));
}

std::string DimensionShieldSkillNodeBase::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    if (category == SkillCategory::Crash) throw Encode::unsupportedCrashSkill;
    return Encode::encodeTurn(whole("turn"), true) + "ディメンションシールド" +
           (category == SkillCategory::Unit ? "を" : "が") + "発生";
}

}  // namespace Battle
