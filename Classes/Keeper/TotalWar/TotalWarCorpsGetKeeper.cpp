/*
 * Replaces the player's corps with the server's list and marks them as received, which is what
 * later lets requestMissingCorps answer without a request.
 */
#include "Classes/Keeper/TotalWar/TotalWarCorpsGetKeeper.h"

#include "Classes/models/Player/My.h"
#include "Classes/models/TotalWar/TotalWarCorpsListModel.h"

void TotalWarCorpsGetKeeper::requestGetCorps() {
    constexpr int kNeverArrived = -1;
    auto failed = [this](int code) {
        if (delegate) delegate->failGetCorps(code);
    };
    auto done = [this, failed](const Fields& answer) {
        // Without a list nobody knows what the player has; an empty one would empty every corps.
        if (!answer.isList()) return failed(kNeverArrived);
        TotalWarCorpsListModel* corps = My::TotalWarCorpsList();
        corps->setCorpsFromResponse(answer.values());
        corps->isCorpsReceived = true;
        if (delegate) delegate->successGetCorps();
    };
    ask("totalwar/get_corps", {}, done, failed);
}

void TotalWarCorpsGetKeeper::requestMissingCorps() {
    // Only a usable list sets this flag, so after a failure the next call asks again. Otherwise
    // the listener is told before this call returns.
    if (!My::TotalWarCorpsList()->isCorpsReceived) return requestGetCorps();
    if (delegate) delegate->successGetCorps();
}
