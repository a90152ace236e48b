#pragma once

#include <string>

// What the player reads when a skill that changes panels can't do so.
class SkillNoEffectStringFactory {
public:
    // For a key like "no_effect_msg_change_block_red"; empty when there is no text for it.
    static std::string getNoEffectChangeBlockMsg(std::string key);
};
