#include "Classes/View/Unit/Awakening/AwakePagerView.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Awakening/AwakeAnimationView.h"
#include "Classes/View/Unit/Awakening/AwakeDetailView.h"
#include "Classes/View/Unit/Awakening/AwakeSelectView.h"
#include "Classes/View/Unit/Awakening/AwakeWays.h"
#include "Classes/View/Unit/Awakening/ConfirmDialog.h"
#include "Classes/View/Widget/Button/ResponsiveUISpriteButton.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"

#include <algorithm>

using Drelm::Framework::UI::UILayer;
using Quorvane::HierarchicalScene;
using View = UnitAwakeningView::AwakePagerView;

namespace {

constexpr int kExtendedLimits = 1008;

std::string text(const char* key) {
    return Quorvane::Localized::textOf("UnitAwakeningView", key);
}

// Why the materials don't do; "" for what isn't about them.
const char* shortageKeyOf(int code) {
    static constexpr const char* kKeys[] = {"DETAIL_MATERIAL_SHORTAGE", "DETAIL_MATERIAL_IS_FAVORITE",
                                            "DETAIL_MATERIAL_IS_TEAM_MEMBER", "DETAIL_MATERIAL_BUG_SHORTAGE"};
    constexpr int kFirst = 1004, kLast = 1007;
    return code >= kFirst && code <= kLast ? kKeys[code - kFirst] : "";
}

}  // namespace

View* View::create(UnitAwakeningKeeper* keeper) {
    return engine::make<AwakePagerView>(keeper);
}

bool View::init(UnitAwakeningKeeper* server) {
    if (!AbstPagerSelectorLayer::init() || !server->getBaseUnit()) return false;
    keeper = server;
    layout =
        Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>("View/Unit_ArousalBase.ccbi");
    if (!layout) return false;
    addChild(layout);
    layout->whenTapped("btn_awake", [this] { ask(); });
    layout->whenTapped("btn_left", [this] { onPreviousButtonClick(); });
    layout->whenTapped("btn_right", [this] { onNextButtonClick(); });
    const auto& ways = keeper->getBaseUnit()->getAwakes();
    countStacks(ways);
    showPager(ways, false);
    const auto chosen = std::find_if(ways.begin(), ways.end(), [this](const UnitModel::Awakeness* way) {
        return way->awakeId == keeper->getAwakeId();
    });
    if (chosen != ways.end()) setSelectedIndex(static_cast<unsigned>(chosen - ways.begin()), false);
    return true;
}

UnlockContentsModel::Function View::getUnlockCriteria() const {
    return unlockOf(keeper);
}

void View::onEnter() {
    AbstPagerSelectorLayer::onEnter();
    keeper->setDelegate(this);
    showAwakeningBars(keeper, "AWAKE_UNIT", "DETAIL_CAPTION");
}

// ---- Pages ----

UnitAwakeningView::AwakeDetailView* View::getPage() const {
    return static_cast<AwakeDetailView*>(scrollLayer->getPages()[static_cast<std::size_t>(getPageIndex())]);
}

Node* View::findPart(const std::string& name) const {
    return getPage()->getLayout()->GetUIComponent(name);
}

void View::transitEnter(Node*, Node*, engine::Action* done) {
    getPage()->comeIn(this, done);
}

engine::Layer* View::getPagerItemLayer(unsigned, UnitModel::Awakeness* way) {
    return AwakeDetailView::create(keeper, way);
}

void View::onSelectedIndexChange(unsigned index, UnitModel::Awakeness* way) {
    constexpr std::pair<AwakeType, const char*> kKinds[] = {
        {AwakeType::Normal, "Arousal"}, {AwakeType::Super, "SuperArousal"}, {AwakeType::ExAwake, "EX"}};
    for (const auto& [type, name] : kKinds) {
        layout->setShown(std::string("btn_") + name, way->type == type);
        layout->setShown(std::string("tit_") + name, way->type == type);
    }
    showArrow("btn_left", static_cast<long>(index) - 1);
    showArrow("btn_right", static_cast<long>(index) + 1);
}

