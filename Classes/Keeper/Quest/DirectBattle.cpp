/*
 * Starts a solo battle with one request and fills the battle information with the scan, the party
 * and the helper from its answer. Before sending, it saves a note with the quest, the stage, the
 * token and the login date, so that a start whose answer got lost can be repeated with the same
 * token. The note goes once the battle itself has been stashed, or when the start is refused for
 * good. `requestOpen` repeats the start that the note describes.
 */
#include "Classes/Keeper/Quest/DirectBattle.h"

#include "Classes/Keeper/Answer/PartyRecord.h"
#include "Classes/Keeper/Answer/ScanRecord.h"
#include "Classes/Keeper/Battle/StashedBattle.h"
#include "Classes/Keeper/Team/LastSelectedMembers.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "libs/Quorvane/Network/NetworkManager.h"
#include "libs/Quorvane/Network/TransferDataModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/base/Make.h"

#include <sqlcipher/sqlite3.h>

#include <algorithm>

using Quorvane::Fields;

namespace {

constexpr const char* kOpen = "DIRECT_BATTLE";

// The player's energy on the display is the server's of that moment.
std::string lastLogin() {
    // Compared later to find out whether the energy has been fetched anew since the first sending.
    return My::player()->getLastLoginDate().toString();
}

// With the token of the request, by which the server knows it. False when the device is full.
bool remember(const DirectBattle::Way& way, const std::string& token, const std::string& login) {
    const RefPtr<TemporaryStoreModel> note = TemporaryStoreModel::create();
    note->setKey(kOpen);
    note->setValueFromMap({{"player_id", My::player()->getId()},
                           {"quest_id", way.questId},
                           {"stage_id", way.stageId},
                           {"prev_quest_id", way.previousQuestId},
                           {"prev_stage_id", way.previousStageId},
                           {"token", token},
                           {"login", login}});
    // Only a full device counts as failure. After any other error in saving the start goes on.
    return note->save() || Quorvane::SQLiteManager::getInstance()->getLastErrorCode() != SQLITE_FULL;
}

Fields openOne() {
    const RefPtr<TemporaryStoreModel> note = TemporaryStoreModel::create(kOpen);
    const Fields open(note ? note->getValueAsMap() : ValueMap());
    // A note of another player counts as none, and then `isOpen` finds no token.
    return open.number("player_id") == My::player()->getId() ? open : Fields(ValueMap());
}

}  // namespace

bool DirectBattle::isOpen() {
    return openOne().has("token");
}

void DirectBattle::forgetOpen() {
    TemporaryStoreModel::deleteFromDB(kOpen);
}

void DirectBattle::requestOpen(BattleInformationModel* information, std::function<void()> done,
                               std::function<void(int code)> failed) {
    // The ids come from the note, so `request` recognises the start as the same and uses its token
    // again.
    const Fields open = openOne();
    request(information,
            {open.number("quest_id"), open.number("stage_id"), open.number("prev_quest_id"),
             open.number("prev_stage_id")},
            std::move(done), std::move(failed));
}

void DirectBattle::request(BattleInformationModel* information, const Way& way, std::function<void()> done,
                           std::function<void(int code)> failed) {
    // Held by reference and captured below, so the battle lives until the answer has come.
    RefPtr<BattleInformationModel> battle = information;
    // The former choice is kept, to be put back if the start is refused.
    RefPtr<AreaModel> formerArea = battle->getArea();
    RefPtr<StageModel> formerStage = battle->getStage();
    if (!formerArea || formerArea->getAreaId() != way.questId)
        battle->setArea(AreaModel::create(way.questId));
    battle->setStage(StageModel::create(way.questId, way.stageId, nullptr));
    auto refused = [battle, formerArea, formerStage, failed = std::move(failed)](int code) {
        battle->setArea(formerArea);
        battle->setStage(formerStage);
        // With the answer lost, the server may have started the battle all the same. The note has
        // to stay then, as only its token can show that the next try is the same start.
        if (!Quorvane::isAnswerLost(code)) forgetOpen();
        failed(code);
    };
    constexpr int kNotOpen = 2903;
    // Checked after both were set, and `refused` puts the former ones back.
    if (!battle->getArea() || !battle->getStage()) return refused(kNotOpen);

    const Fields open = openOne();
    const bool isSame = open.number("quest_id") == way.questId && open.number("stage_id") == way.stageId;
    // A repeat keeps the login date of the first sending, against which the answer is judged
    // below.
    const std::string login = isSame ? open.text("login") : lastLogin();
    auto succeeded = [battle, login, done = std::move(done)](const Fields& answer, bool isOfEarlierRequest) {
        PlayerModel* player = My::player();
        // With energy 30 and a cost of 10, the server has 20 after the first sending. If the
        // player has logged in again since, the display already says 20, and taking the cost off
        // again would make it 10. Within the same login it still says 30, so the cost comes off
        // here.
        const bool isPriceKnown = isOfEarlierRequest && login != lastLogin();
        if (!isPriceKnown)
            player->setEnergy(std::max(0, player->getEnergy() - battle->getStage()->getCost()));
        readScan(answer, battle);
        const Party party = readParty(answer.list("party"), player->getId());
        // The team from the answer takes the number of the player's current team.
        party.team->setSeq(player->getCurrentTeamSeq());
        battle->setTeam(party.team);
        battle->setHelper(party.helper);
        LastSelectedMembers::remember(battle);
        // On a device that had room for the note only, that leads back to the battle until it has been
        // reported.
        if (StashedBattle::write(battle)) forgetOpen();
        done();
    };
    ValueMap parameters{{"player_id", My::player()->getId()},
                        {"quest_id", way.questId},
                        {"stage_id", way.stageId},
                        {"current_stamina", My::player()->getEnergy()}};
    // 0 means that no quest came before, and both keys are left out.
    if (way.previousQuestId != 0) {
        parameters["prev_quest_id"] = way.previousQuestId;
        parameters["prev_stage_id"] = way.previousStageId;
    }
    Quorvane::INetworkManager* request = Quorvane::NetworkManager::create();
    // Has to come before `remember`, which notes the token that the request will really carry.
    if (isSame) request->setToken(open.text("token"));
    // The note comes first. On a full device only a start that may be paid already goes on.
    if (!remember(way, request->getToken(), login) && !isSame) return refused(StashedBattle::kDeviceFull);
    const RefPtr<DirectBattle> asking = engine::make<DirectBattle>();
    // Moved only now, as the early returns above still call `refused`.
    asking->done = std::move(succeeded);
    asking->failed = std::move(refused);
    // Both callbacks are set before the request is sent.
    request->setTarget(asking.get(), &DirectBattle::succeed, &DirectBattle::fail);
    request->asyncConnection("quest/solo/direct", parameters);
}

void DirectBattle::succeed(Quorvane::TransferDataModel* answer) {
    // An answer that arrived can still carry an error code, which takes the same way as a failed
    // connection.
    if (answer->getCode() != 0) return fail(answer->getCode());
    // Moves the value out of the answer, so it can't be read from there afterwards.
    done(Fields(std::move(answer->getValue())), answer->isOfEarlierRequest());
}
