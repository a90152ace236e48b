/*
 * Lets the player choose how many times a stage is to be repeated automatically, and starts the
 * loop. updateMaxCount derives the highest count from energy, keys and the stage's play limit and
 * preselects it; updateLabels, called by the slider, shows what the chosen count would leave.
 * Touches are told apart by the node's name. The check boxes write to AutoPlayModel at once, while
 * the other settings are written only when the left button confirms, just before the start
 * callback runs.
 */
#include "Classes/View/Battle/AutoPlaySettingDialogLayer.h"

#include "Classes/Keeper/Result/BattleResultKeeper.h"
#include "Classes/View/Dialog/CountSlider.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/EnergyRecovery.h"
#include "Classes/View/Guide/GuidanceDialogLayer.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "Classes/models/Friend/SpecialHelpers.h"
#include "Classes/models/Guide/GuidanceModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Ranking/DefragEventModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UINodeButton.h"
#include "platform/engine/action/Eases.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <utility>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using Drelm::Framework::UI::Component::UINodeButton;
using Quorvane::Number;

namespace {

// Also stands for "no limit" in the calculations below, so that std::min leaves the decision to
// the other limits.
constexpr int kMostRuns = 99;
constexpr const char *kStopMark = "checkMark_item_gameover", *kVibrationMark = "checkMark_item_vib";

Vector<GuidanceModel*> guidances() {
    return GuidanceModel::createFromDisplayPlace("AutoPlaySettingDialogLayer", My::player()->getRank());
}

// What opens a locked stage.
struct Keys {
    // isPolygon and leftAfter read cost unchecked, so they may be called only where it isn't null;
    // runs copes with null itself.
    explicit Keys(StageModel* stage) : cost(stage->isLocked() ? stage->getPriorUnlockCost() : nullptr) {
        if (!cost) return;
        // Polygon is kept with the player and not among the items. An item the player doesn't have
        // counts as 0.
        const ItemModel* item = isPolygon() ? nullptr : My::itemOf(cost->getCode());
        owned = isPolygon() ? My::player()->getPolygon() : item ? item->getCount() : 0;
        free = stage->isFreeUnlockable() ? std::max(0, My::player()->getCountOfFreeUnlockable()) : 0;
    }
    bool isPolygon() const { return cost->getCode() == "polygon"; }
    long long runs() const {
        // Rounded down: 25 owned at a cost of 10 pay for 2 runs, and 3 free unlocks make it 5.
        return !cost || cost->getCount() < 1 ? kMostRuns : owned / cost->getCount() + free;
    }
    // Free unlocks are used first. With 25 owned, a cost of 10 and 3 free, 5 runs pay for 2 and
    // leave 5; a sixth would leave -5, which updateLabels takes as too few.
    long long leftAfter(int count) const { return owned - cost->getCount() * std::max(0, count - free); }

    RefPtr<ItemModel> cost;  // null: no keys are needed
    long long owned = 0;
    int free = 0;
};

}  // namespace

AutoPlaySettingDialogLayer* AutoPlaySettingDialogLayer::showDialog(BattleInformationModel* battle,
                                                                   std::function<void()> start) {
    auto* dialog = engine::make<AutoPlaySettingDialogLayer>(battle, std::move(start));
    if (dialog) dialog->show();
    return dialog;
}

bool AutoPlaySettingDialogLayer::init(BattleInformationModel* information, std::function<void()> whenSet) {
    if (!DialogLayerBase::init(nullptr, nullptr)) return false;
    battle = information;
    start = std::move(whenSet);
    // onEnter fades in from 0 to this alpha, 204 of 255 or 80 percent.
    shownColor = engine::Color4B(255, 255, 255, 204);
    layout = CCBManager::getInstance()->readFile<UILayer>("View/Quest_Dialog_Auto_Skip.ccbi");
    if (!layout) return false;
    content->addChild(layout);
    for (const char* name :
         {"btn_left", "btn_right", "chage_energy_button", "check_box_gameover", "check_box_vib", "hint"})
        layout->AddInputDelegate(name, this);
    // The marks and the stored options have to start out alike, because toggle takes a mark's
    // visibility as the option's present state.
    layout->setShown(kStopMark, false);
    layout->setShown(kVibrationMark, false);
    AutoPlayModel::setGameOverStop(false);
    AutoPlayModel::setVibration(false);
    runs = CountSlider::create(layout, [this] { updateLabels(); });
    if (!runs) return false;
    // Writes to the slider, which therefore has to exist by now.
    updateMaxCount();
    layout->playTimeline(Keys(battle->getStage()).cost ? "auto_lockquest" : "auto_default");
    return true;
}

void AutoPlaySettingDialogLayer::onEnter() {
    DialogLayerBase::onEnter();
    setOpacity(0);
    runAction(engine::FadeTo::create(0.2f, shownColor.a));
    layout->setScale(0.5f);
    layout->runAction(engine::EaseElasticOut::create(engine::ScaleTo::create(0.5f, 1), 0.22f));
    const auto help = guidances();
    layout->setShown("hint", !help.empty());
    if (!help.empty()) GuidanceDialogLayer::show(help, true, 0);
}

// ---- How often ----