// It tells what kind of page it leads to.
void View::showArrow(const std::string& button, long page) {
    const bool isShown = page >= 0 && page < static_cast<long>(pageModels.size());
    layout->setShown(button, isShown);
    if (!isShown) return;
    const bool isSuper = pageModels[static_cast<std::size_t>(page)]->type == AwakeType::Super;
    layout->setPicture(button, isSuper ? "06_Unit/btn_SACarousel.png" : "06_Unit/btn_CommonCarousel.png");
    if (auto* arrow = layout->GetUIComponent<ResponsiveUISpriteButton>(button)) arrow->clearHighlightCache();
}

// ---- The button ----

void View::ask() {
    const auto page = static_cast<std::size_t>(getPageIndex());
    if (loading || page >= pageModels.size()) return;
    keeper->setAwakeId(pageModels[page]->awakeId);
    const int code = keeper->canAwakening();
    if (code == 0) return warn();
    if (code == kExtendedLimits) {
        auto answered = [this](auto*, auto button) {
            if (button == DialogLayer::OK) warn();
        };
        DialogLayer::showOKCancelDialog(text("DETAIL_MATERIAL_IS_LIMIT_EXTENDED"),
                                        engine::whileAlive(this, answered), this);
        return;
    }
    const std::string shortage = shortageKeyOf(code);
    if (shortage.empty())
        showFailure(code);
    else
        DialogLayer::showOKDialog(text(shortage.c_str()), nullptr, this);
}

// What goes along with the materials is said before.
std::string View::getWarning() const {
    const auto materials = keeper->getSelectedMaterials();
    const auto any = [&materials](auto isSo) {
        return std::any_of(materials.begin(), materials.end(), isSo);
    };
    const int line = keeper->getBaseUnit()->getBaseUnitId();
    std::string warning;
    if (any([](UnitModel* unit) { return !unit->getWeapons().empty(); }))
        warning += text("DETAIL_MATERIAL_WEAPON_EQUIP");
    if (any([](UnitModel* unit) { return unit->getUnlockedSlotCount() > 0; }))
        warning += text("DETAIL_MATERIAL_WEAPON_SLOT_UNLOCKED");
    if (any([line](UnitModel* unit) {
            return unit->getBaseUnitId() != line && unit->getPotentialPoint() > 0;
        }))
        warning += text("DETAIL_MATERIAL_POTENTIAL_UNLOCKED");
    return warning;
}

void View::warn() {
    const std::string warning = getWarning();
    if (warning.empty()) return awake();
    auto answered = [this](DialogLayer::ButtonID button) {
        if (button == DialogLayer::OK) awake();
    };
    ConfirmDialog::showDialog(keeper->getSelectedMaterials(), warning, engine::whileAlive(this, answered));
}

void View::awake() {
    loading = LoadingLayer::hold(this);
    keeper->awake();
}

UnitAwakeningView::AwakeAnimationView* View::createShow() const {
    return AwakeAnimationView::create(keeper);
}

// The show stands where the choice stood: list and pages are about a unit that is no more.
void View::successAwake() {
    HierarchicalScene::whenStill(this, [this] {
        loading = nullptr;  // not before: the button would send it again
        const RefPtr<Node> show = createShow();
        auto open = [show] { DefaultTransition::replaceTo(show, true, false, false); };
        HierarchicalScene* scene = HierarchicalScene::currentScene();
        if (dynamic_cast<AwakeSelectView*>(scene->getPreviousLayer()))
            DefaultTransition::popToPrevious(false, open);
        else
            open();
    });
}

void View::failAwake(int code) {
    giveUp(loading, code);
}

void View::failFatally(int) {
    loading = nullptr;
    DialogLayer::showFatalErrorDialog();
}
