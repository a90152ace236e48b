/*
 * Leads the player through a unit's page, one item after the other. Once the layer is entered and
 * the opening words are closed, showStep runs with 0 and each closed dialog calls it with the next
 * number, until the table kSteps is through and the page is left. Every step scrolls to its
 * target, dims the rest for a second with touches held, and then shows picture and words. Steps
 * whose target is absent are passed over.
 */
#include "Classes/View/Unit/Detail/TutorialUnitDetailView.h"

#include "Classes/View/Guide/TutorialDialogLayer.h"
#include "Classes/View/Guide/TutorialGrayoutLayer.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Guide/TutorialStep.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "platform/engine/base/WhileAlive.h"

#include <iterator>

using Layer = TutorialUnitDetailView::TutorialUnitDetailLayer;

namespace {

constexpr engine::Color4B kClear(0, 0, 0, 0);

// What is pointed at, and the number of the picture that explains it. Texts count from "TUTORIAL_2".
struct Step {
    const char* node;  // of the figures; null for what lies further down
    int picture;
    bool hasFrame;
};
// The place in this table is the step's number. It also picks the text, which is step + 2: the
// first row goes with "TUTORIAL_2", the last with "TUTORIAL_10". Picture numbers need not follow
// the order.
constexpr Step kSteps[] = {{"HP_Area", 1, false},      {"Attack_Area", 2, false}, {"Repair_Area", 3, false},
                           {"Defense_Area", 4, false}, {"LevelInfo", 5, true},    {nullptr, 6, true},
                           {nullptr, 7, true},         {nullptr, 9, true},        {nullptr, 8, true}};
// Must match the rows without a node name in kSteps, the first of which has index 5. A row put in
// before them shifts these values as well.
enum Further { Skill = 5, CrashSkill, Ability, Tags };

std::string text(std::size_t number) {
    return Quorvane::Localized::textOf("UnitDetailView", "TUTORIAL_" + std::to_string(number));
}

}  // namespace

TutorialUnitDetailView* TutorialUnitDetailView::create(UnitModel* unit, bool owned) {
    if (!unit) return nullptr;
    Mode mode;
    mode.owned = owned;
    return make<TutorialUnitDetailView>(mode, {unit}, unit);
}

bool TutorialUnitDetailView::isNewcomer() {
    return AreaModel::getTutorialVersion(true) > 3 &&
           My::player()->getTutorialProgress() == TutorialStep::TeamMissing;
}

bool TutorialUnitDetailView::isDue() {
    // Wider than isNewcomer: the lesson on awaking counts too, though UnitDetailLayer::create
    // makes the explaining layer for a newcomer alone.
    return isNewcomer() || TutorialModel::getRunningFunction() == TutorialModel::Function::Awake;
}

void Layer::onEnter() {
    UnitDetailLayer::onEnter();
    auto begin = engine::whileAlive(this, [this] {
        openStatusLayer();
        showStep(0);
    });
    // If no dialog comes up, nothing would call `begin` later, so it is called at once.
    if (!TutorialDialogLayer::showDialog(text(1), begin, kClear)) begin();
}

// All else is dim for a second, then the words come.
void Layer::showStep(std::size_t step) {
    constexpr float kLookSeconds = 1;
    if (step == std::size(kSteps)) {
        DefaultTransition::popToPrevious(true);
        return;
    }
    Node* target = targetOf(step);
    // A unit may lack a skill or abilities; the lesson then goes on without that step.
    if (!target) return showStep(step + 1);
    // Distance of the target's upper edge from the top of the container: with a container 900 high
    // and the edge at 650 it is 250.
    const float fromTop =
        statusContainer->getContentSize().height -
        statusContainer
            ->convertToNodeSpace(target->convertToWorldSpace(Vec2(0, target->getContentSize().height)))
            .y;
    scrollTo(fromTop, false);
    // Keeps touches away during the look; the scheduled function lets go of it just before the
    // dialog needs them.
    held = TouchInterceptor::hold(this);
    TutorialGrayoutLayer::showTarget(target, target->getContentSize(), TutorialGrayoutLayer::Direction::Above,
                                     0);
    scheduleOnce(
        [this, step](float) {
            TutorialGrayoutLayer::hide();
            held = nullptr;
            const std::string picture = "10_tutorial/Forced_tutorial/bgi_Tutorial_UnitDetail" +
                                        std::to_string(kSteps[step].picture) + ".png";
            auto next = engine::whileAlive(this, [this, step] { showStep(step + 1); });
            auto* dialog = TutorialDialogLayer::showDialog(text(step + 2), picture, next, kClear);
            // As at the start, a missing dialog must not stop the lesson.
            dialog ? static_cast<void>(dialog->setDisplayFrame(kSteps[step].hasFrame)) : next();
        },
        kLookSeconds, "TutorialUnitDetailLayer::look");
}

Node* Layer::targetOf(std::size_t step) {
    if (kSteps[step].node) return baseStatusLayer->getOptionalComponent(kSteps[step].node);
    switch (step) {
        case Skill:
            return frameOf("category_name_area_skill", "txt_Description_Skill");
        case CrashSkill:
            return frameOf("category_name_area_cskill", "txt_Description_CSkill");
        case Ability:
            // One row stands for all abilities, the last in the list.
            return abilityRows.empty() ? nullptr : abilityRows.back();
        default:
            return tagContainer;
    }
}

// Around a heading and the words below it.
Node* Layer::frameOf(const char* head, const char* words) {
    Node* above = skillContent ? skillContent->getOptionalComponent(head) : nullptr;
    Node* below = skillContent ? skillContent->getOptionalComponent(words) : nullptr;
    if (!above || !below) return nullptr;
    Node* frame = Node::create();
    frame->setContentSize(
        Size(above->getContentSize().width, above->getContentSize().height + below->getContentSize().height));
    frame->setAnchorPoint(Vec2(0.5f, 0.5f));
    // Middle of both together, if the heading lies directly on the words. Words 100 high around 0
    // and a heading of 40 reach from -50 to 90, with the middle at 20, half the heading. Both must
    // have the same parent, as the frame is put beside the heading with the position of the words.
    frame->setPosition(below->getPosition() + Vec2(0, above->getContentSize().height / 2));
    above->getParent()->addChild(frame);
    return frame;
}
