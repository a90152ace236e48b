#pragma once

#include "Classes/Keeper/Unit/WeaponEditKeeper.h"

// For the lesson on putting on weapons: a unit and an item that grants a weapon are lent, and lie among the
// player's own until `cleanup`. Who ends the lesson gets what it brings, whether he has followed it or not.
class TutorialWeaponEditKeeper : public WeaponEditKeeper {
public:
    static TutorialWeaponEditKeeper* create() { return engine::make<TutorialWeaponEditKeeper>(); }

    void prepare1st();  // lends the item
    void load() override;
    void editByItem() override;
    void skipTutorial();
    static void cleanup();

    // Null when the master data lack them.
    static ItemModel* getWeaponForTutorial();
    static UnitModel* getBaseUnitForTutorial();

private:
    void successEdit(const Fields& answer) override;
    void successSkipTutorial(const Fields& answer);
    void fakeEditByItem();
};
