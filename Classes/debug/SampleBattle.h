/*
 * Builds a small tree of battle models by hand, without a battle file. The constructor sets up the
 * node factories, then hangs statistics, puzzle, field, party and area under one root through
 * add(), and puts the floors with their enemies under the area. The root, the unit and the area
 * stay reachable as plain pointers, so a scene can adjust them before it hands the root on.
 */
#pragma once

#include "Classes/Battle/Common/Factory/BattleFactory.h"
#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Director.h"
#include "libs/framework/Battle/Model/Model.h"

// The models of a battle: one red unit with 100 hit points and a tap, and floors with one enemy each. The
// last floor is the boss's.
struct SampleBattle {
    explicit SampleBattle(int floors = 2) {
        // This has to come before the first add(), which asks the factory library for models by
        // type name.
        Battle::BattleFactory::getInstance()->initNodeFactories();
        root = add("BattleModel", nullptr);
        add("StatisticModel", root);
        add("PuzzleModel", root);
        add("FieldModel", root);
        Battle::Model* party = add("PartyModel", root);
        party->SetValue("hp", 100LL);
        unit = add("UnitModel", party);
        unit->SetValue("index", 1);
        unit->SetValue("attribute", 1);
        unit->SetValue("max_hp", 100LL);
        unit->SetValue("max_tap_count", 1);
        unit->SetValue("current_tap_count", 1);
        area = add("AreaModel", root);
        // Floors count from 1. With floors = 2, floor 1 gets is_boss_floor 0 and floor 2 gets 1;
        // with 0 the area stays empty.
        for (int i = 1; i <= floors; ++i) {
            Battle::Model* floor = add("FloorModel", area);
            floor->SetValue("floor_index", i);
            floor->SetValue("is_boss_floor", i == floors ? 1 : 0);
            Battle::Model* enemy = add("EnemyModel", floor);
            enemy->SetValue("index", 1);
            Battle::Model* form = add("EnemyStateDataModel", enemy);
            form->SetValue("hp", 100LL);
            form->SetValue("max_hp", 100LL);
            form->SetValue("turn", 3);
            form->SetValue("speed", 3);
        }
    }

    // A null parent leaves the new model without one, as for the root.
    static Battle::Model* add(const char* type, Battle::Model* parent) {
        Battle::Model* model = Battle::Director::GetInstance()->GetModelFactoryLibrary().Create(type);
        if (parent) parent->AddChild(model);
        return model;
    }

    Battle::Model* root;  // the battle's manager takes it
    Battle::Model* unit;
    Battle::Model* area;
};
