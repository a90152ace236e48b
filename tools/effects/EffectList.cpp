/*
 * Turns the text of a list into finished effect files. parseList goes through the lines, lets
 * pictures::expandLine make one or more orders of each, and has readOrder fill an Order from the
 * words. The recipe then builds an Effect, addEvents and the tint change it, and its written text
 * goes into the result. Errors gather beside the result, so one wrong line doesn't stop the
 * others.
 */
#include "tools/effects/EffectList.h"

#include "tools/effects/Recipes.h"
#include "tools/pictures/PictureList.h"

#include <sstream>

namespace effects {
namespace {

// What is wrong with the line, or "".
std::string readOrder(const std::vector<std::string>& words, Order& order) {
    if (words.size() < 2) return "expected: file recipe ...";
    order.file = words[0];
    order.recipe = words[1];
    if (!findRecipe(order.recipe)) return "unknown recipe \"" + order.recipe + "\"";
    bool hasLook = false;
    for (std::size_t i = 2; i < words.size(); ++i) {
        const std::string& word = words[i];
        const std::size_t equals = word.find('=');
        if (equals != std::string::npos) {
            // Split at the first "=", so a value may hold more of them; a repeated key keeps its
            // last value.
            order.more[word.substr(0, equals)] = word.substr(equals + 1);
        } else if (!hasLook && isLook(word)) {
            // Once a look is set, a later word that also names a look is tried as a symbol.
            order.look = word;
            hasLook = true;
        } else if (isSymbol(word)) {
            order.symbol = word;
        } else {
            return "unknown look or symbol \"" + word + "\"";
        }
    }
    return "";
}

// "also=TURN_LOOP@0.5,END_START@0.8"
void addEvents(const Order& order, Effect& effect) {
    const auto found = order.more.find("also");
    if (found == order.more.end()) return;
    std::stringstream events(found->second);
    for (std::string event; std::getline(events, event, ',');) {
        const std::size_t at = event.find('@');
        if (at != std::string::npos)
            effect.events.push_back({std::strtof(event.c_str() + at + 1, nullptr), event.substr(0, at)});
    }
}

}  // namespace

std::vector<EffectFile> parseList(const std::string& fileName, const std::string& text,
                                  std::vector<std::string>& errors) {
    std::vector<EffectFile> files;
    std::stringstream stream(text);
    int number = 0;
    for (std::string line; std::getline(stream, line);) {
        ++number;
        // With "\r" among the blanks, an empty line with a Windows ending counts as empty.
        const std::size_t start = line.find_first_not_of(" \t\r");
        if (start == std::string::npos || line[start] == '#') continue;
        for (const std::string& one : pictures::expandLine(line.substr(start))) {
            Order order;
            const std::string error = readOrder(pictures::splitWords(one), order);
            if (!error.empty()) {
                errors.push_back(fileName + ":" + std::to_string(number) + ": " + error);
                break;
            }
            // Not null here, for readOrder has already looked the recipe up.
            Effect effect = findRecipe(order.recipe)(order);
            addEvents(order, effect);
            effect.isTinted = order.number("tint", 0) > 0;
            files.push_back({order.file, effect.write(order.file)});
        }
    }
    return files;
}

}  // namespace effects
