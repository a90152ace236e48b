#pragma once

#include "Classes/models/Coop/CoopPlayerModel.h"
#include "platform/engine/base/RefPtr.h"

// What belongs to a battle beside its own models: who plays it.
class BattleInformationModel : public Quorvane::ModelBase {
public:
    CoopPlayerModel* getMyOwnModel() const { return own; }  // null outside a room
    void setMyOwnModel(CoopPlayerModel* player) { own = player; }
    CoopPlayerModel* getHostModel() const { return host; }
    void setHostModel(CoopPlayerModel* player) { host = player; }

private:
    engine::RefPtr<CoopPlayerModel> own, host;
};
