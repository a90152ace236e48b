#include "Classes/Battle/Mediator/BattleScenes.h"

#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/View/Coop/MultiBattleSceneGuest.h"
#include "Classes/Battle/View/Coop/MultiBattleSceneHost.h"
#include "Classes/Battle/View/Scene/TutorialBattleScene.h"
#include "Classes/Battle/View/Scene/TutorialExamBattleScene.h"
#include "Classes/Battle/View/Scene/TutorialWeaponBattleScene.h"
#include "Classes/Battle/View/TotalWar/TotalWarBattleScene.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Guide/TutorialStep.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"

engine::Scene* sceneFor(Battle::BattleModel* battle, BattleInformationModel* information,
                        const BattleMediator::Progress& progress) {
    constexpr int kCooperative = 1, kGuest = 1;
    if (battle->GetValue<int>("mode") == kCooperative) {
        return battle->GetValue<int>("role") == kGuest
                   ? Battle::MultiBattleSceneGuest::scene(battle, information, progress)
                   : Battle::MultiBattleSceneHost::scene(battle, information, progress);
    }
    // The first battles of a newcomer have scenes of their own.
    if (TutorialModel::getRunningFunction() == TutorialModel::Function::Accessor)
        return Battle::TutorialWeaponBattleScene::scene(battle);
    if (My::player()->getTutorialProgress() > TutorialStep::NameMissing)
        return Battle::TutorialExamBattleScene::scene(battle);
    if (!My::player()->isTutorialBattleCompleted()) return Battle::TutorialBattleScene::scene(battle);

    if (battle->GetValue<int>("total_war_id") == 0) return Battle::SoloBattleScene::scene(battle);
    if (!information) information = BattleMediator::createBattleInformationModel(*battle);
    return Battle::TotalWarBattleScene::scene(battle, information);
}
