#pragma once

#include "Classes/debug/Character/CharacterStatusLayer.h"
#include "Classes/debug/Menu/DebugLayer.h"

#include <map>
#include <string>
#include <vector>

namespace Battle {

// Base of the pages that change characters of a running battle: a strip of them, and the values of the chosen
// one to type in. "OK" writes what was typed, also for those that were chosen before; "CANCEL" writes
// nothing.
//
// A derived page says which values there are, how strong a character is at each level, and what the battle
// has to do after "OK".
class CharacterDebugLayer : public DebugLayer {
public:
    virtual bool init(const std::vector<Model*>& characters);
    void didTapButtonCallBack(Ref* sender, int tag) override;

protected:
    using Values = std::map<std::string, long long>;  // by parameter

    virtual std::vector<const char*> getParameterList() const = 0;
    virtual std::vector<Values> getLevels(const Model& character) const = 0;  // from the first on
    virtual void updateBattle() = 0;
    // Fills its thumbnail and says where it stands, from 1. 0: it gets none.
    virtual int showCharacter(UILayer* thumbnail, const Model& character) const = 0;
    virtual int getUnitId(const Model& character) const = 0;
    virtual void didTapCharacterImage(engine::MenuItem* image);

    // Null until somebody is chosen.
    Model* getSelected() const { return selected; }
    // Proposes the values of another level.
    engine::MenuItem* addLevelButton(Vec2 position);
    bool isChoosingLevel() const { return !lvSettingButton->isEnabled(); }

    const std::vector<Model*>& getModels() const { return models; }
    engine::ColorLayer* characterImageLayer = nullptr;

private:
    void setCharacterImage();
    void didTapLvSettingButton();
    void onChangeLv(int level);
    CharacterStatusLayer* statusOf(const Model* character) const;

    std::vector<Model*> models;                       // the battle's
    std::vector<CharacterStatusLayer*> statusLayers;  // of all; only that of the chosen one is seen
    std::vector<Values> levelModels;
    Model* selected = nullptr;
    engine::Label *selectMarker = nullptr, *unitIdLabel = nullptr, *levelLabel = nullptr;
    engine::MenuItem* lvSettingButton = nullptr;
};

}  // namespace Battle
