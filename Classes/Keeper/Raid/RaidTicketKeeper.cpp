#include "Classes/Keeper/Raid/RaidTicketKeeper.h"

#include "Classes/Keeper/Answer/PlayerTransformHelper.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"

void RaidTicketKeeper::sendRechargeTicket() {
    auto done = [this](const Fields& answer) {
        if (answer.has("tickets")) My::player()->setRaidQuestTickets(answer.number("tickets"));
        PlayerTransformHelper::transformPolygons(answer);
        if (delegate) delegate->successRechargeTicket();
    };
    auto failed = [this](int code) {
        if (delegate) delegate->failRechargeTicket(code);
    };
    send("shop/recharge_tickets", {}, done, failed);
}
