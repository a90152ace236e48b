#include "Classes/debug/Skill/SkillTextRows.h"

#include "libs/Quorvane/Text/StringUtil.h"

#include <algorithm>
#include <cstring>

using Quorvane::StringUtil;

namespace Battle {
namespace {

constexpr const char* kEffect = "effect";

}  // namespace

SkillTextRows splitSkillText(const std::string& text) {
    std::string plain = text;
    plain.erase(std::remove_if(plain.begin(), plain.end(), [](char c) { return std::strchr("[] ", c); }),
                plain.end());
    SkillTextRows rows;
    for (const std::string& piece : StringUtil::split(plain, ',')) {
        if (piece.empty()) return {};
        const std::size_t colon = piece.find(':');
        if (colon == 0 || colon >= piece.size() - 1) return {};
        rows.emplace_back(piece.substr(0, colon), piece.substr(colon + 1));
    }
    return !rows.empty() && rows.front().first == kEffect ? rows : SkillTextRows();
}

std::string joinSkillText(const SkillTextRows& rows) {
    std::string text;
    for (const auto& [key, value] : rows) {
        if (key == kEffect)
            text += text.empty() ? "[" : "],[";
        else
            text += ",";
        text += key + ":" + value;
    }
    return text.empty() ? text : text + "]";
}

}  // namespace Battle
