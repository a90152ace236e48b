#pragma once

#include "libs/framework/Battle/State.h"
#include "platform/engine/Names.h"
#include "platform/engine/node/Layer.h"

#include <string>

namespace Drelm::Framework::UI {
class UILayer;
}
namespace engine {
class Label;
class Sprite;
}  // namespace engine

class DamagePointList;

namespace Battle {

class UnitNode;
enum class BattleChatMessages : int;

// One unit's panel: wide for the unit whose turn it is, small for those that wait. A tap on it asks for its
// skill, a longer press shows what is known of the unit.
class UnitLayer : public engine::Layer, public Drelm::Framework::Battle::IStateDelegate {
public:
    using UILayer = Drelm::Framework::UI::UILayer;

    static UnitLayer* create(UnitNode* unit);
    virtual bool init(UnitNode* unit);

    UnitNode* getUnitNode() const { return unitNode; }
    int getIndex() const;  // in the party, from 1
    int getViewIndex() const;
    void setViewIndex(int index);  // 1: in front
    Vec2 getWorldPos() const;

    // This player moves the unit; a tap may ask for its skill.
    virtual bool getControlUnit() const { return controlUnit; }
    virtual void setControlUnit(bool on) { controlUnit = on; }
    virtual void setShortTouchEnabled(bool on) { shortTouchEnabled = on; }
    virtual bool isShortTouchEnabled() const { return shortTouchEnabled; }

    void changeAttacker(bool isAnimated);
    void changeWait(bool isAnimated);
    void setOwnerName(const std::string& name);
    void updateStatus();
    void updateStatusIcon() {}  // icons
    virtual void updateLabels();
    virtual void updateSkillOkLabel();
    void updateSkillGauge();

    void showDamageEffect(long long damage, int attribute);
    void clearDamageLabels();
    virtual void showMessage(BattleChatMessages message) {}

    // What the unit's crash panels give: counted already, and about to be
    void showPreviewCrashPanelCount(float credited, float added, bool isAppearing);
    void hidePreviewCrashPanelCount(bool isAnimated);
    void showCrashPanelCountAttack(float count);
    void endCrashPanelCountAttack();

    virtual void beginPlayerInput();
    void onRefreshTurnInfoView() { beginPlayerInput(); }
    void setTouchDisable();
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void update(float seconds) override { updateSkillGauge(); }

private:
    struct Look {  // the panel in front, or the waiting one
        UILayer* layout = nullptr;
        Node* skillItem = nullptr;
        engine::Sprite* gauge = nullptr;
        Vec2 gaugePosition;
        Size gaugeSize;
        Rect gaugeRect;
    };
    void setUpLook(Look& look, const char* file, const char* gaugeFrame);
    void setThumbnail(UILayer* layout);
    void takeLook(Look& shown, Look& hidden, Size size);
    void fillGauge(Look& look, float rate);
    void setValueRow(UILayer* rows, const char* value, const char* bonus, const std::string& key, int limit);
    void updateCPCountLabels(float value);
    bool isInside(Touch* touch) const;
    std::string element() const;
    int number(const char* name) const;

    UnitNode* unitNode = nullptr;
    bool controlUnit = true, shortTouchEnabled = true, longPressFired = false;
    Look attacker, waiting;
    UILayer* turnIcon = nullptr;  // null without their files
    UILayer* skillMaxLayer = nullptr;
    UILayer* crashPanelCountLayer = nullptr;
    DamagePointList* damagePointList = nullptr;
    int shownSkillPoint = -1;  // -1: draw it anew
    bool skillGaugeMax = false;
    float crashPanelAttackCount = 0, crashPanelPreviewCount = 0;
};

}  // namespace Battle
