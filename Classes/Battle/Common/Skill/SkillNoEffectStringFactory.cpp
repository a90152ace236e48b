/*
 * Looks up a text, taking a key that comes back unchanged for a missing text.
 */
#include "Classes/Battle/Common/Skill/SkillNoEffectStringFactory.h"

#include "libs/Quorvane/Text/Localized.h"

std::string SkillNoEffectStringFactory::getNoEffectChangeBlockMsg(std::string key) {
    std::string text = Quorvane::Localized::textOf("skills", key);
    return text == key ? "" : text;
}
