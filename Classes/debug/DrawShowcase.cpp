// What draws have brought, without a server: the shows from their first movie on.
#include "Classes/View/Gacha/HumptyGachaAnimationView.h"
#include "Classes/View/Gacha/MultipleGachaAnimationView.h"
#include "Classes/View/Gacha/SingleGachaAnimationView.h"
#include "Classes/View/Gacha/UnitView.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/debug/BattleEntry.h"
#include "Classes/debug/SampleDraw.h"
#include "Classes/debug/ShowcaseScene.h"

namespace {

// Opens the store before it makes the draw, so callers needn't. The unit ids go on in the order
// given, and the draw can still take gifts before it is shown.
SampleDraw* drawn(const std::vector<int>& units) {
    openBattleStore();
    GachaModel* gacha = GachaModel::create();
    gacha->setId(2);
    return SampleDraw::create(gacha, units);
}

// Over a screen that the last tap leads back to.
template <class Show>
engine::Scene* show(GachaKeeper* draw) {
    MainScene* scene = MainScene::scene(engine::Layer::create());
    scene->pushLayer(Show::create(draw), false, nullptr);
    return scene;
}

engine::Scene* showEggs() {
    // Unit 11 is the fourth of these ten and also one of the gifts below, so the show has somebody
    // who comes twice.
    SampleDraw* draw = drawn({5, 13, 7, 11, 2, 35, 9, 3, 18, 1});
    draw->addBonus("item", 1, 3);
    draw->addBonus("unit", 11, 2);
    return show<GachaView::HumptyGachaAnimationView>(draw);
}

// The id is a template argument, so that each id makes a plain function without parameters, which
// can be handed to a ShowcaseScene by name, as is done below for 7 and 13.
template <int unit>
engine::Scene* showArrival() {
    using UnitView = GachaView::HumptyGachaAnimationView::UnitView;
    openBattleStore();
    UnitView* screen = UnitView::create(UnitModel::createFromId(unit), nullptr);
    // Nothing else here sets the view going, and it is started before the scene gets it.
    screen->startAnimation();
    return MainScene::scene(screen);
}

ShowcaseScene eggs("draw", "Ten eggs and two gifts, from the hen to the thumbnails", showEggs);
ShowcaseScene oneEgg("draw-one", "A newcomer's first egg",
                     [] { return show<GachaView::HumptyGachaAnimationView>(drawn({7})); });
// Several units have one view and a single unit has another, so both are shown, here and in the
// next scene.
ShowcaseScene links("draw-links", "Seven units that links have called", [] {
    return show<GachaView::MultipleGachaAnimationView>(drawn({1, 3, 5, 7, 9, 2, 11}));
});
ShowcaseScene oneLink("draw-link", "One unit that links have called",
                      [] { return show<GachaView::SingleGachaAnimationView>(drawn({13})); });
ShowcaseScene arrival("new-unit", "Somebody steps out of an egg", showArrival<7>);
ShowcaseScene rareArrival("new-unit-rare", "Somebody rare steps out of an egg", showArrival<13>);

}  // namespace
