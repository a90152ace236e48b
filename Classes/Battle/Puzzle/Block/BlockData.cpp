/*
 * Rounds a panel's angle and position to what storage keeps, and turns lists of panels into JSON
 * and back. append and parseJson are counterparts that share member names, so a stored field has
 * to be added to both. Fields that append leaves out, such as the body, painted or enhanced, come
 * back with their defaults.
 */
#include "Classes/Battle/Puzzle/Block/BlockData.h"

#include "libs/framework/Battle/JsonText.h"

#include <cJSON.h>

#include <cmath>
#include <cstdlib>

namespace Battle {

// Keeps whole hundredths and drops the rest: 0.289 is stored as 28. The trace is added away from
// zero, so it works for both signs: 0.29 as a float gives 28.999999, which would be cut to 28, but
// with 0.01 more it stays 29.
void BlockData::setAngle(float radians) {
    // Cut, but whole hundredths stay what they are: else a stored panel would turn a little each time.
    constexpr double kTrace = 0.01;
    // The remainder keeps the hundredths within 36000 either way, which fits the 17 signed bits of
    // the field.
    const double hundredths = std::fmod(static_cast<double>(radians), 360.0) * 100;
    // For infinity or NaN the remainder is NaN, and casting that to an integer is undefined, so
    // the cast is made only for finite input.
    angle = std::isfinite(radians) ? static_cast<std::int32_t>(hundredths + std::copysign(kTrace, hundredths))
                                   : 0;
}

// Sends x and y through the same text form that append writes, so a live panel lies exactly where
// one read back from storage would.
void BlockData::roundAsStored() {
    for (float* place : {&x, &y}) {
        std::string text;
        Drelm::Framework::Battle::appendShort(text, *place);
        *place = static_cast<float>(std::strtod(text.c_str(), nullptr));
    }
}

}  // namespace Battle

namespace Drelm::Framework::Battle {

using ::Battle::BlockData;
using Blocks = std::vector<BlockData>;

// Each label brings its own comma, and the one for the id also opens the object. An empty list
// gives [].
void ParameterValue<Blocks>::append(std::string& json, const Blocks& blocks) {
    auto whole = [&json](const char* name, long long value) {
        json += name;
        appendWhole(json, value);
    };
    auto real = [&json](const char* name, float value) {
        json += name;
        appendShort(json, value);
    };
    json += '[';
    for (const BlockData& block : blocks) {
        // The address tells the first element from the others, which need a comma before the
        // brace.
        whole(&block == blocks.data() ? "{\"id\":" : ",{\"id\":", block.getSerialId());
        whole(",\"type\":", static_cast<int>(block.getType()));
        real(",\"x\":", block.x);
        real(",\"y\":", block.y);
        whole(",\"attri\":", static_cast<int>(block.getAttribute()));
        real(",\"angle\":", block.getAngle());
        whole(",\"value\":", block.getBlockValue());
        whole(",\"unitIndex\":", block.getUnitIndex());
        real(",\"scale\":", block.scale);
        whole(",\"frozenCount\":", block.getFrozenCount());
        whole(",\"virusPanel\":", block.getVirus());
        real(",\"virusValueRate\":", block.virusValueRate);
        whole(",\"virusValueFix\":", block.virusValueFix);
        // The two flags go out as the numbers 0 and 1, and parseJson takes anything but 0 as true.
        whole(",\"darkOut\":", block.darkOut);
        whole(",\"grayOut\":", block.grayOut);
        whole(",\"countDown\":", block.getCountDown());
        whole(",\"startedCountDown\":", block.getStartedCountDown());
        json += '}';
    }
    json += ']';
}

// Replaces what the list held; a null array leaves it empty. Members that are absent become 0,
// except for the id and the scale.
void ParameterValue<Blocks>::parseJson(Blocks& blocks, const cJSON* array) {
    blocks.clear();
    for (const cJSON* element = array ? array->child : nullptr; element; element = element->next) {
        auto whole = [element](const char* name, int absent = 0) { return memberInt(element, name, absent); };
        auto flag = [&whole](const char* name) { return static_cast<unsigned int>(whole(name)); };
        auto real = [element](const char* name, float absent = 0) {
            return memberFloat(element, name, absent);
        };
        BlockData& block = blocks.emplace_back();
        // The setter keeps nine bits, so an absent id, -1, becomes 511.
        block.setSerialId(whole("id", -1));
        block.setType(static_cast<BlockType>(whole("type")));
        block.x = real("x");
        block.y = real("y");
        block.setAttribute(flag("attri"));
        block.setAngle(real("angle"));
        // The setters mask rather than clamp: a value of 200 would come back as 72.
        block.setBlockValue(flag("value"));
        block.setUnitIndex(whole("unitIndex"));
        block.scale = real("scale", 1);
        block.setFrozenCount(flag("frozenCount"));
        block.setVirus(flag("virusPanel"));
        block.virusValueRate = real("virusValueRate");
        block.virusValueFix = whole("virusValueFix");
        block.darkOut = whole("darkOut") != 0;
        block.grayOut = whole("grayOut") != 0;
        block.setCountDown(flag("countDown"));
        block.setStartedCountDown(flag("startedCountDown"));
    }
}

}  // namespace Drelm::Framework::Battle
