#include "Classes/View/Battle/AutoPlaySettingDialogLayer.h"

#include "Classes/Keeper/Result/BattleResultKeeper.h"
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
#include "platform/engine/widget/Slider.h"

#include <algorithm>
#include <utility>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using Drelm::Framework::UI::Component::UINodeButton;
using Quorvane::Number;

namespace {

constexpr int kMostRuns = 99;
constexpr const char *kMore = "btn_increaseOne", *kLess = "btn_decreaseOne";
constexpr const char *kStopMark = "checkMark_item_gameover", *kVibrationMark = "checkMark_item_vib";

Vector<GuidanceModel*> guidances() {
    return GuidanceModel::createFromDisplayPlace("AutoPlaySettingDialogLayer", My::player()->getRank());
}

// What opens a locked stage.
struct Keys {
    explicit Keys(StageModel* stage) : cost(stage->isLocked() ? stage->getPriorUnlockCost() : nullptr) {
        if (!cost) return;
        const ItemModel* item = isPolygon() ? nullptr : My::itemOf(cost->getCode());
        owned = isPolygon() ? My::player()->getPolygon() : item ? item->getCount() : 0;
        free = stage->isFreeUnlockable() ? std::max(0, My::player()->getCountOfFreeUnlockable()) : 0;
    }
    bool isPolygon() const { return cost->getCode() == "polygon"; }
    long long runs() const {
        return !cost || cost->getCount() < 1 ? kMostRuns : owned / cost->getCount() + free;
    }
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
    shownColor = engine::Color4B(255, 255, 255, 204);
    layout = CCBManager::getInstance()->readFile<UILayer>("View/Quest_Dialog_Auto_Skip.ccbi");
    if (!layout) return false;
    content->addChild(layout);
    for (const char* name : {kMore, kLess, "btn_left", "btn_right", "chage_energy_button",
                             "check_box_gameover", "check_box_vib", "hint"})
        layout->AddInputDelegate(name, this);
    for (const char* name : {kMore, kLess}) {
        if (auto* button = layout->GetUIComponent<UINodeButton>(name)) button->setPressedRepeatedly(true);
    }
    layout->setShown(kStopMark, false);
    layout->setShown(kVibrationMark, false);
    AutoPlayModel::setGameOverStop(false);
    AutoPlayModel::setVibration(false);
    if (!addSlider()) return false;
    updateMaxCount();
    layout->playTimeline(Keys(battle->getStage()).cost ? "auto_lockquest" : "auto_default");
    return true;
}

bool AutoPlaySettingDialogLayer::addSlider() {
    Node* place = layout->GetUIComponent("voiceControlSlider");
    slider = engine::Slider::create("extensions/sliderTrack.png", "extensions/sliderProgress.png",
                                    "extensions/sliderThumb.png");
    if (!place || !slider) return false;
    slider->setPosition(Vec2(place->getContentSize()) * 0.5f);
    slider->setMinimumValue(1);
    slider->addTarget(this, static_cast<engine::ControlHandler>(&AutoPlaySettingDialogLayer::sliderMoved),
                      engine::ControlEvent::valueChanged);
    place->addChild(slider);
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
    long long runs = cost < 1 ? kMostRuns : My::player()->getEnergy() / cost;
    runs = std::min(runs, Keys(stage).runs());
    if (const int limit = stage->getLimitCount(); limit > 0)
        runs = std::min<long long>(runs, limit - stage->getPlayCount());
    most = static_cast<int>(std::clamp<long long>(runs, 1, kMostRuns));
    slider->setMaximumValue(static_cast<float>(most));
    slider->setEnabled(most > 1);
    count = most;
    slider->setValue(static_cast<float>(count));
    updateLabels();
}

void AutoPlaySettingDialogLayer::sliderMoved(Ref*, engine::ControlEvent) {
    count = static_cast<int>(slider->getValue());
    updateLabels();
}

void AutoPlaySettingDialogLayer::refleshDisplay(int change) {
    count = std::clamp(count + change, 1, most);
    slider->setValue(static_cast<float>(count));
}

void AutoPlaySettingDialogLayer::updateLabels() {
    constexpr engine::Color3B kInk(65, 65, 88), kTooMuch(255, 38, 0);
    const int energy = My::player()->getEnergy(), energyLeft = energy - count * battle->getStage()->getCost();
    layout->setText("before_energy_label", Number::toString(energy));
    layout->setText("after_energy_label", Number::toString(energyLeft));
    layout->setText("label_loop_count", Number::toString(count));
    layout->setText("max_label", Number::toString(most));
    const Keys keys(battle->getStage());
    if (keys.cost) {
        layout->setPicture("key_icon", keys.isPolygon()
                                           ? "00_common/ico_poly.png"
                                           : ImageStore::getImage(keys.cost->getImageFilename()));
        layout->setText("before_key_label", Number::toString(keys.owned));
        layout->setText("after_key_label", Number::toString(keys.leftAfter(count)));
    }
    const bool isEnough = energyLeft >= 0 && (!keys.cost || keys.leftAfter(count) >= 0);
    layout->GetUIComponent("label_loop_count")->setColor(isEnough ? kInk : kTooMuch);
    layout->setShown("gray_out", !isEnough);
    layout->GetUIComponent<UINodeButton>("btn_left")->setTouchEnabled(isEnough);
    for (const auto& [name, usable] : {std::pair(kLess, count > 1), std::pair(kMore, count < most)}) {
        layout->setShown(std::string(name) + "_gray", !usable);
        layout->GetUIComponent<UINodeButton>(name)->setTouchEnabled(usable);
    }
}

// ---- Touches ----

void AutoPlaySettingDialogLayer::step(Node* button, int size) {
    const std::string name = UIInputComponent::nameOf(button);
    if (name == kMore) refleshDisplay(size);
    if (name == kLess) refleshDisplay(-size);
}

void AutoPlaySettingDialogLayer::OnPressed(Touch*, Node* node, int repeat) {
    constexpr int kSlowSteps = 10;
    step(node, repeat < kSlowSteps ? 1 : 10);
}

void AutoPlaySettingDialogLayer::OnTouchEnded(Touch*, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    if (name == "check_box_gameover") {
        toggle(kStopMark, &AutoPlayModel::setGameOverStop);
    } else if (name == "check_box_vib") {
        toggle(kVibrationMark, &AutoPlayModel::setVibration);
    } else if (name == "chage_energy_button") {
        chargeEnergy();
    } else if (name == "btn_left") {
        const RefPtr<AutoPlaySettingDialogLayer> alive = this;
        close();
        settingAutoPlay();
    } else if (name == "btn_right") {
        close();
    } else if (name == "hint") {
        GuidanceDialogLayer::show(guidances(), false, 0);
    } else {
        step(node, 1);
    }
}

void AutoPlaySettingDialogLayer::toggle(const char* mark, void (*set)(bool)) {
    const bool isOn = !layout->GetUIComponent(mark)->isVisible();
    layout->setShown(mark, isOn);
    set(isOn);
}

void AutoPlaySettingDialogLayer::chargeEnergy() {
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
    AutoPlayModel::setLoopTotalCount(count);
    AutoPlayModel::setLoopCount(1);
    AutoPlayModel::setAreaId(battle->getArea()->getAreaId());
    AutoPlayModel::setStageId(battle->getStage()->getStageId());
    if (!battle->getHelper() && !battle->getArea()->isThreeMembers()) battle->setHelper(ownHelper());
    if (start) start();
}
