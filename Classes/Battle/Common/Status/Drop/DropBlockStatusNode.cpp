/*
 * Works out which panels a drop status brings, how many are left and what value or count-down they
 * carry. Kind and colour are parsed from the model's words at each call. The count-down and the
 * value may be drawn at random and aren't kept, so a caller that needs the same result twice must
 * store it. An ability's remaining count is refilled in checkConditionActive, while a skill's
 * status ends when its count reaches 0.
 */
#include "Classes/Battle/Common/Status/Drop/DropBlockStatusNode.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Puzzle/Block/BlockKind.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "libs/Quorvane/Text/StringUtil.h"

#include <algorithm>
#include <cstdlib>
#include <iterator>

namespace Battle {

BlockType DropBlockStatusNode::getBlockType() const {
    BlockType type = BlockUtility::getBlockType(text("block_type"));
    return type == BlockType::None ? BlockType::Normal : type;
}

BlockAttribute DropBlockStatusNode::getBlockAttribute() const {
    return BlockUtility::getBlockAttribute(text("option"));
}

bool DropBlockStatusNode::isTargetAttribute(BlockAttribute attribute) const {
    BlockAttribute own = BlockUtility::getBlockAttribute(getColor());
    return own == BlockAttribute::None || own == attribute;
}

void DropBlockStatusNode::setMaxCount(int count) {
    // An ability stays with a count of 0, because checkConditionActive can fill it up again.
    if (count == 0 && !isAbility()) {
        deleteNode();
    } else {
        GetModel()->SetValue("max_count", count);
    }
}

int DropBlockStatusNode::getCountDown() const {
    int least = number("min_time_count"), most = number("max_time_count");
    // With a bound missing or both equal there is nothing to draw, and the random stream isn't
    // touched: 0 and 3 give 3, two zeros give 0.
    if (least <= 0 || most <= 0 || least == most) return std::max({least, most, 0});
    if (least > most) std::swap(least, most);
    // The + 1 brings the larger bound into the range: 2 and 5 ask for a draw over 4 values.
    return least + RandomGenerator::ofBoard(RandomKey::Board)->getRandomInt(most - least + 1);
}

float DropBlockStatusNode::getBlockValue() const {
    auto values = Quorvane::StringUtil::split(text("vals"), ',');
    return values.empty() ? real("val") : getBlockValueByRoulette(values);
}

// Weights that add up to 1 make a total of 100. With 0.25 and 0.75, a draw of 60 isn't below 25,
// so 25 is taken off, and the 35 left is below 75: the second value is chosen.
float DropBlockStatusNode::getBlockValueByRoulette(const std::vector<std::string>& values) const {
    std::vector<float> weights;
    int total = 0;
    for (const std::string& weight : Quorvane::StringUtil::split(text("weights"), ',')) {
        weights.push_back(std::strtof(weight.c_str(), nullptr) * 100);
        total = Arithmetic::truncate<int>(static_cast<float>(total) + weights.back());
    }
    int left = RandomGenerator::ofBoard(RandomKey::Roulette)->getRandomInt(total);
    std::size_t chosen = 0;
    for (std::size_t i = 0; total > 0 && i < weights.size(); ++i) {
        float percent = weights[i] / static_cast<float>(total) * 100;
        if (static_cast<float>(left) < percent) {
            chosen = i;
            break;
        }
        left -= static_cast<int>(percent);
    }
    // The first value also serves when no weight was hit or when there are more weights than
    // values.
    return std::strtof(values[chosen < values.size() ? chosen : 0].c_str(), nullptr);
}

bool DropBlockStatusNode::checkConditionActive() {
    const bool active = StatusNodeBase::checkConditionActive();
    // Refills only on the change to active. Setting previous_condition to 1 keeps later checks
    // from giving back what was already used, and a count of -1 has no limit to restore.
    if (isAbility() && active && number("previous_condition") != 1 && getMaxCount() != -1) {
        setMaxCount(number("default_max_count"));
        setSelectRate(real("default_rate"));
        GetModel()->SetValue("previous_condition", 1);
    }
    return active;
}

int DropBlockStatusNode::getStatusType() const {
    const BlockType type = getBlockType();
    // Durable is a buff whatever its rules say about obstacles.
    return BlockRules::of(type).isObstacle && type != BlockType::Durable ? Debuff : Buff;
}

std::string DropBlockStatusNode::getIconName() const {
    if (getBlockType() != BlockType::Normal) return BlockNames::of(getBlockType()).dropIcon;
    static constexpr const char* kByColor[] = {"",
                                               "ico_DropFire.png",
                                               "ico_DropWood.png",
                                               "ico_DropAqua.png",
                                               "ico_DropElec.png",
                                               "ico_DropHeart.png"};
    // The attribute is the index, so the table must keep the order of BlockAttribute's values. A
    // negative one turns into a huge number and fails the range test.
    const auto color = static_cast<std::size_t>(getBlockAttribute());
    return color < std::size(kByColor) ? kByColor[color] : "";
}

std::string DropBlockStatusNode::getDescription(bool showTurns, bool showCount) {
    return getDescriptionWithKey(
        "DROP_BLOCK", BlockUtility::getBlockTypeText(getBlockType(), getBlockAttribute(), "BlockType"),
        showTurns, showCount);
}

}  // namespace Battle
