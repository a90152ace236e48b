#pragma once

#include "Classes/Keeper/Gacha/GachaKeeper.h"

// Draws for polygons of any kind or for tickets, also from gachas whose units the player chooses.
class RareGachaKeeper : public GachaKeeper {
public:
    // While the lessons run, a `TutorialRareGachaKeeper`.
    static RareGachaKeeper* create(GachaModel* gacha);

    using GachaKeeper::init;
    int canDraw(Element* element) const override;
    void draw(Element* element) override;

protected:
    virtual std::string pathFor(const Element& element) const;
    void drawn(const Fields& answer) override;
    void track(int cost) override;
};

// A newcomer's first draw: with its answer the lesson on teams comes next.
class TutorialRareGachaKeeper : public RareGachaKeeper {
public:
    static TutorialRareGachaKeeper* create(GachaModel* gacha);
    // The lessons have a draw, and aren't over.
    static bool isDue();

protected:
    std::string pathFor(const Element& element) const override;
    void drawn(const Fields& answer) override;
};
