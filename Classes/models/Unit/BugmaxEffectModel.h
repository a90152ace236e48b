#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/base/RefPtr.h"
#include "platform/engine/base/Vector.h"

#include <string>
#include <vector>

class AbilityModel;

// A level of an effect that the player earns by the number of units with 99 bugs.
class BugmaxEffectModel : public Quorvane::ModelBase {
public:
    using Row = std::vector<std::string>;

    static BugmaxEffectModel* create();
    static BugmaxEffectModel* createFrom(const Row& row);
    // The first at or above that id and level; null when there is none.
    static BugmaxEffectModel* create(int effectId, int level);
    // What is negative isn't asked for.
    static std::vector<Row> selectValues(int minEffectId, int minLevel, int maxRequired);

    static engine::Vector<BugmaxEffectModel*> getAllEffects();
    // Of each effect the highest level that so many units give.
    static engine::Vector<BugmaxEffectModel*> getAvailableEffects(int bugmaxCount);
    // Those that the growth of the count has brought.
    static engine::Vector<BugmaxEffectModel*> getNewGetEffects(int oldCount, int newCount);

    int getEffectId() const { return effectId; }
    void setEffectId(int value) { effectId = value; }
    int getLevel() const { return level; }
    void setLevel(int value) { level = value; }
    AbilityModel* getAbility();
    void setAbility(AbilityModel* model);  // nobody calls it yet
    int getRequiredBugmaxUnits() const { return requiredBugmaxUnits; }
    void setRequiredBugmaxUnits(int value) { requiredBugmaxUnits = value; }
    const std::string& getName() const { return name; }
    void setName(const std::string& text) { name = text; }
    const std::string& getDescription() const { return description; }
    void setDescription(const std::string& text) { description = text; }
    const std::string& getImageFilename() const { return imageFilename; }
    void setImageFilename(const std::string& text) { imageFilename = text; }

protected:
    BugmaxEffectModel();
    ~BugmaxEffectModel() override;

private:
    int effectId = 0, level = 0, abilityId = -1, requiredBugmaxUnits = 0;
    engine::RefPtr<AbilityModel> ability;
    std::string name, description, imageFilename;
};
