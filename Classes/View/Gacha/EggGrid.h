#pragma once

#include "Classes/Keeper/Gacha/GachaKeeper.h"
#include "platform/engine/Names.h"
#include "platform/engine/base/WeakPtr.h"
#include "platform/engine/node/Node.h"

#include <functional>
#include <utility>
#include <vector>

namespace Drelm::Framework::UI {
class UILayer;
}
class Thumbnail;
class UnitModel;

// The eggs of a draw in rows of five, and below them the boxes that came along with several. They open one at
// a time and become what was in them. It knows nothing of their order: the show asks for each.
class EggGrid : public engine::Node {
public:
    using Callback = std::function<void()>;

    static EggGrid* create(GachaKeeper* keeper);
    EggGrid();
    ~EggGrid() override;
    bool init(GachaKeeper* keeper);
    void onEnter() override;

    int getEggCount() const { return static_cast<int>(results.size()); }
    int getBonusCount() const { return static_cast<int>(bonuses.size()); }
    Vec2 getEggPosition(int index) const;  // in the window
    void dropIn(float seconds);

    // Calls as soon as the thumbnail is there. If the unit deserves more than that, calls `onPresent`
    // instead.
    void breakEgg(int index, const Callback& whenShown);
    bool isPresented(int egg) const;
    std::function<void(int egg)> onPresent;
    void showPresented(int egg);  // its thumbnail, while something else covers the eggs

    void breakBox(int index, const Callback& whenShown);

    // The one that is opening is open, and the others will be at once.
    void hurryEgg();
    void hurryBox();
    bool isHurried() const { return fastMode; }
    // From now on thumbnails can be held: they lead to their units.
    void finish() { isOver = true; }

private:
    using UILayer = Drelm::Framework::UI::UILayer;
    static constexpr int kNothing = -1;

    void addEgg(int index);
    void addBoxes();
    void scrollTo(const Node* cell);
    void play(UILayer* layer, const char* timeline);  // anew after each absence
    void revealEgg(int index);
    Node* showThumbnail(int index);
    Thumbnail* makeThumbnail(UnitModel* unit);
    UILayer* boxOf(int index) const;
    void breakBonusEgg(int index);
    void revealBox(int index);
    void popIn(Node* node);  // then tells that it is shown
    void tellShown();

    Vector<GachaKeeper::DrawResult*> results;
    Vector<GiftModel*> bonuses;
    Node* grid = nullptr;
    std::vector<Node*> eggCells, bonusCells;
    std::vector<std::pair<engine::WeakPtr<UILayer>, const char*>> played;  // the last timeline of each
    int opening = kNothing;                                                // an egg, later a box
    Callback shown;
    bool fastMode = false, isOver = false;
};
