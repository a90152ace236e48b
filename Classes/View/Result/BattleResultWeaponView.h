#pragma once

#include "Classes/Keeper/Result/BattleResultKeeper.h"
#include "Classes/View/Result/BattleRetry.h"
#include "Classes/View/Unit/Weapon/WeaponChoiceView.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "platform/engine/base/Make.h"

#include <memory>
#include <string>

// Weapons that a battle has left belong to nobody. Here the player chooses which of them, and of those that
// the party's leader wears, the leader carries on; for the others there are items.
//
// The files: BattleResultWeaponView.cpp the choice, WeaponSettlement.cpp what follows from it, RestartDialog
// the last question, TutorialBattleResultWeaponView the lesson.
class BattleResultWeaponView : public WeaponChoiceView, public Quorvane::HierarchicalScene::Delegate {
public:
    class RestartDialog;

    static bool isNeeded();  // while a weapon has no owner
    static BattleResultWeaponView* create(BattleResultKeeper* keeper);
    // After a new start of the game: nobody knows any more which battle it was.
    static BattleResultWeaponView* createForResume();
    bool init(BattleResultKeeper* keeper);

    std::string getViewId() const override { return "BattleResultWeaponView"; }
    bool canBack() override { return false; }
    void onEnter() override;
    void OnTouchEnded(Touch* touch, Node* node) override;

    void successEdit() override;
    void failEdit(int code) override;
    void successExchange() override;

protected:
    virtual void gotoNextView();
    UnitModel* getWearer() const override;
    std::string textOf(const char* key) const override;
    void settle(bool changes) override;

    RestartDialog* restartDialog = nullptr;
    std::shared_ptr<void> loading;

private:
    void restart(const std::string& button);
    static void showGuidance(const char* place);
    void showLeader();

    RefPtr<BattleResultKeeper> resultKeeper;  // null after a new start
    RefPtr<WeaponEditKeeper> weaponEditKeeper;
    RefPtr<BattleRetry> retry;
};
