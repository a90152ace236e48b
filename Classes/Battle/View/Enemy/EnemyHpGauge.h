#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "platform/engine/Names.h"
#include "platform/engine/node/Layer.h"

#include <string>
#include <vector>

namespace Drelm::Framework::UI {
class UILayer;
}
namespace engine {
class Label;
class NineSlice;
class SpriteFrame;
}  // namespace engine

namespace Battle {

class EnemyNode;
class EnemySkillNodeBase;
class EnemySkillTriggerIconUpdater;
class MultiSkillIconUpdater;

// Over each enemy: its hit points in stacked bars, the turns until it acts, and from which hit points on a
// skill threatens. It only shows what it is given.
class EnemyHpGauge : public engine::Layer {
public:
    enum EnemyHpType { Small = 0, Usual = 1, Large = 2, Boss = 3, Raid = 4 };

    // `further` bars come after this one.
    static EnemyHpGauge* create(EnemyHpType type, int color, int further);
    static EnemyHpType convertEnemySizeToHpType(int size);
    EnemyHpGauge();
    ~EnemyHpGauge() override;
    virtual bool init(EnemyHpType type, int color, int further);

    void setHpData(long long hp, long long maxHp);  // draws nothing yet
    void updateGauge(float unused);
    void setHpGaugeRate(float rate);
    virtual void addDamage(long long damage);
    virtual long long getCurrentHp() const { return currentHp; }
    // Down to what the enemy has now; 0 seconds: at once.
    virtual void startDecreaseDamageAnimation(float seconds);
    void setHpPercent(double percent);
    void updateHpPercent();
    void heal(long long points);
    void previewHeal(long long points);  // that a panel break would bring
    void recalcPreviewHeal();            // after damage

    void setAttackTurn(int turn, bool isAnimated);
    void setBaseGaugeColor(int color);
    // Icons of what lies on it and of what it answers the player with
    void addSkillIconOwner(NodeBase* node);
    void addEnemySkillTriggerIconOwner(EnemyNode* enemy);
    void updateStatus();
    void updateEnemySkillTriggerStatus();
    void setStatusVisible(bool on);
    void updateEnemyHpSkillTriggerStatus(const std::vector<EnemySkillNodeBase*>& skills);
    void updateEnemyHpSkillTriggerStatus(int percent, bool isUpper);
    void resetEnemyHpSkillTriggerStatus();
    void showEffects();  // that it suffers from a virus, or hits back
    void hideEffects();
    void adjustUiPos(Size enemy, int size);

    Drelm::Framework::UI::UILayer* getHpLayer() const { return hpLayer; }
    engine::Label* getTurnLabel() const { return turnLabel; }

protected:
    virtual void setFrontGaugeType(int further);
    virtual void setupBackGauge();
    virtual void setBackGaugeVisible(bool on);
    virtual void setBackGaugeType(int further);
    virtual void setGaugeStack(EnemyHpType type, int count, Vec2 origin);

    long long currentHp = 0, maxHp = 0;

private:
    void startLabelAnimation(int turn);
    void setBarFrame(engine::NineSlice* bar, const char* frame);
    void showHealOverlay();
    void clearPreview();
    void countPercent();
    float rateOf(long long hp) const;
    float barX(float rate) const;  // on the bar, for the overlays

    Drelm::Framework::UI::UILayer* hpLayer = nullptr;
    Drelm::Framework::UI::UILayer* virusLayer = nullptr;
    Drelm::Framework::UI::UILayer* counterLayer = nullptr;
    engine::NineSlice* frontGauge = nullptr;
    engine::NineSlice* backGauge = nullptr;      // the next bar's colour
    engine::NineSlice* damageOverlay = nullptr;  // what was lost just now
    engine::NineSlice* healOverlay = nullptr;
    engine::NineSlice* gaugeBase = nullptr;
    engine::Label *turnLabel = nullptr, *turnAnimationLabel = nullptr, *restHpLabel = nullptr;
    RefPtr<MultiSkillIconUpdater> skillIconUpdater;
    RefPtr<EnemySkillTriggerIconUpdater> triggerIconUpdater;
    Node *skillIconAnchor = nullptr, *upperTriggerArrow = nullptr, *lowerTriggerArrow = nullptr;
    float gaugeLeftX = 0, gaugeWidth = 0, frameWidth = 0;
    float currentRate = 1, previousRate = 1;
    int attackTurn = 0;
    long long previewBaseHp = 0, previewHp = 0, previewHealAmount = 0;  // previewHp 0: no preview
    float shownRate = 0;                                                // while the percentage counts down
    int percentSteps = 0;
};

}  // namespace Battle
