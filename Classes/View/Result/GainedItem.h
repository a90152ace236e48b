#pragma once

#include "Classes/View/Result/BattleResultSummaryView.h"
#include "Classes/models/Gift/GiftItemModel.h"

// A reward that comes as an egg and then opens. Currencies and the like need no egg: they are just there.
class BattleResultSummaryView::GainedItem : public engine::Ref {
public:
    // What it was given for.
    enum Source {
        Drop,
        Clear,
        NoContinue,
        PotentialBug,
        Formation,
        Limited,
        Duo,
        Trio,
        Quartette,
        Bug,
    };

    // `playerIndex`: whose unit has earned it, for the sources that tell.
    static GainedItem* create(GiftItemModel* reward, Source source, int playerIndex);
    bool init(GiftItemModel* reward, Source source, int playerIndex);

    UILayer* getNode() const { return node; }
    GiftItemModel* getReward() const { return reward; }
    bool hasEgg() const;
    // Whether the player has never had one of these. `setCaptured`: the player has been told.
    bool isFirstOne() const;
    void setCaptured();

    void show(std::function<void()> done);
    void open(std::function<void()> done);
    // At once.
    void finishShow();
    void finishOpen();

private:
    void showContent();
    void showUnit(UnitModel* unit);
    void showWeapon(WeaponModel* weapon);
    void showItem(ItemModel* item);
    bool isItem() const { return reward->getType() == GiftType::Item; }

    RefPtr<UILayer> node;
    RefPtr<GiftItemModel> reward;
};
