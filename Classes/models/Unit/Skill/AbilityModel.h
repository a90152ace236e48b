#pragma once

#include "libs/Quorvane/Model/ModelBase.h"

#include <set>
#include <string>
#include <vector>

// What a unit or a weapon does by itself: its text in the master data, and when its unit may use it.
class AbilityModel : public Quorvane::ModelBase {
public:
    enum class UnlockType { None, Level, Bug, PotentialPoints };

    static AbilityModel* create();
    static AbilityModel* create(int abilityId);  // null without a valid one
    bool selectValues(int abilityId);
    // All in use in the current language, each once, in order.
    static std::vector<std::string> getCategories();
    static UnlockType toUnlockType(const std::string& text);

    int getId() const { return data.id; }
    void setId(int value) { data.id = value; }
    const std::string& getParameter() const { return data.parameter; }  // as SkillParserBase reads it
    void setParameter(const std::string& text) { data.parameter = text; }
    const std::string& getName() const { return data.name; }
    void setName(const std::string& text) { data.name = text; }
    const std::string& getDescription() const { return data.description; }
    void setDescription(const std::string& text) { data.description = text; }
    const std::string& getDetail() const { return data.detail; }
    void setDetail(const std::string& text) { data.detail = text; }
    const std::set<std::string>& getCategory() const { return data.categories; }
    void setCategory(const std::set<std::string>& texts) { data.categories = texts; }
    int getAbilityCategoryId() const { return data.abilityCategoryId; }
    void setAbilityCategoryId(int value) { data.abilityCategoryId = value; }
    const std::string& getCategoryName() const { return data.categoryName; }
    void setCategoryName(const std::string& text) { data.categoryName = text; }

    // From which level, bug count or number of potential points on.
    UnlockType getUnlockType() const { return data.unlockType; }
    void setUnlockType(UnlockType type) { data.unlockType = type; }
    int getUnlockValue() const { return data.unlockValue; }
    void setUnlockValue(int value) { data.unlockValue = value; }

    int potentialBug = 0;  // what a potential adds to its unit's bugs
    // Of a weapon's ability: whose it is, and the chance in percent that it takes effect.
    int weaponMarker = 0, weaponId = -1, weaponCategoryId = -1;
    float probability = 100;

protected:
    struct Data {
        int id = 0;
        std::string parameter, name, description, detail;
        std::set<std::string> categories;
        UnlockType unlockType = UnlockType::None;
        int unlockValue = 0, abilityCategoryId = 0;
        std::string categoryName;
    };

    AbilityModel() = default;

    Data data;
};
