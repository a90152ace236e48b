/*
 * Keeps the save button in step with the marks of changed corps, sends the corps to the server and
 * guards the way out of the screen. The marks are static in TotalWarCorpsListModel, so the items
 * of different screens share them. Saving runs from `save` through the form keeper to
 * `successCorpsFormSave`, which clears the marks. Leaving with changes runs from
 * `showDiscardConfirmDialog` through `discard` and the other keeper to `successGetCorps`, which
 * pops the screen. `loading` is held from each request until its answer.
 */
#include "Classes/View/TotalWar/Corps/TotalWarCorpsSaveItem.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Quest/Detail/StageInfoButton.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/TotalWar/Corps/CorpsBars.h"
#include "Classes/View/TotalWar/Corps/CorpsFailure.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/TotalWar/TotalWarCorpsListModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UISpriteButton.h"
#include "platform/engine/base/WhileAlive.h"

using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UISpriteButton;
using engine::whileAlive;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("TotalWar", key);
}

}  // namespace

std::unique_ptr<TotalWarCorpsSaveItem> TotalWarCorpsSaveItem::create(Quorvane::ViewBase* owner,
                                                                     std::function<void(int)> callback) {
    // Plain `new`, since std::make_unique cannot reach the private constructor.
    std::unique_ptr<TotalWarCorpsSaveItem> item(new TotalWarCorpsSaveItem(owner));
    item->init();
    item->callback = std::move(callback);
    return item;
}

TotalWarCorpsSaveItem::TotalWarCorpsSaveItem(Quorvane::ViewBase* owner) : owner(owner) {}

void TotalWarCorpsSaveItem::init() {
    corpsList = My::TotalWarCorpsList();
    keeper = TotalWarCorpsFormKeeper::create(this);
    getKeeper = TotalWarCorpsGetKeeper::create();
    getKeeper->delegate = this;
    layer = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "View/TotalWar/TotalWar_CorpSave_item.ccbi");
    // Without its layout the item still marks, saves and discards; `button` stays null, and the
    // methods that use it check for that.
    if (!layer) return;
    button = layer->GetUIComponent<UISpriteButton>("BtnCorpsSave");
    layer->whenTapped("BtnCorpsSave", whileAlive(owner, [this] { save(); }));
}

// An answer may still come.
TotalWarCorpsSaveItem::~TotalWarCorpsSaveItem() {
    // The keepers are counted references and may outlive this item while a request runs, so
    // neither may keep pointing to it.
    keeper->setDelegate(nullptr);
    getKeeper->delegate = nullptr;
}

// ---- In the caption bar ----

void TotalWarCorpsSaveItem::showBars(const std::string& caption, StageModel* stage, bool hasHeader) {
    constexpr float kGap = 10;
    update();
    // Owners call this on each `onEnter`; `stageInfo` remembers the button already made, so a
    // second one is not added on return.
    if (stage && layer && !stageInfo) {
        stageInfo = stageInfoButton(stage->getArea(), stage);
        if (stageInfo) {
            // Placed to the left by the save button's width and a gap: with a button 120 wide, x
            // is -10 - 120 = -130, and without one it is -10.
            stageInfo->setPositionX(-kGap - getButtonWidthSize());
            layer->addChild(stageInfo);
        }
    }
    showCorpsBars(caption, hasHeader, layer);
}

void TotalWarCorpsSaveItem::markChanged(int corpsNo) {
    // The key is the corps' own number, not its place in the list.
    TotalWarCorpsListModel::m_existsChange[corpsNo] = true;
    update();
}

void TotalWarCorpsSaveItem::update() {
    // Reads the shared marks, so a change made on another screen lights this button as well at the
    // next call.
    setButtonState(TotalWarCorpsListModel::isExistsChange());
}

void TotalWarCorpsSaveItem::setButtonState(bool enabled) {
    if (!button) return;
    button->SetEnabled(enabled);
    button->setColor(enabled ? engine::Color3B::white : engine::Color3B::grey);
    button->setTouchEnabled(enabled);
}

float TotalWarCorpsSaveItem::getButtonWidthSize() const {
    return button ? button->getContentSize().width : 0;
}

// ---- Saving ----

void initExistsChange() {
    for (const TotalWarCorpsModel* corps : My::TotalWarCorpsList()->getCorps())
        TotalWarCorpsListModel::m_existsChange[corps->corpsNo] = false;
}

void TotalWarCorpsSaveItem::save() {
    if (!corpsList) return;
    loading = LoadingLayer::hold(owner);
    keeper->requestCorpsFormSave(corpsList);
}

void TotalWarCorpsSaveItem::successCorpsFormSave() {
    loading = nullptr;
    // The marks must be gone before the dialog below: if the player then chooses to leave,
    // `showDiscardConfirmDialog` finds no change and pops at once instead of asking about
    // discarding.
    initExistsChange();
    setButtonState(false);
    // With a callback the owner decides what follows, and no dialog is shown.
    if (callback) return callback(0);
    DialogLayer::showTwoButtonDialog(text("SUCCESS_CORPS_SAVE"), text("TERMINATE_THIS_ORGANIZATION"),
                                     text("DIALOG_FORM_CONTINUE"),
                                     whileAlive(owner, [this](auto*, DialogLayer::ButtonID answer) {
                                         if (answer == DialogLayer::Button1) showDiscardConfirmDialog();
                                     }));
}

// What has changed stays marked: the player may try again.
void TotalWarCorpsSaveItem::failCorpsFormSave(int code) {
    loading = nullptr;
    callback ? callback(code) : showCorpsFailure(code);
}

// ---- Leaving ----

void TotalWarCorpsSaveItem::showDiscardConfirmDialog() {
    if (!TotalWarCorpsListModel::isExistsChange()) {
        DefaultTransition::popToPrevious(true);
        return;
    }
    DialogLayer::showTwoButtonDialog(text("CHANGE_DISCARDING_CONFIRM"), text("DISCARD"), text("BACK"),
                                     whileAlive(owner, [this](auto*, DialogLayer::ButtonID answer) {
                                         // Another answer than the first button leaves the changes
                                         // and their marks as they are.
                                         if (answer == DialogLayer::Button1) discard();
                                     }));
}

// The server knows the corps as they were.
void TotalWarCorpsSaveItem::discard() {
    // No copy of the former state is kept here, so undoing means fetching it again. The screen is
    // left only when that has succeeded.
    loading = LoadingLayer::hold(owner);
    getKeeper->requestGetCorps();
}

void TotalWarCorpsSaveItem::successGetCorps() {
    loading = nullptr;
    update();
    Quorvane::HierarchicalScene::whenStill(owner, [] { DefaultTransition::popToPrevious(true); });
}

void TotalWarCorpsSaveItem::failGetCorps(int code) {
    giveUp(loading, code);
}
