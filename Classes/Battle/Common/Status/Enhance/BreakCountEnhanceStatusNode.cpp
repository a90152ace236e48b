/*
 * Counts broken panels and looks the count up in a table to get the strength of the enhancement.
 * addBurstInfo filters the records of a tap and updates the count, getEnhanceVal reads it, and
 * updateStatusTurn clears it. Where the table gives no answer, the base class's value holds.
 */
#include "Classes/Battle/Common/Status/Enhance/BreakCountEnhanceStatusNode.h"

#include "Classes/Battle/Puzzle/Block/BlockUtility.h"
#include "libs/Quorvane/Text/StringUtil.h"

#include <algorithm>
#include <cstdlib>

namespace Battle {
namespace {

// Nothing named: all count.
template <class Value, class Read>
bool isNamed(const std::vector<std::string>& names, Value value, Read read) {
    return names.empty() || std::any_of(names.begin(), names.end(),
                                        [&](const std::string& name) { return read(name) == value; });
}

// Empty text gives an empty list, which isNamed takes as no restriction.
std::vector<std::string> listOf(const std::string& text) {
    return text.empty() ? std::vector<std::string>() : Quorvane::StringUtil::split(text, ",");
}

}  // namespace

void BreakCountEnhanceStatusNode::addBurstInfo(std::vector<BurstBlockInfo> records) {
    const auto types = listOf(text("break_target_type")), colors = listOf(text("break_target_color"));
    const auto broken = std::count_if(records.begin(), records.end(), [&](const BurstBlockInfo& record) {
        // A panel without a colour isn't counted, even when no kinds or colours are named.
        return record.attribute != BlockAttribute::None &&
               isNamed(types, record.blockType,
                       [](const std::string& name) { return BlockUtility::getBlockType(name); }) &&
               isNamed(colors, record.attribute,
                       [](const std::string& name) { return BlockUtility::getBlockAttribute(name); });
    });
    const int count = static_cast<int>(broken);
    // Taps that break 4 and then 6 panels leave 6 with "max" and 10 with "total".
    if (text("break_check_type") == "max") breakCount = std::max(breakCount, count);
    if (text("break_check_type") == "total") breakCount += count;
}

float BreakCountEnhanceStatusNode::getEnhanceVal() const {
    const auto counts = listOf(text("break_counts")), vals = listOf(text("break_vals"));
    if (counts.size() != vals.size()) return EnhanceStatusNode::getEnhanceVal();
    // Each row holds from its count up to the next one, so the counts must rise. With counts 5,10
    // and values 1.2,1.5, 7 broken panels give 1.2, 12 give 1.5, and 3 fall through to the base
    // value.
    for (std::size_t i = 0; i < counts.size(); ++i) {
        const bool isLast = i + 1 == counts.size();
        if (std::atoi(counts[i].c_str()) <= breakCount &&
            (isLast || breakCount < std::atoi(counts[i + 1].c_str()))) {
            return static_cast<float>(std::atof(vals[i].c_str()));
        }
    }
    return EnhanceStatusNode::getEnhanceVal();
}

void BreakCountEnhanceStatusNode::updateStatusTurn() {
    // Cleared first, so the base's update already works with a count of 0.
    breakCount = 0;
    EnhanceStatusNode::updateStatusTurn();
}

}  // namespace Battle
