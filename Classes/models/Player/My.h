#pragma once

#include "platform/engine/base/Vector.h"

class ItemStoreModel;
class Missions;
class PlayerModel;
class TotalWarCorpsListModel;

// What the server last told about the signed-in player. Each answer is the one object itself, to be read and
// changed in place.
class My {
public:
    static PlayerModel* player();
    static Missions& missions();
    static engine::Vector<ItemStoreModel*>& stores();
    static TotalWarCorpsListModel* TotalWarCorpsList();
};
