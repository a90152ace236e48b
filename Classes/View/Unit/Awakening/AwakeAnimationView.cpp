/*
 * Plays the awakening of a unit: first a layout with the old unit and the materials, then one with
 * the new form, and at last the unit's detail screen. The end of the first timeline calls reveal,
 * which swaps the layouts; the end of the second sets isOver. A touch leads on through leave once
 * isOver is set, or earlier if the keeper says the unit was already awaked. EX forms follow the
 * same path and override just the layouts.
 */
#include "Classes/View/Unit/Awakening/AwakeAnimationView.h"

#include "Classes/View/Main/Bars.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Awakening/AwakeWays.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Unit/NewUnitLayout.h"
#include "Classes/View/Unit/UnitNews.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Unit/List/ThumbnailViewModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/Sprite.h"

#include <iterator>
#include <vector>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using View = UnitAwakeningView::AwakeAnimationView;

namespace {

void showPicture(const UILayer* layout, const char* name, UnitModel* unit) {
    if (auto* picture = layout->GetUIComponent<engine::Sprite>(name)) unit->applyImage(picture, false);
}

// EX forms have a show of their own.
class ExAwakeAnimationView : public View {
public:
    std::string getViewId() const override { return "UnitExAwakeningView::ExAwakeAnimationView"; }

private:
    const char* getBeforeCcbi() const override { return "View/Unit_EX_01.ccbi"; }
    // Korean has a layout of its own, and every other language gets the English one. Null goes
    // back when the file can't be read, which reveal allows for.
    UILayer* createAfter(UnitModel* awaked) const override {
        const bool isKorean = Quorvane::Localized::currentLanguage() == "ko";
        auto* layout = CCBManager::getInstance()->readFile<UILayer>(isKorean ? "View/Unit_EX_02_kr.ccbi"
                                                                             : "View/Unit_EX_02_en.ccbi");
        if (layout) showPicture(layout, "unit", awaked);
        return layout;
    }
};

}  // namespace

// The kind is settled here, before init runs, because init asks the virtual getBeforeCcbi for the
// first layout.
View* View::create(UnitAwakeningKeeper* keeper) {
    return leadsToEx(keeper) ? engine::make<ExAwakeAnimationView>(keeper)
                             : engine::make<AwakeAnimationView>(keeper);
}

bool View::init(UnitAwakeningKeeper* server) {
    if (!ViewBase::init()) return false;
    keeper = server;
    UnitModel::Awakeness* way = keeper->getBaseUnit()->getAwaked(keeper->getAwakeId());
    // The base unit may have no way with this id. awaked is then null and init fails below, so
    // *way is used only when it exists.
    awaked = way ? way->getAwaked() : nullptr;
    layout = CCBManager::getInstance()->readFile<UILayer>(getBeforeCcbi());
    if (!awaked || !layout) return false;
    addChild(layout);
    showPicture(layout, "baseUnit", keeper->getBaseUnit());
    showPicture(layout, "evolved", awaked);
    showMaterials(*way);
    setTouchMode(engine::TouchMode::oneByOne);
    setTouchEnabled(true);
    playTimelineThen(layout, "evolution", engine::whileAlive(this, [this] { reveal(); }));
    return true;
}

// Up to five stand in a form of their own; for more the layout's own places do.
void View::showMaterials(const UnitModel::Awakeness& way) {
    // The index is the number of units: three of them stand at places 2, 3 and 4. The first entry
    // is for none and is not used.
    static const std::vector<int> kPlaces[] = {{}, {3}, {7, 8}, {2, 3, 4}, {6, 7, 8, 9}, {1, 2, 3, 4, 5}};
    constexpr int kLastPlace = 9;
    Vector<UnitModel*> units;
    for (const UnitModel::Material* material : way.materials) {
        // A material with count 3 gives three units. Collecting stops at six, one more than the
        // table covers, which is enough to know there are too many; ids without a unit are passed
        // over.
        for (int i = 0; i < material->count && units.size() < std::size(kPlaces); ++i) {
            if (UnitModel* unit = UnitModel::createFromId(material->characterId)) units.pushBack(unit);
        }
    }
    // Leaves before any place is touched, so the layout keeps its own look for none or for six and
    // more.
    if (units.empty() || units.size() >= std::size(kPlaces)) return;
    const std::vector<int>& places = kPlaces[units.size()];
    // All nine are hidden first, as the layout may show places that this number of units doesn't
    // use.
    for (int place = 1; place <= kLastPlace; ++place)
        layout->setShown("sacrifice" + std::to_string(place), false);
    for (std::size_t i = 0; i < places.size(); ++i) {
        const std::string number = std::to_string(places[i]);
        layout->setShown("sacrifice" + number, true);
        ThumbnailViewModel* shown = ThumbnailViewModel::create(units[i]);
        shown->setStatus(ThumbnailViewModel::IndicateStatuses::None);
        if (auto* thumbnail = layout->GetUIComponent<Thumbnail>("thumb" + number)) thumbnail->set(shown);
    }
}

UILayer* View::createAfter(UnitModel* unit) const {
    return newUnitLayout(unit, Quorvane::DateTime::fromString("2021-11-19 15:00:00"));
}

void View::reveal() {
    // The old layout leaves the screen before the member is overwritten, since nothing else here
    // could remove it afterwards.
    layout->removeFromParent();
    layout = createAfter(awaked);
    if (layout) addChild(layout);
    playTimelineThen(layout, "AfterBreak", engine::whileAlive(this, [this] { isOver = true; }));
}

void View::nodeActivated(bool) {
    Bars::hide();
}

void View::onTouchEnded(Touch*, Event*) {
    // A first awakening has to be watched through both timelines. For one already done, a touch
    // may end it at any moment.
    if (isOver || keeper->isAlreadyAwaked()) leave();
}

void View::leave() {
    // The unit is made again from its seq, so that the detail screen doesn't get the object from
    // before the awakening.
    UnitDetailView* detail =
        UnitDetailView::create(UnitModel::createFromSeq(keeper->getBaseUnit()->getSeq()));
    if (!detail) return;
    detail->setEnhanceEnabled(false);
    // This view is replaced, not covered, so going back doesn't lead to the animation. The
    // callback therefore holds the keeper and the detail screen itself and doesn't use this view.
    DefaultTransition::replaceTo(detail, true, false, false,
                                 [keeper = keeper, detail = RefPtr<Node>(detail)] {
                                     showUnitNewsThen(detail, keeper->exchange, "UnitAwakeningView", [] {});
                                 });
}
