#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/base/Make.h"

class AreaModel;
class ItemModel;

// A stage of a quest.
class StageModel : public Quorvane::ModelBase {
public:
    static StageModel* create(int areaId, int stageId, AreaModel* area) { return engine::make<StageModel>(); }
    bool init() { return true; }

    virtual int getLimitCount() const { return 0; }  // how often it may be played; 0 or less: always
    virtual bool isFreeUnlockable() const { return false; }
    virtual bool isAvailable() const { return true; }
    virtual int getAutoplayStatus() const { return 1; }  // 0: it can't play itself
    virtual ItemModel* getPriorUnlockCost() const { return nullptr; }  // the key that opens it
};
