#pragma once

#include "libs/framework/Battle/State.h"
#include "libs/framework/UI/IUILayerDelegate.h"
#include "platform/engine/Names.h"
#include "platform/engine/base/Color.h"
#include "platform/engine/node/Layer.h"

#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace Drelm::Framework::Battle {
class Message;
}
namespace Drelm::Framework::UI {
class UILayer;
}

namespace Battle {

class CharacterNode;
class EnemyLayer;
class SkillSerifNode;

// What interrupts play to show something: the banners between a battle's phases, with their music, the
// pictures of units that use a skill, and what enemies call out. The battle waits for each.
class AnimationLayer : public engine::Layer,
                       public Drelm::Framework::Battle::IStateDelegate,
                       public Drelm::Framework::UI::IUILayerDelegate {
public:
    using Message = Drelm::Framework::Battle::Message;
    using UILayer = Drelm::Framework::UI::UILayer;
    using Done = std::function<void()>;
    enum ANIMATION_FLG {
        BATTLE_START = 0,
        FAILED = 1,
        BOSS = 2,
        GAME_OVER = 3,
        BATTLE_END = 4,
        TRY_AGAIN = 5
    };

    static AnimationLayer* create();  // the tutorial's own until its battle is completed
    bool init() override;

    virtual void startAnimation(ANIMATION_FLG banner);
    bool isRunning(ANIMATION_FLG banner) const { return (animationFlags & (1 << banner)) != 0; }

    // Units and their skills
    void addUnitSkillUser(Message* message);
    void clearSkillUserQueue() { skillUserQueue.clear(); }
    void onInvokeUnitSkillAnimation();
    void OnEventCallback(Node* layer, const std::string& name) override;

    // AnimationLayerMessages.cpp: enemies and their skills. Names and descriptions stand a while, or until
    // the player cuts them short. Whoever shows a name is told whether it is to be closed.
    using NameEnd = std::function<void(EnemyLayer* enemy, bool close)>;
    virtual void showEnemySkillAnimation(CharacterNode* enemy, NameEnd done);
    virtual void setEnemySkillDescription(const std::string& text);
    virtual void showEnemySkillDescription(Done done);
    virtual bool skipEnemySkillMessageAnimation();  // false: there was nothing to cut short
    virtual bool isMessageShowed() const { return messageTimerNode != nullptr; }
    float getSkillDescriptionTime() const { return skillDescriptionTime; }
    void setAutoSkipMessage(bool on) { autoSkipMessage = on; }

    // Short notices, one after the other. One that is only wanted in a quiet moment may never come.
    virtual void showSkillMessageAnimation(const std::string& text, Done done, bool onlyWhenIdle);

protected:
    UILayer* enemySkillMessageLayer = nullptr;  // null without its file, as the other two

private:
    struct SkillMessageData {
        std::string messageText;
        Done endCallback;
    };
    struct Banner;

    void registerBattleState();
    void updateState();

    // Banners
    void show(ANIMATION_FLG banner);
    void endBanner(ANIMATION_FLG banner, const std::string& timeline);
    void onBattleStart();
    void endBattleStart();  // nobody calls it yet
    void onPlayerInput() { hasPlayerActed = true; }
    void onBattleStartBoss(Message* message);
    void endBattleStartBoss();
    void onFailed() { show(FAILED); }
    void onGameOver() { show(GAME_OVER); }
    void onBattleEnd() { show(BATTLE_END); }

    // Units
    void endUnitSkillAnimation();
    void setSkillInfo(UILayer* layout, CharacterNode* character, const std::string& skill);
    void setSerif(UILayer* layout, const std::vector<SkillSerifNode*>& lines, int skinId);
    void loudShout();

    // Enemies
    void onInvokeEnemySkillAnimation();
    void onInvokeChangeFormSkillAnimation();
    void endInvokeEnemySkillAnimation(EnemyLayer* enemy, bool close);
    void onEnemySkillEnd();
    void showEnemySkillCutin(int cutinId, const std::string& name, const std::string& comment,
                             const std::string& title);  // in place of the skill's name
    void holdMessage(float seconds, Done atEnd, Done skipped);
    void addToLog(const std::vector<std::string>& texts);
    EnemyLayer* findEnemyLayer(CharacterNode* enemy) const;
    virtual void startSkillMessageAnimation(const SkillMessageData& data);

    int animationFlags = 0;
    bool hasPlayerActed = false;
    std::deque<CharacterNode*> skillUserQueue;
    UILayer* skillInvokeMessageLayer = nullptr;
    UILayer* raidEnemyCutinLayer = nullptr;
    bool autoSkipMessage = false;
    Node* messageTimerNode = nullptr;  // while a name or description stands
    Done skipMessageCallback;
    std::deque<SkillMessageData> skillMessageQueue;  // the first is on the screen
    std::shared_ptr<void> skillMessageHold;
    float skillNameTime = 1.2f, skillDescriptionTime = 1.8f;
    std::string shoutVoiceId;
};

}  // namespace Battle
