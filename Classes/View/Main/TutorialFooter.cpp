#include "Classes/View/Main/TutorialFooter.h"

#include "Classes/View/Guide/GuidedTap.h"
#include "Classes/View/Guide/TutorialDialogLayer.h"
#include "Classes/models/Guide/TutorialStep.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"

#include <utility>

using Drelm::Framework::UI::Component::UIInputComponent;

namespace {

struct Step {
    int progress;
    const char *text, *tab;
};
constexpr Step kSteps[] = {{TutorialStep::Named, "TUTORIAL_LETS_DROW_GACHA", "btn_Ftr_Gacha"},
                           {TutorialStep::TeamMissing, "TUTORIAL_LETS_EDIT_DECK", "btn_Ftr_Unit"},
                           {TutorialStep::TeamReady, "TUTORIAL_LETS_GOTO_QUEST", "btn_Ftr_Quest"},
                           {TutorialStep::ExamBegun, "TUTORIAL_LETS_GOTO_QUEST", "btn_Ftr_Quest"}};

}  // namespace

TutorialFooter* TutorialFooter::create() {
    return engine::make<TutorialFooter>();
}

void TutorialFooter::startTutorial() {
    for (const Step& step : kSteps) {
        if (step.progress != My::player()->getTutorialProgress()) continue;
        auto point = [this, tab = std::string(step.tab)] {
            if (GuidedTap::button(this, layout, tab)) allowedTab = tab;
        };
        TutorialDialogLayer::showDialog(Quorvane::Localized::textOf("Footer", step.text),
                                        engine::whileAlive(this, point), engine::Color4B(255, 255, 255, 204));
        return;
    }
}

void TutorialFooter::OnTouchEnded(Touch* touch, Node* node) {
    const bool isAllowed = !allowedTab.empty() && UIInputComponent::nameOf(node) == allowedTab;
    if (!isAllowed && !My::player()->isTutorialCompleted()) return;
    Footer::OnTouchEnded(touch, node);
    // A tap that came too early leads nowhere: the player may try again.
    const auto* scene = Quorvane::HierarchicalScene::currentScene();
    if (scene && scene->isChanging()) allowedTab.clear();
}
