/*
 * Shows a player's profile card and, for a friend, the buttons to mark or remove them. init only
 * sends the inquiry; `layout` and `card` are filled in successInquireProfileInfo and must not be
 * used before. Requests share one pattern: `loading` is held, the keeper is called, and then
 * either a success function clears `loading` or fail() gives it to giveUp with the code. The
 * favourite state is not copied but read from friendModel whenever it is needed.
 */
#include "Classes/View/Friend/FriendDetailView.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Profile/ProfileCard.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/WhileAlive.h"

using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;

static std::string text(const char* key) {
    return Quorvane::Localized::textOf("FriendDetailView", key);
}

bool FriendDetailView::init(FriendListKeeper* given, FriendModel* shown, bool friendly) {
    if (!ViewBase::init()) return false;
    keeper = given;
    // Comes before the inquiry, whose answer is delivered to the delegate.
    keeper->setDelegate(this);
    friendModel = shown;
    isFriend = friendly;
    loading = LoadingLayer::hold(this);
    keeper->inquireProfileInfo(friendModel);
    return true;
}

void FriendDetailView::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Home, isFriend ? "FRIENDS_LIST" : "FRIEND_PROFILE", text("CAPTION")}.show();
}

void FriendDetailView::fail(int code) {
    giveUp(loading, code);
}

// ---- The card ----

void FriendDetailView::successInquireProfileInfo() {
    // Let go before the layout is checked, so the early return does not leave the view waiting.
    loading = nullptr;
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>("View/Mypage_profile.ccbi");
    if (!layout) return;
    card = layout->GetChildLayer("profile_card");
    addChild(layout);
    layout->playTimeline("friend");
    ProfileCard::showPlayer(card, "FriendDetailView", friendModel->getPlayer(), keeper->getComment());
    card->setShown("id", false);
    ProfileCard::showRecords(card, "FriendDetailView", *keeper);
    ProfileCard::showLines(card, [this](profileRecords::Record record) { return keeper->isShown(record); });
    showHelpers();
    // Has to precede getFavoriteUnit. If there is still no favourite, the colourless helper takes
    // its place on the card.
    ProfileCard::loadFavoriteUnit(*keeper);
    UnitModel* favorite = keeper->getFavoriteUnit();
    ProfileCard::showUnit(card, favorite ? favorite : friendModel->getHelper(UnitColor::Colorless));
    addButtons();
    popIn();
}

// The slot number is used directly as a UnitColor, so the slots follow the order of that enum. The
// tap function holds the unit by counted pointer and stays usable as long as the slot does; for an
// empty slot it does nothing.
void FriendDetailView::showHelpers() {
    for (int slot = 0; slot < ProfileCard::kSlots; ++slot) {
        const auto color = static_cast<UnitColor>(slot);
        const RefPtr<UnitModel> unit = friendModel->getHelper(color);
        ProfileCard::showHelper(card, color, unit);
        ProfileCard::helper(card, color)->setTarget(nullptr, [unit](auto*) {
            if (unit) DefaultTransition::pushTo(UnitDetailView::create(unit), true);
        });
    }
}

void FriendDetailView::popIn() {
    Node* content = layout->GetUIComponent("position_center");
    // Hidden by scale first, or the card would stand there at full size during the delay. It then
    // waits 0.04 s, grows to 1.1 in 0.12 s and settles at 1 in 0.04 s, 0.2 s in all.
    content->setScale(0);
    content->runAction(engine::Sequence::create(engine::DelayTime::create(0.04f),
                                                engine::ScaleTo::create(0.12f, 1.1f),
                                                engine::ScaleTo::create(0.04f, 1)));
}

// ---- Buttons ----

void FriendDetailView::addButtons() {
    // Those of the player's own card
    for (const char* button :
         {"btn_name", "btn_word", "btn_display", "btn_helper", "btn_unit", "btn_secondname", "btn_share"})
        layout->setShown(button, false);
    // The anchor must be an input component: a cast to a reference throws std::bad_cast where one
    // to a pointer would give null.
    dynamic_cast<UIInputComponent&>(*card->GetUIComponent("UnitImageAnchor")).SetEnabled(false);
    for (const char* button : {"btn_left", "btn_right"}) layout->setShown(button, isFriend);
    if (!isFriend) return;
    layout->whenTapped("btn_left", [this] {
        loading = LoadingLayer::hold(this);
        // The present state is read at the tap and reversed, so the same button both sets and
        // releases the mark.
        keeper->makeFavorite(friendModel, !friendModel->isFavorite());
    });
    layout->whenTapped("btn_right", [this] { askToRemove(); });
    showButtons();
}

// A favourite cannot be removed: the grey picture shows and the button takes no taps until the
// mark is released. Has to run after each change of the mark, as nothing else updates these parts.
void FriendDetailView::showButtons() {
    const bool isFavorite = friendModel->isFavorite();
    layout->setShown("favorite", !isFavorite);
    layout->setShown("favorite_release", isFavorite);
    layout->setShown("btnDeleteGray", isFavorite);
    dynamic_cast<UIInputComponent&>(*layout->GetUIComponent("btn_right")).SetEnabled(!isFavorite);
}

void FriendDetailView::successMakeFavorite() {
    loading = nullptr;
    showButtons();
}

void FriendDetailView::askToRemove() {
    auto answered = [this](auto*, DialogLayer::ButtonID button) {
        if (button != DialogLayer::Yes) return;
        loading = LoadingLayer::hold(this);
        keeper->removeFriend(friendModel);
    };
    // The dialog may be answered after this view has gone. whileAlive ties the function to the
    // view, as it would otherwise work on a dead `this`.
    DialogLayer::showYesNoDialog(text("DELETE_CONFIRM"), engine::whileAlive(this, answered));
}

void FriendDetailView::successRemoveFriend() {
    loading = nullptr;
    // With the friend removed there is nothing left to show, so the view goes back instead of
    // redrawing.
    DefaultTransition::popToPrevious(true);
}
