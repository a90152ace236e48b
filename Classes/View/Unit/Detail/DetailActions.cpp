// What the page's buttons do.
#include "Classes/Keeper/Unit/UnitSkinKeeper.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/AutoEnhanceSettingDialogLayer.h"
#include "Classes/View/Unit/Detail/EnhanceDialogLayer.h"
#include "Classes/View/Unit/Detail/MagnifiedView.h"
#include "Classes/View/Unit/Detail/MaterialsView.h"
#include "Classes/View/Unit/Detail/PedigreeTreeView.h"
#include "Classes/View/Unit/Detail/PotentialAbilityDialogLayer.h"
#include "Classes/View/Unit/Detail/UnitDetailLayer.h"
#include "Classes/View/Unit/Detail/VoiceReplayView.h"
#include "Classes/View/Unit/Skin/UnitSkinListView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/WeaponSlot.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/event/Touch.h"

#include <sstream>

using Drelm::Framework::UI::Component::UIInputComponent;
using Layer = UnitDetailView::UnitDetailLayer;

void Layer::OnTouchEnded(Touch*, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    if (name == "voice") {
        DefaultTransition::pushTo(VoiceReplayView::create(unit), true);
    } else if (name == "magnify") {
        DefaultTransition::pushTo(MagnifiedView::create(unit), true);
    } else if (name == "resolutionToggle") {
        resetImageResolution();
    } else if (name == "weapon_switch_button") {
        slideToWeaponAbility();
    } else if (name == "deep_log_switch_button") {
        askForPotentials();
    } else if (name == "enhance_button") {
        EnhanceDialogLayer::show(view, unit);
    } else if (name == "unit_skin_switch_button") {
        showSkins();
    } else if (name == "unitTransform") {
        showTransformed();
    } else if (name == "auto_enhance_switch_button") {
        AutoEnhanceSettingDialogLayer::show(view, unit,
                                            engine::whileAlive(view, [view = view] { view->readAnew(); }));
    } else if (name == "Unit_Awake_Tree_Button") {
        showTree();
    } else if (name == "open_switch") {
        view->setStatusOpen(!view->isStatusOpen());
    } else if (name == "slot_button") {
        weaponButtonTouched(node->getTag());
    }
}

// ---- Potentials ----

void Layer::askForPotentials() {
    loading = LoadingLayer::hold(this);
    potentials = UnitDetailKeeper::create(unit);
    potentials->setDelegate(this);
    potentials->inquirePotentials(-1);
}

void Layer::successInquirePotentials() {
    loading = nullptr;
    PotentialAbilityDialogLayer::show(view, unit);
}

void Layer::failInquirePotentials(int code) {
    giveUp(loading, code);
}

// ---- Other looks and forms ----

void Layer::showSkins() {
    UnitSkinKeeper* skins = UnitSkinKeeper::create();
    skins->setBaseUnit(unit);
    auto closed = engine::whileAlive(this, [this] { refresh(); });
    DefaultTransition::pushTo(UnitSkinView::UnitSkinListView::create(skins, closed), true);
}

// Its skill turns the unit into another one: "effect:transform,unit_id:12345".
bool Layer::isTransforming(UnitModel* unit) {
    const SkillModel* skill = unit->getSkill();
    return skill && skill->getEffectParameter().find("effect:transform") != std::string::npos;
}

std::vector<int> Layer::transformsOf(UnitModel* unit) {
    std::vector<int> forms;
    if (!isTransforming(unit)) return forms;
    std::istringstream parameter(unit->getSkill()->getEffectParameter());
    for (std::string piece; std::getline(parameter, piece, ',');) {
        const auto colon = piece.find(':');
        if (piece.find("unit_id") == std::string::npos || colon == std::string::npos) continue;
        const int id = std::atoi(piece.c_str() + colon + 1);
        if (id > 0) forms.push_back(id);
    }
    return forms;
}

// As strong as the one that it comes from.
void Layer::showTransformed() {
    for (int id : transformsOf(unit)) {
        UnitModel* form = UnitModel::createFromId(id);
        if (!form) continue;
        form->setSeq(unit->getSeq());
        form->setBug(unit->getBug());
        form->setPotentialPoint(unit->getPotentialPoint());
        form->setPotentialBug(unit->getPotentialBug());
        form->setHpPlusCount(unit->getHpPlusCount());
        form->setAttackPlusCount(unit->getAttackPlusCount());
        form->setHealPlusCount(unit->getHealPlusCount());
        form->setDefensePlusCount(unit->getDefensePlusCount());
        form->setPlusLimit(unit->getPlusLimit());
        form->setWeaponSlots(unit->getWeaponSlots());
        const bool isWeaponResult = view->getMode().weaponResultMode;
        DefaultTransition::pushTo(
            isWeaponResult ? createForTransformInWeaponResult(form) : createForTransform(form), true);
    }
}

void Layer::showTree() {
    auto tapped = [this](Quorvane::ThumbnailSprite* picture) {
        auto* thumbnail = dynamic_cast<Thumbnail*>(picture);
        ThumbnailViewModel* model = thumbnail ? thumbnail->getViewModel() : nullptr;
        if (model && model->getUnit()) showMaterials(model->getUnit()->getAncestor());
    };
    PedigreeTreeView::show(view, unit, engine::whileAlive(this, tapped));
}

void Layer::showMaterials(UnitModel* former) {
    if (former) MaterialsView::show(view, former, {statusMax, rental, view->getMode().weaponResultMode});
}

// ---- Beside the buttons ----

bool Layer::touchBegan(const Touch* touch) {
    constexpr float kHoldSeconds = 0.5f;
    if (!getBoundingBox().containsPoint(getParent()->convertToNodeSpace(touch->getLocation()))) return false;
    isTouchCancelled = false;
    scheduleOnce([this](float) { onPressed(); }, kHoldSeconds, "UnitDetailView::onPressed");
    return true;
}

// That ends the touch: letting go doesn't leave. Among a weapon's results a long touch is like any other.
void Layer::onPressed() {
    if (view->getMode().weaponResultMode) return;
    isTouchCancelled = true;
    DefaultTransition::pushTo(MagnifiedView::create(unit), true);
}
