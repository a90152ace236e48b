#pragma once

#include "Classes/Keeper/Unit/OwnUnits.h"
#include "Classes/Keeper/Unit/UnitAwakeningKeeper.h"

// For the lesson on awakening: a unit and a stack are lent, and lie among the player's own until `cleanup`.
// Who ends the lesson gets what it brings, whether he has followed it or not.
class TutorialUnitAwakeningKeeper : public UnitAwakeningKeeper {
public:
    static TutorialUnitAwakeningKeeper* create() { return engine::make<TutorialUnitAwakeningKeeper>(); }

    // Null when the master data lack them. The screen puts the unit into the folder.
    static UnitModel* getBaseUnitForTutorial();
    static UnitModel* getMaterialForTutorial();
    static void prepare1st();  // lends the stack
    static void cleanup() { removeLentUnits(); }

    void awake() override;
    void fakeAwake();  // what was lent for it goes, as far as one can see
    void skipTutorial();
    // What the lesson has brought.
    UnitModel* getTutorialAwaked() const { return tutorialAwaked; }
    void setTutorialAwaked(UnitModel* unit) { tutorialAwaked = unit; }

private:
    int getSpareBits() const override;  // it is free
    void request(const std::function<void()>& done, const std::function<void(int)>& failed);

    engine::RefPtr<UnitModel> tutorialAwaked;
};
