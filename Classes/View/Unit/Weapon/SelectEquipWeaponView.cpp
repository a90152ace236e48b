#include "Classes/View/Unit/Weapon/SelectEquipWeaponView.h"

#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Weapon/SelectUnitView.h"
#include "Classes/View/Unit/Weapon/TutorialUnitEquipWeaponView.h"
#include "Classes/View/Unit/Weapon/WeaponExchangeResultDialogLayer.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"

using Editor = UnitEquipWeaponView::SelectEquipWeaponView;

Editor* Editor::create(WeaponEditKeeper* keeper) {
    if (TutorialModel::getRunningFunction() == TutorialModel::Function::EquipAccessor)
        return engine::make<TutorialUnitEquipWeaponView::TutorialSelectEquipWeaponView>(keeper);
    return engine::make<SelectEquipWeaponView>(keeper);
}

bool Editor::init(WeaponEditKeeper* given) {
    if (!ViewBase::init()) return false;
    keeper = given;
    keeper->setDelegate(this);
    ItemModel* item = ItemModel::createFromId(keeper->itemId, false);
    WeaponModel* granted = item ? WeaponModel::createFromId(item->getGrantWeaponId()) : nullptr;
    if (!granted || !getWearer() || !readLayout("View/Unit_Accessor_set.ccbi")) return false;
    keepOffEdges(layoutLayer, {"header"}, {"bottom"});
    listWeapons({granted});
    if (Node* background = layoutLayer->GetUIComponent("list_background"))
        background->setContentSize(fitBetweenMargins(background));
    Node* place = layoutLayer->GetUIComponent("scroll_anchor");
    addTable(place, fitBetweenMargins(place), -25);
    updateContents();
    return true;
}

std::string Editor::textOf(const char* key) const {
    return Quorvane::Localized::textOf("UnitEquipWeaponView", std::string("EQUIP_WEAPON_") + key);
}

void Editor::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Unit, "EQUIP_WEAPON_SELECT_WEAPONS", textOf("CAPTION")}.show();
    const std::function<void()> back = engine::whileAlive(this, [this] { overrideBack(); });
    if (CaptionBar* bar = CaptionBar::getInstance()) bar->setBackButtonCallback(back);
    if (Footer* footer = Footer::getInstance()) footer->setBackButtonCallback(back);
}

// ---- The answer ----

void Editor::settle(bool changes) {
    if (!changes) return leave();
    // The new one has no number yet: the server puts it on beside these.
    WeaponEditKeeper::Weapons kept;
    for (std::size_t index : selectedInfos) {
        if (!weaponInfos[index].isNew()) kept.pushBack(weaponInfos[index].weapon);
    }
    loading = LoadingLayer::hold(this);
    keeper->setDelegate(this);
    keeper->setEquipWeapons(kept);
    keeper->editByItem();
}

void Editor::successEdit() {
    loading = nullptr;
    auto back = [] { DefaultTransition::popToPrevious(true); };
    if (selectedInfos.size() == weaponInfos.size()) return back();
    if (!WeaponExchangeResultDialogLayer::showDialog(
            keeper->getExchangedUnits(), keeper->getExchangedItems(), [back](auto*, auto) { back(); }, this))
        back();
}

void Editor::failEdit(int code) {
    giveUp(loading, code);
}

// ---- Leaving ----

bool Editor::overrideBack() {
    if (!loading) leave();
    return true;
}

// Nothing is used up. Where the unit was chosen on the way, another one can be chosen.
void Editor::leave() {
    const MainScene* scene = MainScene::currentScene();
    const auto* items = scene ? dynamic_cast<UnitEquipWeaponView*>(scene->getPreviousLayer()) : nullptr;
    if (items && items->getBaseUnit()) return void(DefaultTransition::popToPrevious(true));
    const RefPtr<WeaponEditKeeper> fresh = WeaponEditKeeper::create();
    fresh->itemId = keeper->itemId;
    DefaultTransition::replaceTo(SelectUnitView::create(fresh), true, false, false);
}
