/*
 * Holds the values of an effect's keys, checks them and writes them in the form of a skill text.
 * Number and string parameters keep a flag beside the value, since 0 or an empty text can be a
 * real value; a selection counts as filled when it has positions. Numbers are stored unchecked, so
 * callers ask isValid before they rely on one. Clearing empties a parameter and doesn't bring its
 * default back.
 */
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"

#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "libs/Quorvane/Text/Number.h"

#include <cmath>

namespace Battle::SkillDescription {
namespace {

// "実数値 ( 0.01 〜 5 )"; an empty bound isn't shown.
std::string placeholder(const char* kind, const std::string& lowest, const std::string& highest) {
    // With only an upper bound of 5 the range reads "( 〜 5 )", with only a lower one of 0.01 "(
    // 0.01 〜 )".
    if (lowest.empty() && highest.empty()) return kind;
    std::string range = lowest.empty() ? "〜" : lowest + " 〜";
    if (!highest.empty()) range += " " + highest;
    return std::string(kind) + " ( " + range + " )";
}

}  // namespace

IntegerParameter::IntegerParameter(const char* key, bool required, int minimum, int maximum, int usual)
    : Parameter(key, required), minimum(minimum), maximum(maximum) {
    // The default isn't checked against the limits here. kLowest itself can't be a default, as it
    // means none.
    if (usual != kLowest) setValue(usual);
}

// Leaves out value and flag, so a copy loses the default too. Moving keeps them, which is how
// parameters() fills its list.
IntegerParameter::IntegerParameter(const IntegerParameter& other)
    : Parameter(other), minimum(other.minimum), maximum(other.maximum) {}

void IntegerParameter::setValue(int newValue) {
    value = newValue;
    filled = true;
}

bool IntegerParameter::isValid() const {
    // Being optional excuses a missing value only: one outside the limits is invalid either way.
    // Both limits are allowed values.
    return filled ? minimum <= value && value <= maximum : !isRequired();
}

std::string IntegerParameter::getValueString() const {
    return filled ? Quorvane::Number::toString(value) : "";
}

void IntegerParameter::clearValue() {
    value = 0;
    filled = false;
}

std::string IntegerParameter::getPlaceholderString() const {
    auto bound = [](int limit, int none) {
        return limit == none ? std::string() : Quorvane::Number::toString(limit);
    };
    return placeholder("整数値", bound(minimum, kLowest), bound(maximum, kHighest));
}

FloatParameter::FloatParameter(const char* key, bool required, float minimum, float maximum, float usual)
    : Parameter(key, required), minimum(minimum), maximum(maximum) {
    if (usual > kLowest) setValue(usual);
}

FloatParameter::FloatParameter(const FloatParameter& other)
    : Parameter(other), minimum(other.minimum), maximum(other.maximum) {}

void FloatParameter::setValue(float newValue) {
    value = newValue;
    filled = true;
}

float FloatParameter::round(float number, double digits) {
    double power = std::pow(10.0, digits - 1);
    // The inner cast to float removes the small error of the float input before rounding. 1.005f
    // with digits 3 gives about 100.4999995, which becomes 100.5 as a float and so 1.01; without
    // the cast it would be 1.
    return static_cast<float>(std::round(static_cast<float>(number * power)) / power);
}

bool FloatParameter::isValid() const {
    // NaN fails both comparisons, so it is invalid even without limits.
    return filled ? minimum <= value && value <= maximum : !isRequired();
}

std::string FloatParameter::getValueString() const {
    return filled ? SkillDescriptionEncode::toString(value) : "";
}

void FloatParameter::clearValue() {
    value = 0;
    filled = false;
}

std::string FloatParameter::getPlaceholderString() const {
    // Nearly every value is 0 at least: that isn't worth saying.
    bool hasLowest = minimum > std::numeric_limits<float>::min(), hasHighest = maximum < kHighest;
    return placeholder("実数値", hasLowest ? Quorvane::Number::toString(minimum, "%g") : "",
                       hasHighest ? Quorvane::Number::toString(maximum, "%g") : "");
}

SelectableParameter::SelectableParameter(const char* key, bool required, std::vector<std::string> options,
                                         bool multiple, std::vector<int> usual)
    : Parameter(key, required), selected(std::move(usual)), options(std::move(options)), multiple(multiple) {}

SelectableParameter::SelectableParameter(const SelectableParameter& other) : Parameter(other) {}

bool SelectableParameter::setValue(std::vector<int> indices) {
    // An empty list is stored as well and so removes the selection; the operator stays.
    selected = std::move(indices);
    return hasValue();
}

std::string SelectableParameter::getValueString() const {
    std::string text;
    for (int index : selected) {
        if (!text.empty()) text += "/";
        // setValue accepts any position, so this check keeps the lookup inside the options.
        if (index >= 0 && index < static_cast<int>(options.size())) text += options[index];
    }
    // "not" also makes sense behind a single choice: "unit_red/not". Other operators need two, so
    // one choice with "or" is just "unit_red".
    bool closes = selected.size() > 1 || (selected.size() == 1 && selectableOperator == "not");
    if (closes && !selectableOperator.empty()) text += "/" + selectableOperator;
    return text;
}

void SelectableParameter::clearValue() {
    selected.clear();
    selectableOperator.clear();
}

StringParameter::StringParameter(const char* key, bool required, std::string usual)
    : Parameter(key, required) {
    // An empty default leaves the parameter unfilled, even an optional one, for which setValue
    // would accept the empty text.
    if (!usual.empty()) setValue(std::move(usual));
}

bool StringParameter::setValue(std::string text) {
    // A refused text leaves the previous value in place. For an optional parameter an empty text
    // counts as a value, and hasValue is true until clearValue.
    if (isRequired() && text.empty()) return false;
    value = std::move(text);
    filled = true;
    return true;
}

void StringParameter::clearValue() {
    value.clear();
    filled = false;
}

}  // namespace Battle::SkillDescription
