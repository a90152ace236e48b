#pragma once

#include "Classes/View/Gacha/GachaShow.h"

namespace Drelm::Framework::UI {
class UILayer;
}

// Brings what links have drawn. An egg comes down whose colour tells how good it is; a tap breaks it, and the
// layout shows who was inside. At first it may have the colour below: then the first taps change it. SKIP
// leads straight to the layout.
class LinkGachaShow : public GachaShow {
public:
    // The movies of an egg that shows this rarity; the change that leads to it, "" when there is none.
    static std::string getGachaStartFilename(int rarity);
    static std::string getGachaChangeFilename(int rarity);
    static std::string getGachaBreakFilename(int rarity);

    void onTouchEnded(Touch* touch, Event* event) override;

protected:
    using UILayer = Drelm::Framework::UI::UILayer;

    // Adds the layout, still hidden, and begins.
    void start(UILayer* result, int shownRarity, int targetRarity, std::vector<std::string> pictures = {});
    // The layout plays this timeline; then come taps on what it shows.
    virtual const char* getResultTimeline(bool isSkipped) const = 0;
    virtual void resultShown() {}
    virtual void leave() = 0;
    bool isResultShown() const { return state == State::Shown; }
    bool isSkipped() const { return skipped; }

    UILayer* layout = nullptr;

private:
    enum class State { Loading, Ready, Changing, Breaking, Result, Shown };

    void ready();
    void skip(bool byPlayer);

    State state = State::Loading;
    int shownRarity = 1, targetRarity = 1;
    ResponsiveUISpriteButton* skipButton = nullptr;
    bool skipped = false;
};
