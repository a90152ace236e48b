// What developers can do on the picker: battles that try skills, and stages fought by other rules. Players
// never see its button.
#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/View/Dialog/SelectorDialogLayer.h"
#include "Classes/View/Team/Picker/TeamPickerView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/debug/DebugTools.h"
#include "Classes/debug/Skill/SkillDebugScene.h"
#include "Classes/debug/Skill/UnitSkillDebugScene.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/node/Scene.h"

// The listener is added only when the button is shown, which takes both the debug tools and a
// chosen stage.
void TeamPickerView::initDebugButton() {
    const bool isShown = hasDebugTools() && battle()->getStage();  // a guest has none yet
    layout->setShown("DEBUG", isShown);
    if (isShown) layout->AddInputDelegate("DEBUG", this);
}

void TeamPickerView::chooseDebugBattle() {
    const std::string unitSkills = "ユニットスキル確認", enemySkills = "エネミースキル確認",
                      ranking = "ランキングスコア確認", scoreAttack = "スコアアタック確認";
    // Everything is captured by value, as the dialog answers after this function has returned. The
    // two skill items leave early with a battle of their own; the other two change the type of the
    // selected area or stage first and then call go().
    auto picked = [=](const std::string& item) {
        if (item == unitSkills || item == enemySkills) return trySkills(item == enemySkills);
        if (item == ranking) keeper->getSelectedArea()->setType(QuestType::Ranking);
        if (item == scoreAttack) keeper->getSelectedStage()->setType(StageType::ScoreAttack);
        if (item == ranking || item == scoreAttack) go();
    };
    SelectorDialogLayer::showOkCancelDialog({unitSkills, enemySkills, ranking, scoreAttack},
                                            engine::whileAlive(this, picked));
}

void TeamPickerView::trySkills(bool ofEnemies) {
    loading = LoadingLayer::hold(this);
    // The team and the helper must be in place before the battle model is created from battle()
    // below.
    keeper->select(shownTeam());
    battle()->setHelper(keeper->getHelper());
    // release() gives up the ownership, so from here on only a bare pointer goes to the scene.
    auto* model = BattleMediator::createBattleModel(battle(), nullptr).release();
    engine::Scene* scene =
        ofEnemies ? Battle::SkillDebugScene::scene(model, false) : Battle::UnitSkillDebugScene::scene(model);
    // Takes the loading sign away and leaves the picker as it is. It serves two cases: at once if
    // there is no scene, or later if loading fails, when this view may already be gone; hence
    // whileAlive.
    auto stay = engine::whileAlive(this, [this] { loading = nullptr; });
    if (!scene) return stay();
    // The cast checks nothing: the scene's first child must be the SkillBattleBase, so nothing may
    // be added to the scene before it.
    static_cast<Battle::SkillBattleBase*>(scene->getChildren().front())->loadingFailed = stay;
    showBattle(scene);
}
