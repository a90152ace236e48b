// What an effect expects under each key of its block in a skill text. An effect lists its keys like this:
//
//     return SkillDescription::parameters(
//         SelectableParameter("target", true, SkillParameterDefine::getEnemyTargetParam(), true),
//         FloatParameter("val", true, 0),
//         StringParameter("animation", false));
#pragma once

#include <limits>
#include <memory>
#include <string>
#include <utility>
#include <vector>

namespace Battle::SkillDescription {

// One key, and perhaps a value for it. Setters take what they get; isValid judges it. Copies describe the
// same key, but hold no value.
class Parameter {
public:
    Parameter(const char* key, bool required) : key(key), required(required) {}
    virtual ~Parameter() = default;

    virtual std::string getKey() const { return key; }
    virtual bool isRequired() const { return required; }
    virtual bool isValid() const { return false; }
    virtual bool hasValue() const { return false; }
    virtual std::string getValueString() const { return "#UNDEFINEDTYPE!"; }  // as in a skill text
    virtual void clearValue() {}
    virtual std::string getPlaceholderString() const { return ""; }  // tells a person what is expected

protected:
    Parameter(const Parameter&) = default;
    Parameter(Parameter&&) = default;
    Parameter& operator=(const Parameter&) = delete;

private:
    std::string key;
    bool required;
};

using Parameters = std::vector<std::unique_ptr<Parameter>>;

// The list of these, in this order.
template <class... Kinds>
Parameters parameters(Kinds... described) {
    Parameters list;
    list.reserve(sizeof...(described));
    (list.push_back(std::make_unique<Kinds>(std::move(described))), ...);
    return list;
}

// A whole number. The starting limits stand for none, the starting default for no value.
class IntegerParameter : public Parameter {
public:
    static constexpr int kLowest = std::numeric_limits<int>::min(),
                         kHighest = std::numeric_limits<int>::max();

    IntegerParameter(const char* key, bool required, int minimum = kLowest, int maximum = kHighest,
                     int usual = kLowest);
    IntegerParameter(const IntegerParameter& other);
    IntegerParameter(IntegerParameter&&) = default;

    void setValue(int newValue);
    int getValue() const { return value; }  // 0 without one

    bool isValid() const override;
    bool hasValue() const override { return filled; }
    std::string getValueString() const override;
    void clearValue() override;
    std::string getPlaceholderString() const override;

private:
    int minimum, maximum;
    int value = 0;
    bool filled = false;
};

// A real number, written with four decimals at most.
class FloatParameter : public Parameter {
public:
    static constexpr float kLowest = std::numeric_limits<float>::lowest(),
                           kHighest = std::numeric_limits<float>::max();

    FloatParameter(const char* key, bool required, float minimum = kLowest, float maximum = kHighest,
                   float usual = kLowest);
    FloatParameter(const FloatParameter& other);
    FloatParameter(FloatParameter&&) = default;

    void setValue(float newValue);
    float getValue() const { return value; }          // 0 without one
    static float round(float number, double digits);  // 1: to a whole number, 5: to four decimals

    bool isValid() const override;
    bool hasValue() const override { return filled; }
    std::string getValueString() const override;
    void clearValue() override;
    std::string getPlaceholderString() const override;

private:
    float minimum, maximum;
    float value = 0;
    bool filled = false;
};

// Words of a list, kept as positions in it. The operator is the word that closes several choices:
// "unit_red/unit_blue/or".
class SelectableParameter : public Parameter {
public:
    SelectableParameter(const char* key, bool required, std::vector<std::string> options,
                        bool multiple = false, std::vector<int> usual = {});
    SelectableParameter(const SelectableParameter& other);  // has no options, either
    SelectableParameter(SelectableParameter&&) = default;

    bool setValue(std::vector<int> indices);  // whether there are any
    std::vector<int> getValue() const { return selected; }
    std::vector<std::string> getOptions() const { return options; }
    void setSelectableOperator(std::string word) { selectableOperator = std::move(word); }
    std::string getSelectableOperator() const { return selectableOperator; }
    bool isMultiple() const { return multiple; }

    bool isValid() const override { return hasValue() || !isRequired(); }
    bool hasValue() const override { return !selected.empty(); }
    std::string getValueString() const override;
    void clearValue() override;  // and the operator
    std::string getPlaceholderString() const override { return "未選択"; }

private:
    std::vector<int> selected;
    std::string selectableOperator;
    std::vector<std::string> options;
    bool multiple = false;
};

// Free text.
class StringParameter : public Parameter {
public:
    StringParameter(const char* key, bool required, std::string usual = "");
    StringParameter(const StringParameter& other) : Parameter(other) {}
    StringParameter(StringParameter&&) = default;

    bool setValue(std::string text);  // a required one refuses an empty text
    std::string getValue() const { return value; }

    bool isValid() const override { return filled || !isRequired(); }
    bool hasValue() const override { return filled; }
    std::string getValueString() const override { return value; }
    void clearValue() override;
    std::string getPlaceholderString() const override { return "文字列"; }

private:
    std::string value;
    bool filled = false;
};

}  // namespace Battle::SkillDescription
