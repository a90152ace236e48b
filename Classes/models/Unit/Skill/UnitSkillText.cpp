/*
 * Lets a skin replace a skill's name and lines. The name falls back on the skill's own when the
 * skin cannot be made.
 */
#include "Classes/models/Unit/Skill/UnitSkillText.h"

#include "Classes/models/Unit/UnitSkinModel.h"

std::string UnitSkillText::getName() const {
    UnitSkinModel* skin = skinId > 0 ? UnitSkinModel::createFromId(skinId, 0) : nullptr;
    return skin ? nameOfSkin(*skin) : name;
}

void UnitSkillText::speakAs(int characterId, int skin) {
    skinId = skin;
    if (skin > 0)
        loadSerifsBySkin(skin);
    else
        loadSerifs(characterId);
}
