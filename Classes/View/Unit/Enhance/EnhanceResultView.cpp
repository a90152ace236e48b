#include "Classes/View/Unit/Enhance/EnhanceResultView.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Awakening/UnitAwakeningView.h"
#include "Classes/View/Unit/Enhance/AbilityUnlockAnimationView.h"
#include "Classes/View/Unit/Enhance/EnhanceAnimationView.h"
#include "Classes/View/Unit/Enhance/EnhanceShow.h"
#include "Classes/View/Unit/Enhance/GrowthFigures.h"
#include "Classes/View/Unit/UnitNews.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Guide/UnlockContentsModel.h"
#include "Classes/models/Mission/MissionModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Unit/UnitAwakeness.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"

#include <algorithm>
#include <utility>

using engine::whileAlive;
using Quorvane::HierarchicalScene;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("UnitEnhanceView", key);
}

// What the player should know before it is too late, in this order.
std::vector<std::string> warningsOf(UnitEnhanceKeeper* keeper) {
    const int limit = keeper->isWastedPlusLimitup(), values = keeper->isWastedLimitbreak(),
              skill = keeper->isWastedSkillLevelup(), bugs = keeper->isWastedBugup();
    const std::pair<bool, const char*> kWarnings[] = {
        {keeper->isContainsRare(), "CONFIRM_RARE"},
        {keeper->isContainsLimitExtended(), "CONFIRM_LIMIT_EXTENDED"},
        {keeper->isContainsWasteBugupMaterial(), "CONFIRM_WASTED_BUGUP_MATERIAL"},
        {keeper->isContainsUnlockedSlot(), "CONFIRM_UNLOCK_SLOT"},
        {keeper->isContainsWeaponPossession(), "CONFIRM_WEAPON_POSSESSION"},
        {keeper->isContainsWastePotential(), "CONFIRM_UNLOCK_POTENTIAL"},
        {limit == 1013, "CONFIRM_WASTED_PLUS_LIMITUP"},
        {limit == 1014, "CONFIRM_WASTED_PLUS_LIMITUP_PARTIAL"},
        {values == 1007, "CONFIRM_WASTED_LIMITBREAK"},
        {values == 1008, "CONFIRM_WASTED_LIMITBREAK_PARTIAL"},
        {skill == 1009, "CONFIRM_WASTED_SKILL_LEVELUP"},
        {skill == 1010, "CONFIRM_WASTED_SKILL_LEVELUP_PARTIAL"},
        {bugs == 1011, "CONFIRM_WASTED_BUG"},
        {bugs == 1012, "CONFIRM_WASTED_BUG_PARTIAL"},
    };
    std::vector<std::string> warnings;
    for (const auto& [holds, key] : kWarnings) {
        if (holds) warnings.push_back(text(key));
    }
    return warnings;
}

}  // namespace

EnhanceResultView::EnhanceResultView() = default;
EnhanceResultView::~EnhanceResultView() = default;

bool EnhanceResultView::isFullyGrown(UnitModel* unit) {
    return unit->getLevel() >= unit->getLevelMax() && GrowthFigures::isSkillFull(unit) && unit->isBugMax() &&
           unit->isPlusMax();
}

// ---- Questions and request ----

void EnhanceResultView::askToEnhance() {
    if (isShowing() || loading) return;
    if (const int code = keeper->canEnhance()) return showFailure(code);
    questions = warningsOf(keeper);
    std::reverse(questions.begin(), questions.end());
    enhance();
}

void EnhanceResultView::enhance() {
    if (DefaultTransition::reloginIfDateChanged()) return;
    if (questions.empty()) return send();
    const std::string question = std::move(questions.back());
    questions.pop_back();
    DialogLayer::showYesNoDialog(
        question, whileAlive(this, [this](Quorvane::DialogLayerBase*, DialogLayer::ButtonID button) {
            if (button == DialogLayer::Yes) enhance();
        }));
}

void EnhanceResultView::send() {
    const UnitModel* preview = keeper->getEnhanced();
    promisedBugs = preview ? preview->getBug() : 0;
    loading = LoadingLayer::hold(this);
    request();
}

void EnhanceResultView::failEnhance(int code) {
    giveUp(loading, code);
}

