/*
 * Fetches the player's titles into the database, and sets the two shown with the name from what
 * the server answers.
 */
#include "Classes/Keeper/Profile/SelectCustomTitleKeeper.h"

#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Profile/CustomTitleModel.h"
#include "libs/Quorvane/Storage/Transaction.h"

void SelectCustomTitleKeeper::inquireTitles() {
    auto done = [this](const Fields& answer) {
        // An answer without a list leaves the stored titles untouched.
        if (answer.isList("titles")) {
            // The delete and the insert share one transaction, committed only when both report
            // success.
            Quorvane::Transaction writes;
            if (CustomTitleModel::deleteFromDB() &&
                CustomTitleModel::insertPlayerTitles(answer.values("titles")))
                writes.commit();
        }
        if (delegate) delegate->successInquireTitles();
    };
    ask("titles/list", {}, done, [this](int code) {
        if (delegate) delegate->failInquireTitles(code);
    });
}

void SelectCustomTitleKeeper::updateTitle(CustomTitleModel* first, CustomTitleModel* second) {
    auto done = [this](const Fields& answer) {
        const std::vector<Fields> shown = answer.list("titles");
        // The answer counts here, not what was asked for. With one title in it, only the first is
        // set and the second stays.
        if (!shown.empty()) My::player()->setCustomTitle1(CustomTitleModel::create(shown[0].number()));
        if (shown.size() > 1) My::player()->setCustomTitle2(CustomTitleModel::create(shown[1].number()));
        if (delegate) delegate->successUpdateTitle();
    };
    // 0 holds the place of no title, so null and title 7 are sent as 0, 7.
    auto idOf = [](CustomTitleModel* title) { return title ? title->getId() : 0; };
    ask("titles/set", {{"titles", ValueVector{idOf(first), idOf(second)}}}, done, [this](int code) {
        if (delegate) delegate->failUpdateTitle(code);
    });
}
