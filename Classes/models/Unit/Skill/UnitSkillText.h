#pragma once

#include "Classes/models/Unit/SerifModel.h"

#include <string>

// What an active skill and a crash skill have in common: their texts in the master data, and the lines that
// the unit says with them. A skin brings a name and lines of its own.
class UnitSkillText : public Quorvane::ModelBase {
public:
    std::string getName() const;  // the skin's, where there is one
    void setName(const std::string& text) { name = text; }
    const std::string& getEffectParameter() const { return effectParameter; }  // as SkillParserBase reads it
    void setEffectParameter(const std::string& text) { effectParameter = text; }
    const std::string& getDescription() const { return description; }
    void setDescription(const std::string& text) { description = text; }
    int getSkinId() const { return skinId; }  // 0: none
    void setSkinId(int id) { skinId = id; }

    engine::Vector<SerifModel*>& getSerifs() { return serifs; }
    // False without any; the former lines then stay.
    bool loadSerifs(int characterId) { return SerifModel::loadOfCharacter(characterId, serifType, serifs); }
    bool loadSerifsBySkin(int skin) { return SerifModel::loadOfSkin(skin, serifType, serifs); }

protected:
    void speakAs(int characterId, int skin);
    explicit UnitSkillText(const char* serifType) : serifType(serifType) {}

private:
    virtual std::string nameOfSkin(const class UnitSkinModel& skin) const = 0;

    const char* const serifType;
    std::string name, effectParameter, description;
    int skinId = 0;
    engine::Vector<SerifModel*> serifs;
};
