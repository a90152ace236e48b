/*
 * Turns three known refusals of a friend request into words of the caller's section and leaves
 * every other code to showFailure().
 */
#include "Classes/View/Friend/RequestFailure.h"

#include "Classes/Keeper/Friend/FriendSearchKeeper.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "libs/Quorvane/Text/Localized.h"

void showRequestFailure(int code, const std::string& section) {
    // Any section that a caller passes must hold these three keys.
    const char* key = code == FriendSearchKeeper::kAlreadyFriends ? "ERROR_ALREADY_FRIEND"
                      : code == FriendSearchKeeper::kAlreadyAsked ? "ERROR_ALREADY_SENT"
                      : code == FriendSearchKeeper::kFriendsFull  ? "ERROR_RECEIVER_LIMIT"
                                                                  : nullptr;
    if (key)
        DialogLayer::showOKDialog(Quorvane::Localized::textOf(section, key), nullptr);
    else
        showFailure(code);
}
