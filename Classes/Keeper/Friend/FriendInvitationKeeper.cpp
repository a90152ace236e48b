/*
 * Shows the player's invitation code, sends it out through other services and hands in the code of
 * somebody else. init() must come before sharing, since share() builds its message from the copy
 * taken there. Addresses and wording come from the localized texts, looked up by service and by
 * audience.
 */
#include "Classes/Keeper/Friend/FriendInvitationKeeper.h"

#include "Classes/Keeper/Friend/FriendSearchKeeper.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Application/BuildSettings.h"
#include "libs/Quorvane/Internal/BrowserWrapper.h"
#include "libs/Quorvane/Internal/TaskWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/base/Make.h"

FriendInvitationKeeper* FriendInvitationKeeper::create() {
    return engine::pooled(engine::RefPtr<FriendInvitationKeeper>::adopt(new FriendInvitationKeeper));
}

void FriendInvitationKeeper::init() {
    invitationCode = My::player()->getInvitationCode();
    if (delegate) delegate->showOnInit();
}

bool FriendInvitationKeeper::isInvitationCodeValid(const std::string& code) const {
    // Compares with the player's record and not with the copy, so it works before init() too.
    return FriendSearchKeeper::isFriendCodeValid(code) && code != My::player()->getInvitationCode();
}

void FriendInvitationKeeper::submitInvitationCode(const std::string& code) {
    auto done = [this](const Fields&) {
        // Set after the server has taken the code; a refused one leaves the player free to try
        // another.
        My::player()->setAlreadyInvited(true);
        if (delegate) delegate->submitInvitationCodeSucceeded();
    };
    send("friend/accept_invitation", {{"invitation_code", code}}, done, [this](int why) {
        if (delegate) delegate->submitInvitationCodeFailed(why);
    });
}

static std::string text(const std::string& key) {
    return Quorvane::Localized::textOf("FriendInvitationView", key);
}

bool FriendInvitationKeeper::canShareVia(const std::string& service) {
    // The colon stands for an address: a text like "mailto:" passes, one without a colon means the
    // service can't be used.
    return text("URL_SHARE_PREFIX_FOR_" + service).find(':') != std::string::npos;
}

void FriendInvitationKeeper::share(const std::string& service, const std::string& audience) const {
    // For shareViaLine() this joins the address for LINE, the opening for FRIENDS, the code and
    // the ending for FRIENDS, in that order.
    Quorvane::TaskWrapper::runTaskWithUrl(text("URL_SHARE_PREFIX_FOR_" + service) +
                                          text("SHARE_MESSAGE_PREFIX_FOR_" + audience) + invitationCode +
                                          text("SHARE_MESSAGE_SUFFIX_FOR_" + audience));
}

void FriendInvitationKeeper::shareViaMarket() const {
    Quorvane::BrowserWrapper::showDefaultBrowser(Quorvane::BuildSettings::storePage);
}
