#include "Classes/Keeper/Quest/AreaListKeeper.h"

#include "platform/engine/base/Make.h"

AreaListKeeper* AreaListKeeper::create(BattleInformationModel* information) {
    return engine::make<AreaListKeeper>(information);
}

bool AreaListKeeper::init(BattleInformationModel* given) {
    information = given;
    return true;
}

void AreaListKeeper::init() {
    if (delegate) delegate->showOnInit();
}

BattleInformationModel::PlayMode AreaListKeeper::getSelectedPlayMode() const {
    return information->getPlayMode();
}

AreaModel* AreaListKeeper::getSelectedArea() const {
    return information ? information->getArea() : nullptr;
}

void AreaListKeeper::select(AreaModel* area) {
    information->setArea(area);
    const int code = canSelect(area);
    if (!delegate) return;
    if (code == 0)
        delegate->successSelect();
    else
        delegate->failSelect(code);
}
