/*
 * Lays a layer of advice over the running scene while the guided battle's fever lasts. init() has
 * the battle call start() when the Fever state begins, start() loads the layer and keeps a weak
 * pointer to it, and onFeverEnd() sends it into its last timeline. Without a battle the board
 * still works, but no advice is asked for.
 */
#include "Classes/Battle/Puzzle/Fever/TutorialFeverPuzzleLayer.h"

#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"

using Drelm::Framework::UI::UILayer;
using engine::Director;

namespace {
constexpr int kAboveAll = 1000000;
}  // namespace

TutorialFeverPuzzleLayer::~TutorialFeverPuzzleLayer() {
    // The scene owns the advice, so it would outlive this board. The weak pointer is empty if the
    // layer has gone already.
    if (feverTutorialLayer) feverTutorialLayer->removeFromParent();
}

bool TutorialFeverPuzzleLayer::init() {
    if (!FeverPuzzleLayer::init()) return false;
    if (auto* battle = Battle::BattleManager::getInstance()) {
        battle->GetState(Battle::StateId::Fever)
            ->SetDelegator(Battle::State::PhaseBegin, this, &TutorialFeverPuzzleLayer::start);
    }
    return true;
}

void TutorialFeverPuzzleLayer::start() {
    engine::Scene* scene = Director::getInstance()->getRunningScene();
    auto* advice = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "asset/interface/ui/duv_tutorial_fever.ccbi");
    if (!scene || !advice) return;
    const Size window = Director::getInstance()->getWinSize();
    advice->setPosition(window.width / 2, window.height / 2);
    advice->setRemoveByComplete(true);  // until the last timeline they follow one another for ever
    scene->addChild(advice, kAboveAll);
    feverTutorialLayer = advice;
}

void TutorialFeverPuzzleLayer::onFeverEnd() {
    if (feverTutorialLayer) feverTutorialLayer->playTimeline("Timeline_03");
    FeverPuzzleLayer::onFeverEnd();
}
