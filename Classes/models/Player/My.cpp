#include "Classes/models/Player/My.h"

#include "Classes/models/ItemStore/ItemStoreModel.h"
#include "Classes/models/Mission/Missions.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/TotalWar/TotalWarCorpsListModel.h"

PlayerModel* My::player() {
    static auto* player = new PlayerModel;
    return player;
}

Missions& My::missions() {
    static auto* missions = new Missions;
    return *missions;
}

engine::Vector<ItemStoreModel*>& My::stores() {
    static auto* stores = new engine::Vector<ItemStoreModel*>;
    return *stores;
}

TotalWarCorpsListModel* My::TotalWarCorpsList() {
    static const engine::RefPtr<TotalWarCorpsListModel> list = TotalWarCorpsListModel::create();
    return list;
}
