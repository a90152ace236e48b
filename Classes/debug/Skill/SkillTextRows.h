#pragma once

#include <string>
#include <utility>
#include <vector>

namespace Battle {

// A skill's text as rows to edit: "[effect:rush, count:5],[effect:heal]" has the rows effect, count and
// effect.
using SkillTextRows = std::vector<std::pair<std::string, std::string>>;

// None for a text that has another form: it is edited as it is.
SkillTextRows splitSkillText(const std::string& text);
// Without blanks; each "effect" begins a block.
std::string joinSkillText(const SkillTextRows& rows);

}  // namespace Battle