void EnhanceResultView::failFatally(int) {
    loading = nullptr;
    DialogLayer::showFatalErrorDialog();
}

// The materials are gone, whether their end can be shown or not.
void EnhanceResultView::successEnhance() {
    isAccepted = true;
    const RefPtr<Node> animation = UnitEnhanceView::EnhanceAnimationView::create(keeper);
    keeper->resetMaterials();
    HierarchicalScene::whenStill(this, [this, animation] {
        loading = nullptr;  // not before: the back key would leave the show out
        if (!animation || !DefaultTransition::pushTo(animation, true)) nodeActivated(true);
    });
}

// ---- The show ----

void EnhanceResultView::nodeActivated(bool) {
    if (!std::exchange(isAccepted, false)) return;
    resetChoices();
    show = RefPtr<Show>::adopt(new Show(this, promisedBugs));
    show->begin();
}

void EnhanceResultView::beginUnlockAbility(const Growth& growth) {
    const std::function<void(const Growth&)> end = whileAlive(this, [this](const Growth& growth) {
        show = nullptr;
        endLevelupAnimation(growth);
    });
    Growth withoutAbilities = growth;
    withoutAbilities.hasOpenedAbilities = false;
    if (!growth.hasOpenedAbilities) return end(growth);
    const RefPtr<Node> opened = UnitEnhanceView::AbilityUnlockAnimationView::create(
        keeper->getBaseUnit(), keeper, growth.levelBefore, growth.levelAfter, growth.bugBefore,
        growth.bugAfter);
    if (!opened) return end(withoutAbilities);
    HierarchicalScene::whenStill(this, [opened, end, growth, withoutAbilities] {
        if (!DefaultTransition::pushTo(opened, true, [end, growth] { end(growth); })) end(withoutAbilities);
    });
}

void EnhanceResultView::endLevelupAnimation(const Growth& growth) {
    if (growth.hasOpenedAbilities) return;  // its screen tells the rest
    const Exchange& exchange = keeper->exchange;
    if (hasUnitNews() || !exchange.units.empty() || !exchange.items.empty() || exchange.endedAutoEnhance)
        return showUnitNewsThen(this, keeper->exchange, "UnitEnhanceView", [] {});
    if (!openGuideMission()) tellNextAim(growth);
}

// It asked for just this. False: none did.
bool EnhanceResultView::openGuideMission() {
    constexpr float kPause = 0.2f;
    MissionModel* mission = My::challengingGuideMission();
    if (!mission || mission->getMissionId() <= 0 || mission->getProgress() < mission->getProgressMax() ||
        mission->getAchievementCriterionType() != AchievementCriterionType::UnitCountGeLevel30)
        return false;
    mission->setMissionId(-1);
    scheduleOnce(
        [touches = TouchInterceptor::hold(this)](float) {
            DefaultTransition::transitTo(TransitViews::GuideMission, DefaultTransition::kAlone);
        },
        kPause, "guide mission");
    return true;
}

void EnhanceResultView::tellNextAim(const Growth& growth) {
    using Feature = UnlockContentsModel::Function;
    UnitModel* unit = keeper->getBaseUnit();
    const auto& ways = unit->getAwakes();
    if (growth.levelAfter > growth.levelBefore && unit->getLevel() >= unit->getLevelMax() && !ways.empty()) {
        const bool isOnlyEx = std::all_of(ways.begin(), ways.end(), [](const UnitModel::Awakeness* way) {
            return way->type == AwakeType::ExAwake;
        });
        if (UnlockContentsModel::getState(isOnlyEx ? Feature::UnitExAwake : Feature::UnitAwake) ==
            UnlockContentsModel::State::Locked)
            return;
        const auto answered = [unit = RefPtr<UnitModel>(unit)](auto*, auto button) {
            if (button == DialogLayer::Yes)
                DefaultTransition::replaceTo(UnitAwakeningView::createFor(unit), true, false, false);
        };
        DialogLayer::showYesNoDialog(text(isOnlyEx ? "CONFIRM_GOTO_EX_AWAKE" : "CONFIRM_GOTO_AWAKE"),
                                     answered, this);
    } else if (isFullyGrown(unit)) {
        DialogLayer::showOneButtonDialog(text("CANNOT_ENHANCE_ANYMORE"), text("CAPTION_OK"), nullptr, this);
    }
}
