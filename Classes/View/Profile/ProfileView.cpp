#include "Classes/View/Profile/ProfileView.h"

#include "Classes/Keeper/Friend/HelperSelectKeeper.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Dialog/TextBoxDialogLayer.h"
#include "Classes/View/Friend/HelperSelectView.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Profile/FavoriteUnitSelectView.h"
#include "Classes/View/Profile/ProfileCard.h"
#include "Classes/View/Profile/ProfileDisplaySettingDialogLayer.h"
#include "Classes/View/Profile/SelectCustomTitleView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Setting/RenameDialogLayer.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Chat/ChatNGWordModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/StringUtil.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::Component::UIInputComponent;

namespace {

constexpr engine::Color4B kVeil{255, 255, 255, 204};

std::string text(const char* key) {
    return Quorvane::Localized::textOf("ProfileView", key);
}

// On the player's own screen an empty field says what it is for; others see it empty.
std::string wordsOrHint(const std::string& comment) {
    return comment.empty() ? text("NO_COMMENT") : comment;
}

}  // namespace

bool ProfileView::init() {
    if (!ViewBase::init()) return false;
    keeper = ProfileKeeper::create(this);
    loading = LoadingLayer::hold(this);
    keeper->inquireProfileInfo();
    return true;
}

void ProfileView::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Home, "PROFILE", text("CAPTION")}.show();
    getEventDispatcher()->addListener(
        engine::CustomEventListener::create("NOTIFY_PLAYER_NAME_UPDATED",
                                            [this](engine::CustomEvent*) { updateName(); }),
        this);
    keeper->setDelegate(this);  // the choice of a unit has taken it
}

void ProfileView::onExit() {
    if (layout) layout->GetUIComponent("position_center")->setVisible(false);
    getEventDispatcher()->removeListenersFor(this);
    ViewBase::onExit();
}

void ProfileView::successInquireProfileInfo() {
    loading = nullptr;
    layout = CCBManager::getInstance()->readFile<UILayer>("View/Mypage_profile.ccbi");
    if (!layout) return;
    card = layout->GetChildLayer("profile_card");
    addChild(layout);
    layout->playTimeline("profile");
    card->playTimeline("record_on");
    for (const char* button : {"btn_name", "btn_word", "btn_display", "btn_helper", "btn_unit",
                               "btn_secondname", "btn_share", "btn_left", "btn_right", "UnitImageAnchor"})
        layout->AddInputDelegate(button, this);
    for (const char* button : {"btn_left", "btn_right"}) layout->setShown(button, false);  // others' cards
    ProfileCard::showPlayer(card, "ProfileView", My::player(), wordsOrHint(keeper->getComment()));
    ProfileCard::showRecords(card, "ProfileView", *keeper);
    ProfileCard::loadFavoriteUnit(*keeper);
    updateHelperThumbnails();
    updateFavoriteUnit();
    popIn();
}

void ProfileView::failInquireProfileInfo(int code) {
    giveUp(loading, code);
}

void ProfileView::popIn() {
    setScale(1);
    Node* content = layout->GetUIComponent("position_center");
    content->setVisible(true);
    content->setScale(0);
    content->runAction(engine::Sequence::create(engine::DelayTime::create(0.04f),
                                                engine::ScaleTo::create(0.12f, 1.1f),
                                                engine::ScaleTo::create(0.04f, 1)));
}

// The units that the player lends.
void ProfileView::updateHelperThumbnails() {
    for (int slot = 0; slot < ProfileCard::kSlots; ++slot) {
        const auto color = static_cast<UnitColor>(slot);
        const auto& lent = My::player()->getHelperUnitSeqs();
        const auto found = lent.find(color);
        UnitModel* unit =
            found == lent.end() || found->second <= 0 ? nullptr : UnitModel::createFromSeq(found->second);
        ProfileCard::showHelper(card, color, unit);
        ProfileCard::helper(card, color)
            ->setTarget([this, color](auto*) { openHelpers(color); },
                        [unit = RefPtr<UnitModel>(unit)](auto*) {
                            if (unit) DefaultTransition::pushTo(UnitDetailView::create(unit), true);
                        });
    }
}

UnitModel* ProfileView::shownUnit() const {
    if (UnitModel* favorite = keeper->getFavoriteUnit()) return favorite;
    ThumbnailViewModel* lent = ProfileCard::helper(card, UnitColor::Colorless)->getViewModel();
    return lent ? lent->getUnit() : nullptr;
}

void ProfileView::updateFavoriteUnit() {
    ProfileCard::showUnit(card, shownUnit());
}

void ProfileView::updateName() {
    const PlayerModel* player = My::player();
    if (!card || player->getId() <= 0) return;
    card->setText("tit_name", player->getName());
    card->setText("lab_CustomTitle", player->getCustomTitle());
}

// ---- Buttons ----

void ProfileView::OnTouchEnded(Touch*, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    if (name == "btn_name") RenameDialogLayer::showDialog(kVeil);
    if (name == "btn_word") changeComment();
    if (name == "btn_display") ProfileDisplaySettingDialogLayer::showDialog(kVeil);
    if (name == "btn_helper") openHelpers(UnitColor());
    if (name == "btn_unit" || name == "UnitImageAnchor")
        DefaultTransition::pushTo(FavoriteUnitSelectView::create(keeper), true);
    if (name == "btn_secondname") DefaultTransition::pushTo(SelectCustomTitleView::create(), true);
    if (name == "btn_share") showProfileShareDialog();
}

void ProfileView::openHelpers(UnitColor color) {
    DefaultTransition::pushTo(HelperSelectView::create(HelperSelectKeeper::create(nullptr), color), true);
}

void ProfileView::changeComment() {
    constexpr int kLongest = 58;
    using Dialog = Quorvane::DialogLayerBase;
    auto isAllowed = [](Dialog*, Dialog::ButtonID button, const std::string& comment) {
        if (button != Dialog::OK) return true;
        const char* why = Quorvane::StringUtil::hasEmoji(comment.c_str()) ? "INVALID_PROFILE_COMMENT"
                          : ChatNGWordModel::isNG(comment)                ? "NG_PROFILE_COMMENT"
                                                                          : nullptr;
        if (why) DialogLayer::showOKDialog(text(why), nullptr);
        return !why;
    };
    auto answered = [this](Dialog*, Dialog::ButtonID button, const std::string& comment) {
        if (button != Dialog::OK) return;
        keeper->setComment(comment);
        card->setText("tit_word", wordsOrHint(comment));
    };
    TextBoxDialogLayer::showExtensionDialog(text("CHANGE_COMMENT"), engine::whileAlive(this, answered),
                                            isAllowed, kVeil, "View/Mypage_Profile_Comment_Change.ccbi",
                                            kLongest);
}

// ---- Coming back and leaving ----

void ProfileView::nodeActivated(bool returned) {
    if (!returned || !layout) return;
    updateHelperThumbnails();
    updateFavoriteUnit();
    popIn();
}

// Without a card there is nothing that could be saved: it would take the place of what the server has.
void ProfileView::removeFromStack(Node* removed, Node* next, engine::Action* go, engine::Action* stay) {
    if (!layout) return Quorvane::HierarchicalScene::Delegate::removeFromStack(removed, next, go, stay);
    saving.begin(this, go, stay);
    keeper->setDelegate(this);
    keeper->saveProfileInfo();
}

void ProfileView::successSaveProfileInfo() {
    saving.saved();
}

void ProfileView::failSaveProfileInfo(int code) {
    saving.failed(this, code);
}