void AutoPlaySettingDialogLayer::updateMaxCount() {
    StageModel* stage = battle->getStage();
    const int cost = stage->getCost();
    // Rounded down: 50 energy at a cost of 12 allow 4 runs. A stage that costs nothing isn't
    // limited by energy.
    long long most = cost < 1 ? kMostRuns : My::player()->getEnergy() / cost;
    most = std::min(most, Keys(stage).runs());
    if (const int limit = stage->getLimitCount(); limit > 0)
        most = std::min<long long>(most, limit - stage->getPlayCount());
    // Clamped while still a long long, so the cast can't overflow. The floor of 1 holds even if
    // not a single run can be paid for; updateLabels then blocks the start.
    runs->setMost(static_cast<int>(std::clamp<long long>(most, 1, kMostRuns)));
    // After a recharge, too, the new maximum replaces the count chosen before.
    runs->setCount(runs->getMost());
}

void AutoPlaySettingDialogLayer::updateLabels() {
    constexpr engine::Color3B kInk(65, 65, 88), kTooMuch(255, 38, 0);
    const int count = runs->getCount();
    const int energy = My::player()->getEnergy(), energyLeft = energy - count * battle->getStage()->getCost();
    layout->setText("before_energy_label", Number::toString(energy));
    layout->setText("after_energy_label", Number::toString(energyLeft));
    layout->setText("label_loop_count", Number::toString(count));
    layout->setText("max_label", Number::toString(runs->getMost()));
    // Built anew on each call, so that it shows what the player owns at this moment.
    const Keys keys(battle->getStage());
    if (keys.cost) {
        layout->setPicture("key_icon", keys.isPolygon()
                                           ? "00_common/ico_poly.png"
                                           : ImageStore::getImage(keys.cost->getImageFilename()));
        layout->setText("before_key_label", Number::toString(keys.owned));
        layout->setText("after_key_label", Number::toString(keys.leftAfter(count)));
    }
    // The maximum alone doesn't ensure this, as it is at least 1: with 5 energy and a cost of 8,
    // one run leaves -3, and the left button is disabled.
    const bool isEnough = energyLeft >= 0 && (!keys.cost || keys.leftAfter(count) >= 0);
    layout->GetUIComponent("label_loop_count")->setColor(isEnough ? kInk : kTooMuch);
    layout->setShown("gray_out", !isEnough);
    layout->GetUIComponent<UINodeButton>("btn_left")->setTouchEnabled(isEnough);
}

// ---- Touches ----

void AutoPlaySettingDialogLayer::OnTouchEnded(Touch*, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    if (name == "check_box_gameover") {
        toggle(kStopMark, &AutoPlayModel::setGameOverStop);
    } else if (name == "check_box_vib") {
        toggle(kVibrationMark, &AutoPlayModel::setVibration);
    } else if (name == "chage_energy_button") {
        chargeEnergy();
    } else if (name == "btn_left") {
        // Closing may drop the last other reference to the dialog, while settingAutoPlay still
        // reads its slider, battle and callback.
        const RefPtr<AutoPlaySettingDialogLayer> alive = this;
        close();
        settingAutoPlay();
    } else if (name == "btn_right") {
        close();
    } else if (name == "hint") {
        GuidanceDialogLayer::show(guidances(), false, 0);
    }
}

void AutoPlaySettingDialogLayer::toggle(const char* mark, void (*set)(bool)) {
    const bool isOn = !layout->GetUIComponent(mark)->isVisible();
    layout->setShown(mark, isOn);
    set(isOn);
}

void AutoPlaySettingDialogLayer::chargeEnergy() {
    // The recovery may end after this dialog is gone; the wrapper ties the callback to the
    // dialog's life. The maximum is worked out again because the energy has changed.
    showEnergyRecovery(nullptr, engine::whileAlive(this, [this] {
                           updateMaxCount();
                           DialogLayer::showOKDialog(
                               Quorvane::Localized::textOf("ShopView", "CHARGE_COMPLETE"), nullptr);
                       }));
}

// What an earlier loop has brought is forgotten.
void AutoPlaySettingDialogLayer::settingAutoPlay() {
    DefragEventModel::deleteAutoPlayDefragResult();
    BattleResultKeeper::deleteAutoPlayTotalResult();
    AutoPlayModel::setAutomaticallyLoop(true);
    AutoPlayModel::saveHelperMyselfFix(true);
    AutoPlayModel::saveUsingEnrgyDrink50(false);
    AutoPlayModel::saveUsingEnrgyDrink100(false);
    AutoPlayModel::saveUsingPolygon(false);
    AutoPlayModel::saveAutoContinue(true);
    AutoPlayModel::setLoopTotalCount(runs->getCount());
    // The coming battle already counts as the first run of the total.
    AutoPlayModel::setLoopCount(1);
    AutoPlayModel::setAreaId(battle->getArea()->getAreaId());
    AutoPlayModel::setStageId(battle->getStage()->getStageId());
    // A helper chosen earlier is kept, and areas for three members go without one.
    if (!battle->getHelper() && !battle->getArea()->isThreeMembers()) battle->setHelper(ownHelper());
    // Comes last, so that the battle it starts finds all settings in place.
    if (start) start();
}
