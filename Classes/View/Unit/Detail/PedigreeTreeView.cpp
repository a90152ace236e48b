/*
 * Draws the line of forms a unit belongs to as rows of small pictures on a map, in a dialog over
 * the unit's screen. init walks back to the first form and hands it to addTree, which goes forward
 * from there row by row. addRow sets each row below the last, and addMap lays the ground behind
 * them at the end, since it needs the number of rows and the widest one. All of it hangs under the
 * node `tree`, whose origin is the middle of the first row.
 */
#include "Classes/View/Unit/Detail/PedigreeTreeView.h"

#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Unit/UnitAwakeness.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/event/Touch.h"

#include <set>

using View = UnitDetailView::PedigreeTreeView;

namespace {

constexpr std::size_t kMostBeside = 3;
constexpr float kRowHeight = 78;

// The first of its line. One that leads in a circle begins with its lowest number.
UnitModel* firstForm(UnitModel* unit) {
    // Numbers already passed, kept in ascending order, so begin() is the lowest. If 5 leads back
    // to 3, 3 to 8 and 8 to 5 again, the second 5 is refused and form 3 is returned, whichever of
    // them was shown. Without this check the walk would not end.
    std::set<int> seen{unit->getId()};
    while (UnitModel* before = unit->getAncestor()) {
        if (!seen.insert(before->getId()).second) return UnitModel::createFromId(*seen.begin());
        unit = before;
    }
    return unit;
}

// Needs at least one unit, as it looks at the first; addTree passes on no empty row. Two ordinary
// forms give "ico_S-EvoArrow_02.png", a single EX form "ico_ExArrow.png".
std::string arrowTo(const Vector<UnitModel*>& units) {
    const std::size_t count = units.size();
    if (count > kMostBeside) return "06_Unit/ico_S-EvoArrow.png";
    const bool isEx = units.front()->isEXAwake();
    if (count == 1) return isEx ? "06_Unit/ico_ExArrow.png" : "06_Unit/ico_EvoArrow.png";
    return std::string(isEx ? "06_Unit/ico_ExArrow_0" : "06_Unit/ico_S-EvoArrow_0") + std::to_string(count) +
           ".png";
}

}  // namespace

View* View::show(UnitDetailView* screen, UnitModel* unit, Tapped tapped) {
    auto* tree = engine::make<PedigreeTreeView>(unit, std::move(tapped));
    // The base is named because the static show of this class hides the inherited one.
    if (tree) tree->DialogLayerBase::show(nullptr, screen);
    return tree;
}

bool View::init(UnitModel* unit, Tapped onTap) {
    if (!unit || !open("View/Unit_Detail_pedigreeTree.ccbi")) return false;
    shownColor.a = 0;  // the unit stays in sight
    tapped = std::move(onTap);
    layout->whenTapped("Unit_Awake_Tree_Button", [this] { leave(); });
    auto* shown = ThumbnailViewModel::create(unit);
    shown->setEnabled(false);
    shown->setStatus(ThumbnailViewModel::IndicateStatuses::Level);
    layout->GetUIComponentAtAll<Thumbnail>("Unit_Thumb_With_Awake")->set(shown);
    constexpr float kScale = 1.2f;
    tree = Node::create();
    tree->setScale(kScale);
    layout->GetUIComponent("Evolution_Tree")->addChild(tree);
    UnitModel* root = firstForm(unit);
    // A unit without further forms gets no tree and no map; `map` then stays null, and
    // onTouchEnded takes any tap as one beside it.
    if (root && !root->getAwakes().empty()) addTree(root);
    getEventDispatcher()->addListener(
        engine::CustomEventListener::create("pedigreeTreeView_close_event",
                                            [this](engine::CustomEvent*) { leave(); }),
        this);
    return true;
}

// ---- The family ----

void View::addTree(UnitModel* root) {
    // Each form enters a later row once, at its first appearance, so forms that lead back to
    // earlier ones cannot keep the loop below running.
    std::set<int> seen{root->getId()};
    Units row;
    row.pushBack(root);
    // Beside it the forms that it takes and leaves again.
    for (UnitModel::Awakeness* way : root->getAwakesWithoutExceed()) {
        UnitModel* form = way->getAwaked();
        if (!form) continue;
        seen.insert(form->getId());
        row.pushBack(form);
    }
    std::size_t widest = 1;
    int rows = 0;
    while (!row.empty()) {
        // Rows of more than three are drawn in the place of one picture and do not widen the map.
        if (row.size() <= kMostBeside) widest = std::max(widest, row.size());
        addRow(row, rows++);
        Units next;
        for (UnitModel* unit : row) {
            for (UnitModel::Awakeness* way : unit->getAwakesWithExceed()) {
                UnitModel* form = way->getAwaked();
                if (form && seen.insert(form->getId()).second) next.pushBack(form);
            }
        }
        row = next;
    }
    addMap(rows, widest);
}

