#pragma once

#include "Classes/Battle/Common/Damage/CharacterUtility.h"
#include "platform/engine/node/Node.h"

#include <array>
#include <functional>
#include <string>

namespace Drelm::Framework::UI {
class UILayer;
}
namespace engine {
class Label;
class Sprite;
}  // namespace engine

// The number over an enemy that is hit or healed. Hits add up until it is cleared. Hidden at first: whoever
// owns it shows it.
class EnemyDamageLabel : public engine::Node {
public:
    enum DamageType { PanelAttack = 1, SkillDamage = 3, VirusDamage = 4 };

    static EnemyDamageLabel* create();
    bool init() override;

    void addDamage(long long damage, int attribute, bool isLastHit,
                   CharacterUtility::AttributeAffinity affinity, bool isKiller, bool isDamageUp, int reserved,
                   int damageType, bool isOtherUnit);
    void addExtraDamage(long long damage);
    void heal(long long points);
    void hideWords();  // "GUARD", "ASSIST"
    float getNumberWidth() const;
    void clear() { totalDamage = -1; }  // what is seen stays
    void setTimeLineEndCallback(std::function<void(EnemyDamageLabel*)> callback) { endCallback = callback; }

private:
    void endLastTimeLine(const std::string& name);
    void add(long long damage);
    void showAffinity(const char* timeline);  // null: hidden
    void showDamageUp(const char* timeline);

    long long totalDamage = -1;  // -1: cleared
    bool isSkillDamage = false, isLastHit = false;
    Drelm::Framework::UI::UILayer* mainLayer = nullptr;  // null without their files
    Drelm::Framework::UI::UILayer* damageUpLayer = nullptr;
    Drelm::Framework::UI::UILayer* affinityLayer = nullptr;
    std::array<engine::Label*, 4> numberLabels{};
    engine::Label* healNumberLabel = nullptr;
    engine::Sprite* assistCaption = nullptr;
    std::function<void(EnemyDamageLabel*)> endCallback;
};
