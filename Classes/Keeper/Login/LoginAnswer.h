#pragma once

#include "Classes/Keeper/Login/LoginNews.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Network/Fields.h"

// What a login tells of the player: everything anew. Reading writes it into the local data, all of it or
// nothing, and may happen on a worker; `show` then brings it before the screens.
class LoginAnswer {
public:
    // `known` is the player's record as it was before the request.
    LoginAnswer(const Quorvane::Fields& answer, const PlayerModel& known);

    void show();

private:
    using Fields = Quorvane::Fields;

    void readPlayer(const Fields& answer);
    void readStatus(const Fields& status);
    void readUnits(const Fields& answer);
    void readTeams(const Fields& decks);
    void readMaterials(const Fields& answer);
    void readWeapons(const Fields& accessors);
    void readItems(const Fields& answer);
    void readFeatures(const Fields& answer);
    void readSettings(const Fields& answer);
    void readNotices(const Fields& answer);

    engine::RefPtr<PlayerModel> player;
    engine::Vector<UnitModel*> folder, materials;
    engine::Vector<TeamModel*> teams;
    engine::Vector<ItemModel*> items;
    LoginNews news;
    engine::Value nextUpdate;  // a text when the server tells of one; empty: none is planned
    bool isLowSpec = false;
};
