#pragma once

#include "Classes/Battle/Common/Resource/SkillEffects.h"

#include <string>
#include <vector>

// Knows the animations of a battle by their ids ("damage_one_red02"): see SkillEffects. An unknown id has no
// file, no place and nothing that follows.
class EffectResourceManager {
public:
    static EffectResourceManager* getInstance();
    virtual ~EffectResourceManager() = default;

    std::string getSkillFileName(std::string id) const;
    bool isDefinedFileName(std::string id) const;
    SkillEffectPlace getEffectPlace(std::string id) const;
    // The id, then what follows it, one after the other.
    std::vector<std::string> getConnectAnimationIdList(std::string id) const;
    std::string getLastAnimationId(std::string id) const;
};
