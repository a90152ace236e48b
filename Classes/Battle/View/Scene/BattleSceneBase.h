#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "Classes/Battle/Common/Node/BattleRoom.h"
#include "Classes/Battle/Mediator/BattleKeeper.h"
#include "Classes/Battle/View/Scene/TouchEventDispatcher.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "libs/framework/Battle/State.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "libs/framework/UI/IUILayerDelegate.h"
#include "platform/engine/Names.h"
#include "platform/engine/base/Color.h"
#include "platform/engine/node/Layer.h"

#include <cstdint>
#include <functional>
#include <initializer_list>
#include <memory>
#include <string>
#include <vector>

class DialogLayer;
class EnemyStatusLayer;
class PuzzleLayer;
class SettingDialogLayer;
class UnitStatusLayer;
struct BurstBlockInfo;
struct FeverBurstInfo;
namespace Drelm::Framework::UI {
class UILayer;
namespace Component {
class UINodeButton;
}
}  // namespace Drelm::Framework::UI
namespace engine {
class ClippingRectangleNode;
class Scene;
class Sprite;
}  // namespace engine

class BattleInformationModel;
namespace Battle {

class AnimationLayer;
class BattleChat;
class BattleEffectLayer;
class BattleFooterLayer;
class BattleHeaderLayer;
class BattleLayer;
class BattleManager;
class EnemyNode;
class FeverFXLayer;
class MessageLogLayer;
class PartyLayer;
class PuzzleSkillCutinLayer;
class SkillDialogLayer;
class UnitNode;
enum class BattleChatMessages : int;

// How much of the board's upper part can be seen.
enum class PuzzleLayerExpansionState {
    Collapsed = 0,
    Expanding = 1,
    Collapsing = 2,
    Expanded = 3,
    ExpandAtOnce = 4,
    CollapseAtOnce = 5,
};

// What statuses can hide. Null where a scene has no such part.
struct HideableObjects {
    Node* areaLayer = nullptr;  // enemies and floors
    Node* partyLayer = nullptr;
    Node* transition = nullptr;  // the disk in the ground layer
    Node* attributeChart = nullptr;
    Node* headerLayer = nullptr;
    Node* settingsLayer = nullptr;
};

// Base of every battle scene; there is one at a time. It owns the battle and its board, and runs both frame
// by frame. Its parts are null where a scene lacks them.
//
// initBattleScene, then loadResources, whose callback shows the scene; the battle starts when all is loaded.
// The functions are grouped by the file that holds them.
class BattleSceneBase : public engine::Layer,
                        public Drelm::Framework::Battle::IStateDelegate,
                        public Drelm::Framework::UI::IUIInputDelegate,
                        public Drelm::Framework::UI::IUILayerDelegate,
                        public ITouchEventDelegate,
                        public BattleKeeper::Delegate,
                        public BattleRoom {
public:
    using Names = std::vector<std::string>;
    // Every dialog over the battle, wherever it lies. The back key closes the last one.
    static constexpr int kWindowTag = 10000;

    BattleSceneBase();
    ~BattleSceneBase() override;

    static BattleSceneBase* getInstance();                   // null outside a battle
    static engine::Scene* sceneOf(BattleSceneBase* battle);  // with it as first child; null without one
    static int getEffectBaseZOrder() { return 100; }

    virtual HideableObjects getHideableObjects() const;
    BattleManager* getBattleManager() const { return battleManager.get(); }
    PuzzleLayer* getPuzzleLayer() const { return puzzleLayer; }
    BattleLayer* getBattleLayer() const { return battleLayer; }
    BattleEffectLayer* getEffectLayer() const { return effectLayer; }
    BattleHeaderLayer* getHeaderLayer() const { return headerLayer; }
    BattleFooterLayer* getFooterLayer() const { return footerLayer; }
    AnimationLayer* getAnimationLayer() const { return animationLayer; }
    PartyLayer* getPartyLayer() const { return partyLayer; }
    PuzzleSkillCutinLayer* getCutinLayer() const { return cutinLayer; }
    MessageLogLayer* getMessageLogLayer() const { return messageLogLayer; }  // null while it is closed
    virtual bool isCurrentUnitMine() const { return true; }  // false while another player acts
    FeverFXLayer* getFeverFXLayer() const { return feverFXLayer; }
    BattleChat* getChat() const { return chat.get(); }

    // BattleSceneBase.cpp: from the start to the end of the scene, and its frames. The scene takes the model.
    virtual bool initBattleScene(Model* battleModel, bool withAutoPlay);
    virtual void createBattleManager(Model* battleModel);
    virtual void registerBackupState();
    void registerEventListenerKeyboard();  // the back key calls onKeyReleased
    virtual void onLoadingProgress(int phase, int step) {}
    virtual bool isRestoredBattle() const { return restoredBattle; }
    void setAutoContinue(bool on) { autoContinue = on; }
    void setAutoLoop(bool on) { autoLoop = on; }
    // The battle stands still from its next suitable state on. Not with other players.
    void requestSuspension();
    void endSuspension();
    void update(float seconds) override;

    // BattleSceneView.cpp
    virtual void initBattleView();
    virtual void initPuzzleLayer();
    virtual PuzzleLayer* createBoard();
    virtual void initFooterLayer();
    virtual void layoutBattleView();

    // BattleSceneProgress.cpp: what the scene does in each state
    void registerBattleState();
    virtual void updateBattleInitializeState(float seconds);
    virtual void beginBattleInitializeEndState();
    virtual void endBattleInitializeEndState() {}
    virtual void endBattleStartState() {}
    virtual void beginFloorStartState();
    virtual void beginBossFloorStartState();
    virtual void showFloorStartNotice();
    virtual void updatePuzzleGimmickCheckState(float seconds);
    virtual void beginPuzzleGimmickActionState();
    virtual void updatePuzzleGimmickActionState(float seconds);
    virtual void beginDecreaseEnemyTurnState();
    virtual void invokeChangeBlockStatuses();
    virtual void beginAbilitySkillDamageState();
    virtual void checkTurnLimit();
    virtual void endPartyRotateState();
    virtual void endSkillState();
    virtual void beginFloorRankingResultState();
    virtual void beginFloorScoreAttackResultState();
    virtual void beginSendRaidDamageState();
    virtual void onAnyStateMessage(Message* message);
    virtual void onPuzzleFallbackToSingle() {}
    virtual void refreshHiddenObjects();

    // BattleSceneInput.cpp: taps, keys and what bursts
    virtual void beginPlayerInputState();
    virtual void skipPlayerInput() { requestSkip(); }
    virtual void requestSkip();
    virtual void beginPuzzleEndState();
    virtual void onBurstBlocks(const std::vector<BurstBlockInfo>& records);  // before their message 28
    virtual void onFeverBurstBlocks(const std::vector<BurstBlockInfo>& records);
    virtual void flashDarkCover();
    virtual void onTapBattleSpeedButton(Ref* sender);
    // Temporary: the player's choice stays stored.
    void setBattleSpeed(bool isTemporary, float speed);
    void OnTouchEnded(Touch* touch, Node* node) override;
    void onKeyReleased(engine::KeyCode code, Event* event) override;

    // BattleSceneFever.cpp
    virtual void onTapFeverButton(Ref* sender);
    virtual void setFeverFXLayer();
    virtual void startChangeToFeverPuzzleLayer();
    virtual void onChangeToFeverPuzzleLayer();
    virtual PuzzleLayer* createFeverBoard();  // null: the fever ends at once
    virtual void onFeverModeStart();
    virtual void endFeverState() {}
    virtual void endFeverEndState();
    virtual void onFeverPuzzleEnd() {}
    virtual bool isFeverEndedByBoard() const { return true; }  // else the players agree on it
    virtual bool isSinglePlayStyle() const { return false; }   // one plays a battle of several on, alone
    virtual void showFeverActiveLayer();

    // BattleSceneDrain.cpp: its panels fall out, and it takes no taps. The function comes once it is empty,
    // or after a while; with the scene it is dropped. New panels come when it is filled again.
    void drainBoard(std::function<void()> drained);
    void refillBoard();

    // BattleSceneExpansion.cpp. A request that doesn't fit the present state does nothing.
    void setPuzzleLayerExpansionState(PuzzleLayerExpansionState request);
    void setPuzzleLayerExpansionVisible(bool visible);  // its button
    virtual void onTapExpansionButton(Ref* sender);
    void updatePuzzleLayerExpansion();
    PuzzleLayerExpansionState getPuzzleLayerExpansionState() const { return expansionState; }

    // BattleSceneSkill.cpp: skills, and what they ask of the scene
    virtual void makeFeverBurstInfo(FeverBurstInfo& info, const std::vector<BurstBlockInfo>& records);
    virtual bool isTapCountUsedUp() const;
    virtual int countBreakTargetBlocks(const Names& types, const Names& ignored, const std::string& color,
                                       const std::string& status);
    virtual void startBlockBreak(bool bright, const Names& types, const Names& ignored,
                                 const std::string& color, int count,
                                 std::function<void(const std::vector<Vec2>&)> done,
                                 const std::string& status);
    virtual void startPuzzleSituationAttack();
    virtual void ExecuteSkill(UnitNode* unit);
    virtual void invokeSkillFromDialog(UnitNode* unit);
    int getTapTimeLimit() const;  // seconds; -1 without one
    Node* getEffectParentLayer() const;
    // Not while the scene moves already.
    void shakeScreenSmall();
    void shakeScreenMedium();
    void shakeScreenLong();

    // BattleSceneResources.cpp. The callback comes once everything is there, or when that takes too long.
    virtual void loadResources(std::function<void()> onLoaded);
    virtual void setCrashReportKeys();
    virtual void loadPuzzleResources();
    virtual void loadCutinTexture();
    virtual void releaseResources();
    virtual void loadBreakEffectTextures();
    virtual void loadSkillEffectTexture();
    virtual std::vector<UnitNode*> getUnitsToLoad() const;  // whose pictures and effects the battle needs
    // The battle doesn't start; the screen before it still runs.
    virtual void onLoadingFailed();

    virtual void saveBackup();  // BattleSceneBackup.cpp

    // BattleSceneEnd.cpp: defeat, escape, victory and the way out
    virtual void onFailed() { skipState(); }  // scenes that offer to go on do it here
    virtual void beginGameoverState();
    virtual void beginGameoverTipsState();
    virtual void beginEnemyEscapedState();
    virtual void updateEnemyEscapedState(float seconds);
    virtual void beginTryAgainState();
    virtual void updateTryAgainState(float seconds);
    virtual void beginBattleEndState();
    virtual void beginBattleExit();
    virtual void finishBattleExit();
    virtual void moveToMain();
    // Out of the battle without an end: its backup stays, and the next login offers it. `next` leads on.
    virtual void leaveOpen(std::function<void()> next);
    virtual void playBattleBgm();  // after the party has risen again
    virtual void showNotRoomChangeDialog();
    virtual void onTapGiveupButton(Ref* sender);
    virtual void giveupBattle(Ref* sender);

    // BattleSceneWindows.cpp: windows and their buttons
    virtual bool isFeverState() const;
    virtual bool isBoardBursting() const;
    virtual void showUnitStatusLayer(UnitNode* unit, Vec2 position);
    virtual void scrollStatusLayers(float distance);
    virtual void closeUnitStatusLayer();
    virtual void showEnemyStatusLayer(EnemyNode* enemy, Vec2 position);
    virtual void closeEnemyStatusLayer();
    virtual void setMessageSkipButtonLayer();
    virtual void onTapUnitLayer(Ref* sender);
    virtual void onTapMessageSkip(Ref* sender);
    virtual void onTapLogButton(Ref* sender);
    virtual void onTapSettingButton(Ref* sender);
    virtual void onTapSoundSettingButton(Ref* sender);
    virtual void onTapDisplaySettingButton(Ref* sender);
    virtual void onTapMultiSettingButton(Ref* sender);
    virtual void onTapCooperationButton(Ref* sender);
    virtual void disableSkipButton();
    virtual void enableSkipButton();
    virtual void showSkillDialog(UnitNode* unit);
    virtual void openMessageLogWindow();
    virtual void closeMessageLogWindow();
    virtual void enableLogButton();
    virtual void disableLogButton();

    // The chat (Chat/BattleChat.h). Alone there is nobody to talk to: nothing is sent.
    virtual void chatWindowClose();
    virtual void chatWindowOpen();
    virtual void chatButtonActivate();
    virtual void chatButtonDeactivate();
    bool isChatButtonActive() const;
    void setChatButtonActive(bool on) { on ? chatButtonActivate() : chatButtonDeactivate(); }
    virtual void showChatMessage(BattleChatMessages message) {}

    // BattleSceneRaid.cpp. Each frame, in real time whatever the battle's speed:
    virtual void updateRaidPolling(float seconds);
    virtual void updateCooperationCountdown(float seconds);
    virtual void checkRaidTime();
    virtual void requestCooperationOnce();
    // ... and otherwise
    virtual void showTurnLimitNotice();
    virtual void updateRaidEnemyHp();
    void successRaidEvents(const Quorvane::DateTime& fetched,
                           const std::vector<BattleKeeper::RaidEvent>& events) override;
    void failRaidEvents(int code) override;
    void successSendRaidDamage(const Quorvane::DateTime& fetched,
                               const std::vector<BattleKeeper::RaidEvent>& events) override;
    void failSendRaidDamage(int code) override;

protected:
    friend class ContinueQuestions;

    void skipState();                   // nothing to show
    std::function<void()> countLoad();  // a load that has begun; to be called when it has ended
    void onPlayerInputMessage(Message* message);
    void endPlayerInputState();
    void darkenBoardCover();
    void beginPrepareLaserState();
    void onStartStory(Message* message);
    // Before a floor, and before each turn: whether the battle is over for a reason outside it.
    bool judgeRaid();
    bool judgeTurnLimit();
    void judgeOverKill();
    virtual void showRaidDefeated();
    virtual bool canSuspend() const;
    // The scene hears of taps on these buttons in OnTouchEnded. Null without the layout.
    Drelm::Framework::UI::UILayer* addButtons(const char* layout, std::initializer_list<const char*> buttons,
                                              int z);

    // Dialogs over the battle. Who is asked and can't be shown the question says no.
    DialogLayer* tell(const std::string& text, std::function<void()> closed);
    void ask(const std::string& text, std::function<void(bool yes)> answered);
    static inline const engine::Color4B kWindowVeil{0, 0, 0, 204};
    void removeWindows();
    bool closeLastWindow(engine::KeyCode code, Event* event);  // false: there is none
    static void showCannotBack();
    Drelm::Framework::UI::Component::UINodeButton* getLogButton() const;  // null without its layout
    static constexpr int kLogButtonPriority = -130;                       // while it works over a dialog

    void setResult(int result);
    int getResult() const;
    void uncoverBoard();
    void coverBoard();
    void restoreBattleSpeed();  // the player's choice
    void closeSkillDialog();
    // What a player's turn, and the end of his taps, begin with. True when this comes first: a full charge
    // panel acts, or waits to, or the current unit loses taps.
    bool dischargeChargePanel(void (BattleSceneBase::*beginState)());
    bool hackTaps();

    std::unique_ptr<BattleManager> battleManager;
    PuzzleLayer* puzzleLayer = nullptr;       // the fever's board while it lasts
    PuzzleLayer* savedPuzzleLayer = nullptr;  // the normal one meanwhile, else null
    engine::ClippingRectangleNode* boardClip = nullptr;
    engine::ColorLayer* boardCover = nullptr;  // shown while the board takes no taps
    engine::ColorLayer* whiteCover = nullptr;  // until the battle begins
    engine::Sprite* expansionTop = nullptr;
    engine::Sprite* attributeChart = nullptr;
    BattleLayer* battleLayer = nullptr;
    BattleHeaderLayer* headerLayer = nullptr;
    BattleEffectLayer* effectLayer = nullptr;
    BattleFooterLayer* footerLayer = nullptr;
    PartyLayer* partyLayer = nullptr;
    FeverFXLayer* feverFXLayer = nullptr;
    AnimationLayer* animationLayer = nullptr;
    PuzzleSkillCutinLayer* cutinLayer = nullptr;
    Drelm::Framework::UI::UILayer* settingsLayer = nullptr;
    Drelm::Framework::UI::UILayer* expansionLayer = nullptr;
    Drelm::Framework::UI::UILayer* speedLayer = nullptr;
    Drelm::Framework::UI::UILayer* logButtonLayer = nullptr;

    engine::ColorLayer* messageSkipLayer = nullptr;  // unseen, above the board

    SkillDialogLayer* skillDialog = nullptr;  // the windows that are open
    UnitStatusLayer* unitStatusLayer = nullptr;
    EnemyStatusLayer* enemyStatusLayer = nullptr;
    MessageLogLayer* messageLogLayer = nullptr;
    std::unique_ptr<BattleChat> chat;

    UnitNode* invokingUnit = nullptr;  // whose skill was started last
    PuzzleLayerExpansionState expansionState = PuzzleLayerExpansionState::Collapsed;
    int loadingPhase = 0;  // 1 once the battle runs
    bool restoredBattle = false, gimmickDone = false;
    bool autoContinue = false, autoLoop = false;
    bool hasSettings = true;  // a menu, whenever nothing else is open
    bool suspensionRequested = false, suspended = false;

    RefPtr<engine::KeyListener> keyListener;
    RefPtr<BattleKeeper> raidKeeper;  // in raids only
    Quorvane::DateTime lastFetchTime;
    std::string raidName;
    std::vector<BattleKeeper::RaidEvent> raidDamages;  // of other players, not shown yet
    bool raidDefeated = false, raidTimeOver = false;

private:
    void openInPlaceOfMenu(SettingDialogLayer* dialog);
    void startAutoPlay();
    void dropPanels(std::function<void()> drained);
    void endFeverSwitching();
    void shakeScreen(std::initializer_list<float> strengths);
    void askToGiveUp(const char* question, std::function<void()> confirmed);
    void onGiveupConfirmed();
    std::string whatGivingUpCosts() const;
    void liftLogButton();
    void showGameoverTipsState();
    void resetTransformations();
    template <class PopUp>
    void placeStatusLayer(PopUp* layer);
    void showLogButtonAs(const std::string& look);
    bool isRaidQuest() const;
    bool isRaidHost() const;
    void initCooperationButton();
    void moveCooperationButton(float up);
    void askForHelp();
    void updateLoading();

    std::shared_ptr<int> pendingLoads;  // callbacks may come after the scene's end
    std::function<void()> loaded;
    float loadingSeconds = 0;

    std::uint64_t savedRandomSeed = 0;  // what the fever uses up
    int savedBlockSerial = -1;

    float raidPollSeconds = 0, cooperationSeconds = 0;
    bool isRaidAnswerDue = false, areRaidDamagesShown = false, isRaidOver = false, wasHelpOffered = false;
    bool isRaidDamageDue = false;  // the answer to this battle's own
};

}  // namespace Battle
