#pragma once

#include "platform/engine/base/Value.h"

#include <map>
#include <string>
#include <vector>

namespace Battle {

// Reads the skill texts of the master data. A block is one effect, or one condition:
//
//     [effect:damage, target:enemy_one, val:2], [effect:heal_fix, val:100]
//
// There are no quotes or escapes: outside an inner pair of brackets a comma ends an item, and the first colon
// ends its key. Abilities come as JSON, whose members "effects" and "conditions" hold such texts. Faulty
// texts give fewer or odd blocks, never an error; SkillValue tells what is wrong with one.
class SkillParserBase {
public:
    // By key. Items without one are "child00", "child01" ...; the first of them is also found under "".
    // Values in brackets stay as they are. The last of two equal keys wins.
    using Block = std::map<std::string, std::string>;

    static std::vector<Block> parse(const std::string& text);
    // The members of a JSON object, empty for any other text.
    static engine::ValueMap parseJson(const std::string& text);
    // "1.0.0" for a text in JSON, empty for plain blocks.
    static std::string getTextVer(const std::string& text);

    // The steps of parse.
    static std::vector<std::string> separateBlocks(const std::string& text);    // without their brackets
    static std::vector<std::string> separateItems(const std::string& block);    // trimmed; at least one
    static std::vector<std::string> separateKeyValue(const std::string& item);  // always two, trimmed
    // Bytes outside ASCII count as blanks, too.
    static std::string trim(const std::string& text);
};

}  // namespace Battle
