/*
 * Shows the player's invitation code with ways to share it, and takes in the code of another
 * player. The keeper does the work and answers through the delegate methods: the player's own code
 * appears with showOnInit(), and a code that was entered is checked here, sent, and answered by
 * success or failure. The loading handle is held from sending until the answer. Whether a code can
 * still be entered is read from the player model, at the start and again after a success.
 */
#include "Classes/View/Friend/FriendInvitationView.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Friend/CodeBox.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Text/Formatter.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Internal/ClipboardWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"

using Drelm::Framework::UI::UILayer;

// The section is written out because getViewId() returns another spelling.
static std::string text(const char* key) {
    return Quorvane::Localized::textOf("FriendInvitationView", key);
}

// What an invitation brings, as a picture.
class FriendInvitationView::PerkConfirmDialog : public DialogLayer {
public:
    bool init(const std::string& file) {
        constexpr Size kSize(600, 800);
        constexpr float kWidth = 550, kLift = 20;
        if (!DialogLayer::init("", nullptr, nullptr, nullptr)) return false;
        setDialogSize(kSize);
        // Lifts the whole contents, so the picture centred in them rises too, clear of the
        // button's side.
        contents->setPositionY(contents->getPositionY() + kLift);
        auto* picture = Quorvane::QuorSprite::create();
        picture->showInWidth(file, kWidth);
        picture->setPosition(Vec2(contents->getContentSize() / 2));
        contents->addChild(picture);
        setDialogType(DialogType::OneButton, "OK", "", "");
        return true;
    }
};

bool FriendInvitationView::init(FriendInvitationKeeper* given) {
    constexpr float kFontSize = 25;
    if (!ViewBase::init()) return false;
    keeper = given;
    // Set before keeper->init() below, which is called last because showOnInit() writes into the
    // layout.
    keeper->setDelegate(this);
    layout =
        Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>("View/Friend_CodeInput.ccbi");
    if (!layout) return false;
    addChild(layout);
    // Must exist before updateInvited(), which locks or unlocks it.
    code = CodeBox::add(layout->GetUIComponent("editboxAnchor"), text("PLACE_HOLDER"), kFontSize);
    addLinks();
    updateInvited();
    layout->setText("inviteCount", std::to_string(My::player()->getInviteCount()));
    keeper->init();
    return true;
}

void FriendInvitationView::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Home, "INVITATION_CODE", text("CAPTION")}.show();
}

void FriendInvitationView::showOnInit() {
    // Formatted for reading only; the copy button takes the code as the keeper has it.
    layout->setText("yourCodeLbl", Formatter::formatInvitationCode(keeper->getInvitationCode()));
}

// ---- Buttons ----

void FriendInvitationView::addLinks() {
    // Each button made here closes the keyboard before it acts, so it can't stay open over a
    // dialog or another app.
    auto add = [this](const char* button, std::function<void()> act) {
        layout->whenTapped(button, [this, act = std::move(act)] {
            code->closeKeyboard();
            act();
        });
    };
    add("idSubmitBtn", [this] { submit(); });
    add("idCopyBtn", [this] {
        Quorvane::ClipboardWrapper::copy(keeper->getInvitationCode());
        DialogLayer::showOKDialog(text("MESSAGE_COPIED"), nullptr);
    });
    add("perkConfirmBtn", [] {
        if (auto* dialog = engine::make<PerkConfirmDialog>(ImageStore::getImage("Gift.png"))) dialog->show();
    });
    add("lineBtn", [this] { keeper->shareViaLine(); });
    add("twitterBtn", [this] { keeper->shareViaTwitter(); });
    add("facebookBtn", [this] { keeper->shareViaFacebook(); });
    add("mailBtn", [this] { keeper->shareViaEmail(); });
    add("storeBtn", [this] { keeper->shareViaMarket(); });
    const std::pair<const char*, const char*> kServices[] = {
        {"lineBtn", "LINE"}, {"twitterBtn", "TWITTER"}, {"facebookBtn", "FACEBOOK"}, {"mailBtn", "EMAIL"}};
    // A service that can't be used here loses its button. The store's isn't in the table, as it
    // depends on the review setting below.
    for (const auto& [button, service] : kServices)
        layout->setShown(button, FriendInvitationKeeper::canShareVia(service));

    constexpr float kWithoutStore = 50;
    // With reviews enabled the layout stays as it was made. Otherwise the store button goes, the
    // remaining links are moved to x = 50 and the label, if this layout has one, gets a text
    // without the review.
    if (Quorvane::MyBase::application()->isCustomerReviewEnabled()) return;
    layout->setShown("storeBtn", false);
    layout->GetUIComponent("LinkButtons")->setPositionX(kWithoutStore);
    if (layout->getOptionalComponent("reviewLbl")) layout->setText("reviewLbl", text("CALLING_MESSAGE"));
}

// ---- Whoever has invited the player ----

void FriendInvitationView::updateInvited() {
    // Reads the player model, so that must already know of the invitation when
    // submitInvitationCodeSucceeded() is called; otherwise box and button would stay open.
    const bool isInvited = My::player()->isAlreadyInvited();
    layout->setShown("received", isInvited);
    code->setEnabled(!isInvited);
    Node* button = layout->GetUIComponent("idSubmitBtn");
    using Drelm::Framework::UI::Component::UIInputComponent;
    // The cast to a reference throws std::bad_cast if the button isn't an input component. Colour
    // is set apart from the state, and white brings back the normal look.
    dynamic_cast<UIInputComponent&>(*button).SetEnabled(!isInvited);
    button->setColor(isInvited ? engine::Color3B::grey : engine::Color3B::white);
}

void FriendInvitationView::submit() {
    const std::string entered = code->getCode();
    // A malformed code ends here with a message: nothing is sent and no loading layer appears.
    if (!keeper->isInvitationCodeValid(entered)) {
        DialogLayer::showOKDialog(text("INVITATION_INVALID_CODE"), nullptr);
        return;
    }
    // Held before the call, so that even an answer given at once finds the handle to release.
    loading = LoadingLayer::hold(this);
    keeper->submitInvitationCode(entered);
}

void FriendInvitationView::submitInvitationCodeSucceeded() {
    loading = nullptr;
    DialogLayer::showOKDialog(text("INVITATION_COMPLETE"), nullptr);
    updateInvited();
}

void FriendInvitationView::submitInvitationCodeFailed(int why) {
    giveUp(loading, why);
}
