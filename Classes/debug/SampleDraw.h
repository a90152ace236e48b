/*
 * Stands in for a real draw: the results are fixed when the object is created, from a list of unit
 * ids. init() fills the draw results and then settles the promotion effect, while addBonus() can
 * append gifts afterwards. Drawing itself does nothing.
 */
#pragma once

#include "Classes/Keeper/Gacha/DrawResult.h"
#include "Classes/models/Gift/GiftModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "platform/engine/base/Make.h"

#include <string>
#include <vector>

// A draw that has brought these units, without a server.
class SampleDraw : public GachaKeeper {
public:
    static SampleDraw* create(GachaModel* gacha, const std::vector<int>& units) {
        return engine::make<SampleDraw>(gacha, units);
    }
    bool init(GachaModel* gacha, const std::vector<int>& units) {
        if (!GachaKeeper::init(gacha)) return false;
        for (int id : units) {
            // An id that yields no unit is skipped, so there can be fewer results than ids.
            if (UnitModel* unit = UnitModel::createFromId(id)) {
                unit->setCaptured(false);
                drawResults.pushBack(DrawResult::create(unit));
            }
        }
        // Called once the results are complete, so that the decision can take all of them into
        // account.
        decidePromotionEffect();
        return true;
    }
    void addBonus(const std::string& type, int value, int count = 1) {
        GiftModel* gift = GiftModel::create();
        gift->setItem(type, value, count);
        bonuses.pushBack(gift);
    }

    int canDraw(Element*) const override { return 0; }
    void draw(Element*) override {}
};
