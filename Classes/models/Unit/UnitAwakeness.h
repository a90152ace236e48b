#pragma once

#include "Classes/models/Unit/UnitModel.h"

// What an awakening consumes: so many units of a character, with at least so many bugs.
class UnitModel::Material : public Quorvane::ModelBase {
public:
    static Material* create();

    int characterId = 0, bug = 0, count = 0;
};

// A way from one form of a unit to another.
class UnitModel::Awakeness : public Quorvane::ModelBase {
public:
    static Awakeness* create();

    // Made at the first question. Null when the master data lack the form.
    UnitModel* getAwaked();
    UnitModel* getBase();  // where it starts

    // It leads on, not just to and fro between two forms.
    bool isExceed() const { return type == AwakeType::ExAwake || rarityUp || !reversible; }

    engine::RefPtr<UnitModel> awaked, base;
    int awakeId = 0, baseId = 0;
    bool rarityUp = false, reversible = false;
    int cost = 0;  // bits
    AwakeType type = AwakeType::Normal;
    engine::Vector<Material*> materials;
};
