/*
 * Plays the animation of a finished enhancement and goes back to the view before it. init stacks a
 * base layer and a layer for the grade of success, fills in the unit and its materials and starts
 * the main timeline. From there the way leads through close and then leave, driven by the ends of
 * the timelines or by taps, with isClosing telling a tap which of the two is due.
 */
#include "Classes/View/Unit/Enhance/EnhanceAnimationView.h"

#include "Classes/View/Main/Bars.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/Sprite.h"

#include <utility>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;

namespace {

constexpr int kPlaces = 10;

}  // namespace

UnitEnhanceView::EnhanceAnimationView* UnitEnhanceView::EnhanceAnimationView::create(
    UnitEnhanceKeeper* keeper) {
    return engine::make<EnhanceAnimationView>(keeper);
}

bool UnitEnhanceView::EnhanceAnimationView::init(UnitEnhanceKeeper* keeper) {
    static constexpr const char* kGrades[] = {"", "_bigsuccess", "_supersuccess"};
    if (!ViewBase::init()) return false;
    const auto read = [this](const std::string& file) {
        auto* layer = CCBManager::getInstance()->readFile<UILayer>(file);
        if (layer) addChild(layer);
        return layer;
    };
    const int result = keeper->getEnhanceResult();
    base = read("Anime/CCBELM_1101_Powerup.ccbi");
    // Result 2 takes "_bigsuccess" and 3 "_supersuccess", as the index is the result less 1; any
    // other result falls back to "_success".
    grade = read(std::string("Anime/CCBELM_1101_Powerup") +
                 (result == 2 || result == 3 ? kGrades[result - 1] : "_success") + ".ccbi");
    // Both layers are needed to the end, since close plays a timeline on each.
    if (!base || !grade) return false;
    if (auto* picture = base->GetUIComponent<engine::Sprite>("baseUnit"))
        keeper->getBaseUnit()->applyImage(picture, false);
    showMaterials(keeper->getMaterials());
    setTouchMode(engine::TouchMode::oneByOne);
    setTouchEnabled(true);
    playTimelineThen(base, "Default Timeline", engine::whileAlive(this, [this] { close(); }));
    return true;
}

void UnitEnhanceView::EnhanceAnimationView::showMaterials(const UnitEnhanceKeeper::Units& materials) {
    for (int place = 1; place <= kPlaces; ++place) {
        const std::string number = std::to_string(place);
        const auto index = static_cast<std::size_t>(place - 1);
        // Names count from 1 and materials from 0, so "sacrifice3" stands for materials[2]. Places
        // without a material are hidden, and materials past the tenth aren't shown.
        base->setShown("sacrifice" + number, index < materials.size());
        auto* thumbnail = base->GetUIComponent<Thumbnail>("thumb" + number);
        if (index >= materials.size() || !thumbnail) continue;
        UnitModel* unit = materials[index];
        ThumbnailViewModel* material = ThumbnailViewModel::create(unit);
        if (unit->isEnhanceMaterial() || unit->isAwakeMaterial())
            material->setStatus(ThumbnailViewModel::IndicateStatuses::Count);
        thumbnail->set(material);
    }
}

void UnitEnhanceView::EnhanceAnimationView::nodeActivated(bool) {
    Bars::hide();
}

void UnitEnhanceView::EnhanceAnimationView::onTouchEnded(Touch*, Event*) {
    isClosing ? leave() : close();
}

void UnitEnhanceView::EnhanceAnimationView::close() {
    // The end of the main timeline and a tap can both ask for this; only the first one starts the
    // closing.
    if (std::exchange(isClosing, true)) return;
    for (int place = 1; place <= kPlaces; ++place) base->setShown("sacrifice" + std::to_string(place), false);
    grade->playTimeline("end");
    playTimelineThen(base, "end", engine::whileAlive(this, [this] { leave(); }));
}

void UnitEnhanceView::EnhanceAnimationView::leave() {
    Quorvane::HierarchicalScene::whenStill(this, [this] {
        auto* scene = Quorvane::HierarchicalScene::currentScene();
        // leave can be called twice, by a tap and by the end of the timeline. Once this view is no
        // longer the current layer, the later call must not pop another one.
        if (scene && scene->getCurrentLayer() == this) DefaultTransition::popToPrevious(true);
    });
}

UnitEnhanceView::BugMaxAnimationView* UnitEnhanceView::BugMaxAnimationView::create(
    UnitModel* unit, std::function<void()> whenBack) {
    // The base class takes a list of units, here with just the one.
    return engine::make<BugMaxAnimationView>(Vector<UnitModel*>{unit}, std::move(whenBack), false);
}
