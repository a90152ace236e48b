#pragma once

#include "Classes/View/Unit/Awakening/UnitExAwakeningView.h"
#include "Classes/models/Unit/UnitModel.h"

// A unit of the folder that knows only some of its ways to other forms, so that whoever asks it later sees no
// others: those that are no EX awakenings.
class UnitAwakeningView::AwakeUnitModel : public UnitModel {
public:
    static AwakeUnitModel* createFrom(UnitModel* unit);  // null when it has left the folder
    static Vector<UnitModel*> createAll();               // the whole folder
    Vector<Awakeness*>& getAwakes() override;

private:
    Vector<Awakeness*> own;
    bool hasOwn = false;
};

// EX awakenings alone.
class UnitExAwakeningView::ExUnitModel : public UnitModel {
public:
    static ExUnitModel* createFrom(UnitModel* unit);
    static Vector<UnitModel*> createAll();
    Vector<Awakeness*>& getAwakes() override;

private:
    Vector<Awakeness*> own;
    bool hasOwn = false;
};
