#pragma once

#include "Classes/Keeper/TotalWar/TotalWarBattleKeeper.h"
#include "Classes/Keeper/TotalWar/TotalWarEnemyKeeper.h"
#include "Classes/View/Widget/List/PageRing.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

#include <functional>
#include <memory>
#include <string>

class TotalWarModel;
class TotalWarStageModel;

// An enemy of the total war, how the player's fight against it stands, and his corps, one a page: the one on
// show attacks it, or repeats its best attack without a battle. Of a beaten enemy only the ways out are left.
//
// The files: TotalWarEnemyView.cpp the screen, TotalWarAttack.cpp the attacks, TotalWarAttackResult.cpp what
// they have brought.
class TotalWarEnemyView : public Quorvane::ViewBase,
                          public TotalWarEnemyKeeper::Delegate,
                          public TotalWarBattleKeeper::Delegate,
                          public TotalWarBattleKeeper::ResultDelegate,
                          public Quorvane::HierarchicalScene::Delegate,
                          protected PageRing::Screen {
public:
    // `returnFromBattle`: the controller holds what a battle has brought, if anything. Null when the battle's
    // stage has no enemy.
    static TotalWarEnemyView* create(TotalWarEnemyKeeper* keeper, bool returnFromBattle) {
        return engine::make<TotalWarEnemyView>(keeper, returnFromBattle);
    }
    TotalWarEnemyView();
    ~TotalWarEnemyView() override;
    bool init(TotalWarEnemyKeeper* keeper, bool returnFromBattle);
    std::string getViewId() const override { return "TotalWarEnemyView"; }
    void onEnter() override;
    void onExit() override;
    void update(float) override { updateOpenTime(); }

    void successShow() override;
    void failShow(int code) override;

    // ---- TotalWarAttack.cpp ----
    void successScan() override;
    void failScan(int code) override;
    void successCrack() override;
    void failCrack(int code) override;
    void successResult() override;
    void failResult(int code) override;
    // For as long as the program runs: repeated attacks aren't asked about any more.
    static void setIsShowConfirmDialog(bool on) { m_isShowConfirmDialog = on; }

private:
    using UILayer = Drelm::Framework::UI::UILayer;

    TotalWarModel* getEnemy() const;
    bool isDefeated() const;
    void addButtons();
    void beginEnemyShow();
    void updateView();
    void SetButtonEnabledByState();
    void updateAttackButtonState();
    void updateOpenTime();
    void showWhetherFormed();
    void setUsable(const char* button, bool on);

    Node* createPage() override;
    void fillPage(Node* page, long index) override;
    void onPageChanged() override { updateAttackButtonState(); }
    bool canTurn() override { return !isDefeated(); }

    // ---- TotalWarAttack.cpp ----
    void updateItemCount();
    void attack();
    void reattack();
    void withEnergy(const std::function<void()>& then);
    void executeReattack();
    void begin(bool isReattack);
    static bool m_isShowConfirmDialog;

    // ---- TotalWarAttackResult.cpp ----
    void playAttackEffect();
    void attackEffectEnded();
    void showAnimation();
    void showRewardDialog();

    RefPtr<TotalWarEnemyKeeper> keeper;
    RefPtr<AreaModel> area;
    RefPtr<TotalWarStageModel> stage;           // where the enemy waits
    RefPtr<TotalWarBattleKeeper> battleKeeper;  // of the last attack
    UILayer *layout = nullptr, *card = nullptr;
    PageRing* corpsRing = nullptr;
    bool returnFromBattle = false;
    bool isNothingFormed = true;  // no team of any corps can fight
    std::shared_ptr<void> loading, touches;
};
