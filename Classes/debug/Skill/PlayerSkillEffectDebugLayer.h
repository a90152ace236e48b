#pragma once

#include "Classes/debug/Menu/DebugLayer.h"

#include <string>
#include <utility>
#include <vector>

class EffectLayer;
namespace Battle {
class SkillFactorNode;
class UnitNode;
}  // namespace Battle
namespace engine {
class MenuItemLabel;
class Sprite;
}  // namespace engine

// Plays any effect of the battle on a small stage, and gives it to the current unit's skill.
class PlayerSkillEffectDebugLayer : public DebugLayer {
public:
    // What an effect tells while it plays; the newest lines are shown.
    class LogLayer : public engine::ColorLayer {
    public:
        bool init() override;
        void addLog(const std::string& text);
        void clear();

    private:
        std::vector<engine::Label*> logLabels;  // children
    };

    void nodeSetting() override;
    void didTapButtonCallBack(Ref* sender, int tag) override;
    void didControlCallBack(Ref* sender, ControlEvent event, int tag) override;
    void setAnimationAtIndex(int index);

private:
    void buildStage();
    void play(const std::string& id);
    void applyAnimation();
    void preload();
    std::string getSkillAnimationId(const Battle::UnitNode* unit) const;  // "": none
    int getAnimationIndex(const std::string& id) const;                   // -1: none

    Battle::UnitNode* currentUnit = nullptr;  // when the page was opened
    engine::Label *animationIdLabel = nullptr, *selectedIdLabel = nullptr, *filePathLabel = nullptr;
    engine::Sprite* previewStage = nullptr;
    std::string selectedAnimationId;
    EffectLayer* previewEffect = nullptr;  // on the stage, while it plays
    engine::Label* loadFailedLabel = nullptr;
    engine::MenuItemLabel* preloadButton = nullptr;
    std::vector<std::pair<std::string, std::string>> definedEffects;  // id and file
    int currentIndex = -1;
    LogLayer* logLayer = nullptr;
};
