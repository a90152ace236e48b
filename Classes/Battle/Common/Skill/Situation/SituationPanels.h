// What the effects have in common that draw their strength from the board: not how many panels there are, but
// the numbers on them.
#pragma once

#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

#include <string>
#include <vector>

class Block;

namespace Battle::SituationPanels {

// A share for each panel with a number above 0: the number in units of "start_count".
using Shares = std::vector<float>;
Shares read(const SkillFactorNode& effect, const std::vector<Block*>& panels);
int getCountValue(const SkillFactorNode& effect, const Block& panel);  // "val_type" says which number
// Whether the effect says what counts. One that doesn't does nothing.
bool hasNumbers(const SkillFactorNode& effect);

// The shares times a value.
float sum(const Shares& shares, float value);
double findRate(const Shares& shares, float value);  // more precise

SkillFactorNode::Parameters getParameters(const std::string& effect);
std::string getDescription(const SkillFactorNode& effect, SkillCategory category);

}  // namespace Battle::SituationPanels
