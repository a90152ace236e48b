#pragma once

#include "Classes/View/Gacha/GachaShow.h"
#include "Classes/View/Gacha/GachaView.h"
#include "platform/engine/base/Make.h"

class EggGrid;

// Brings what polygons or tickets have drawn: a hen wakes up, shakes and lets the eggs fly, one for each
// unit. Then they open, one after the other, and who is rare has the window for himself (`UnitView`). The
// gacha may bring a hen of its own. SKIP leads to the eggs, and then through them.
class GachaView::HumptyGachaAnimationView : public GachaShow {
public:
    class UnitView;

    // Null when nothing has been drawn.
    static HumptyGachaAnimationView* create(GachaKeeper* keeper);
    virtual bool init(GachaKeeper* keeper);

    std::string getViewId() const override { return "HumptyGachaAnimationView"; }
    void nodeActivated(bool returned) override;
    void onTouchEnded(Touch* touch, Event* event) override;

private:
    enum class State {
        Loading,
        Arrival,
        Waiting,  // for a tap
        Announcement,
        Waking,
        Shuffle,
        Roulette,
        Swelling,
        Shooting,
        Landing,
        BreakingEggs,
        BreakingBoxes,
        Over
    };

    // For whatever ends a step: moves on, but once, and not when the step is over already.
    Callback next();
    void updateState();
    void enter(State next);
    void stateUpdated();
    void skip();

    void playLwf(const std::string& file);
    std::string replaceTexture(const std::string& path, const std::string& folder,
                               const std::string& file) const;
    std::string soundOf(const std::string& event) const override;
    void showTouch();
    void removeTouch();
    void showZozorodoz();
    void showShuffleEffect();
    void shuffle(const std::string& first, const std::string& second);
    void removeShuffle();
    void shootReload();
    void showExcretion(int index);
    void showAfterExcretion();
    void openEgg();
    void openBox();
    void showUnit(int index);
    void present(UnitView* screen);

    int countResults() const { return static_cast<int>(keeper->getDrawResults().size()); }

    State state = State::Loading;
    int step = 0;  // counts them
    int eggIndex = 0, bonusIndex = 0;
    int promotionRarity = 1, rouletteRarity = 1;
    std::map<GachaModel::HumptyImageType, std::string> images;  // the gacha's own
    bool isPresenting = false;                                  // a unit's screen lies over this one
    EggGrid* eggs = nullptr;
    Node *touchNode = nullptr, *shuffleNode = nullptr;
    ResponsiveUISpriteButton* skipButton = nullptr;
};