void View::addRow(const Units& units, int row) {
    constexpr float kOfTwo = 70, kOfThree = 66, kArrow = -23;
    // Row 0 lies at 0, row 1 at -78, row 2 at -156. The arrow hangs by its upper edge 23 below the
    // middle of the row before.
    const float y = -kRowHeight * static_cast<float>(row);
    if (row > 0) {
        auto* arrow = engine::Sprite::create(arrowTo(units));
        arrow->setAnchorPoint(Vec2(0.5f, 1));
        arrow->setPosition(0, y + kRowHeight + kArrow);
        tree->addChild(arrow, 10);
    }
    // Those of the first row lie on one another, of others the first stands for all.
    const bool isMany = units.size() > kMostBeside;
    const std::size_t count = isMany && row > 0 ? 1 : units.size();
    const float step = isMany ? 0 : count == 2 ? kOfTwo : kOfThree;
    for (std::size_t i = 0; i < count; ++i) {
        Node* form = createForm(units[i], isMany);
        // Centres the row on 0: two forms lie at -35 and 35, three at -66, 0 and 66. With more
        // than three the step is 0, so they share one place.
        form->setPosition((static_cast<float>(i) - static_cast<float>(count - 1) / 2) * step, y);
        tree->addChild(form);
    }
}

Node* View::createForm(UnitModel* unit, bool standsForMore) {
    constexpr float kSize = 60, kScale = 0.6f, kScaleOfMany = 0.56f;
    auto* shown = ThumbnailViewModel::create(unit);
    shown->setGrayout(!unit->isCaptured());
    shown->setStatus(ThumbnailViewModel::IndicateStatuses::None);
    auto* picture = Thumbnail::create();
    picture->set(shown);
    picture->setSwallowsTouches(true);
    // A single picture sits at (30, 30), the middle of its 60 by 60 field. One that stands for
    // more is smaller and sits at (28, 32), which leaves room for the mark in the lower right
    // corner.
    const float scale = standsForMore ? kScaleOfMany : kScale, half = scale * 50;
    picture->setScale(scale);
    picture->setTarget(tapped, nullptr);
    Node* form = Node::create();
    form->setContentSize(Size(kSize, kSize));
    form->setAnchorPoint(Vec2(0.5f, 0.5f));
    picture->setPosition(half, kSize - half);
    form->addChild(picture);
    if (!standsForMore) return form;
    auto* mark = engine::Sprite::create("06_Unit/bgi_S-EvoIcon.png");
    mark->setAnchorPoint(Vec2(1, 0));
    mark->setPosition(kSize, 0);
    form->addChild(mark);
    return form;
}

void View::addMap(int rows, std::size_t widest) {
    constexpr float kWidth = 155, kWidthOfThree = 224, kTop = 71, kRow = 81, kRim = 40;
    const Size size(widest == kMostBeside ? kWidthOfThree : kWidth, kRow * static_cast<float>(rows) + kRim);
    auto* ground = engine::NineSlice::create("06_Unit/bgi_Unit_evo_map.png");
    ground->setInsetLeft(51);
    ground->setInsetTop(29);
    ground->setInsetRight(10);
    ground->setInsetBottom(10);
    ground->setContentSize(size);
    // Taking off half the height keeps the upper edge at 71 for any number of rows: two rows make
    // it 202 high, with its middle at -30.
    ground->setPosition(0, kTop - size.height / 2);
    tree->setPositionX(size.width / 2);
    tree->addChild(ground, -1);
    map = ground;
}

// Its pictures and the button hear first. What counts is where the finger came down.
void View::onTouchEnded(Touch* touch, Event*) {
    // The bounding box is in the coordinates of the map's parent, so the touch is converted to
    // those and not to the map's own.
    const bool isOnMap = map && map->getBoundingBox().containsPoint(
                                    map->getParent()->convertToNodeSpace(touch->getStartLocation()));
    if (!isOnMap) leave();
}
