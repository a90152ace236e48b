/*
 * Checks a text against the server's word list and changes the player's name, which is stored
 * locally only after the server has accepted it.
 */
#include "Classes/Keeper/Profile/RenameKeeper.h"

#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Text/StringUtil.h"

bool RenameKeeper::isNameValid(const std::string& name) const {
    return !name.empty() && !Quorvane::StringUtil::hasEmoji(name.c_str());
}

void RenameKeeper::apiNameCheck(const std::string& text) {
    auto done = [this](const Fields& answer) {
        // Decides which key is read: "text" when allowed, else "hit".
        const bool isAllowed = answer.flag("result");
        if (delegate) delegate->successApiNameCheck(isAllowed, answer.text(isAllowed ? "text" : "hit"));
    };
    ask("bantoken/check", {{"text", text}}, done, [this](int code) {
        if (delegate) delegate->failApiNameCheck(code);
    });
}

void RenameKeeper::rename(const std::string& name) {
    constexpr int kInvalid = -9999;
    auto failed = [this](int code) {
        if (delegate) delegate->failRename(code);
    };
    // Fails through the same path as a refused request, but before `rename` returns.
    if (!isNameValid(name)) return failed(kInvalid);
    // The name is copied, as the caller's string may be gone when the answer comes.
    auto done = [this, name](const Fields&) {
        My::player()->setName(name);
        My::player()->save();
        if (delegate) delegate->successRename();
    };
    ask("player/update_player_name", {{"player_name", name}}, done, failed);
}
