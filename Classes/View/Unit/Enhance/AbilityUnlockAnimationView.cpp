/*
 * Lays locks over the abilities that a unit's growth has just opened, plays their opening and then
 * goes on to the news. create keeps the level and bug values from before and after, and isNew
 * holds each ability's unlock value against them. Page puts the locks on in onEnter and opens them
 * from nodeActivated. A tap only removes the locks; finish then follows through the callback given
 * to openLocks. isShown keeps all this to the first activation.
 */
#include "Classes/View/Unit/Enhance/AbilityUnlockAnimationView.h"

#include "Classes/View/Guide/GuidedTap.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Unit/Detail/UnitDetailLayer.h"
#include "Classes/View/Unit/UnitNews.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Unit/Skill/AbilityModel.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UISpriteButton.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/runtime/Director.h"

#include <memory>
#include <utility>

using engine::whileAlive;
using Quorvane::HierarchicalScene;
using View = UnitEnhanceView::AbilityUnlockAnimationView;

// The page with locks on some of its abilities.
class View::Page : public UnitDetailView::UnitDetailLayer {
public:
    // Those in sight, with the last of them in it.
    void lock(const View& view) {
        // Abilities with a weaponMarker are left out, so the places counted below are places in
        // this list and not in the unit's own.
        std::vector<const AbilityModel*> own;
        for (const AbilityModel* ability : unit->getAbilities()) {
            if (!ability->weaponMarker) own.push_back(ability);
        }
        openStatusLayer();
        // Runs from the last ability to the first. Testing before the decrement keeps the unsigned
        // counter from wrapping when the list is empty.
        for (std::size_t place = own.size(); place-- > 0;) {
            // The rows are counted from the other end: of 5 abilities, place 4 belongs to row 0
            // and place 1 to row 3.
            const std::size_t fromBelow = own.size() - 1 - place;
            if (!view.isNew(*own[place]) || fromBelow >= abilityRows.size()) continue;
            // locks stays empty until a lock has really been added. So the list slides to the last
            // new ability, and to the next one up only if that got no lock. The sight test has to
            // come after the slide, which moves the rows.
            if (locks.empty()) slideToAbility(static_cast<int>(place));
            if (isInSight(abilityRows[fromBelow])) addLock(abilityRows[fromBelow]);
        }
    }
    // `done` runs once, in a later frame, when all are open or removed.
    void openLocks(const std::function<void()>& done) {
        // Shared by the callbacks, which outlive this call: with three locks it goes from 3 to 0
        // and the last one runs done. With no locks done would not run at all, so the caller has
        // to ask hasLocks first.
        const auto left = std::make_shared<std::size_t>(locks.size());
        for (UILayer* shown : locks) {
            Drelm::Framework::UI::playTimelineThen(shown, "Ability_Open", [left, done] {
                if (--*left == 0) done();
            });
        }
    }
    void removeLocks() {
        // A second call finds the list empty and does nothing; finish relies on that after a tap.
        for (UILayer* shown : locks) shown->removeFromParent();
        locks.clear();
    }
    bool hasLocks() const { return !locks.empty(); }

private:
    bool isInSight(const Node* row) const {
        // The row's lower edge, brought into the scroll view's space by way of the world. With a
        // view 600 high and a row of 100, -50 still counts as in sight, while -100 and 600 don't.
        const float y = statusScrollView->convertToNodeSpace(row->convertToWorldSpace(Vec2())).y;
        return y + row->getContentSize().height > 0 && y < statusScrollView->getViewSize().height;
    }
    void addLock(Node* row) {
        auto* shown = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
            "View/Unit_Detail_Content_AbilityWithUnlock.ccbi");
        // Without the layout this row simply goes without a lock.
        if (!shown) return;
        const Size size = row->getContentSize();
        Node* veil = shown->GetUIComponent("grayout");
        // The veil takes the row's height, as rows may differ, and keeps its own width.
        veil->setContentSize(Size(veil->getContentSize().width, size.height));
        shown->setPosition(size.width / 2, size.height / 2);
        row->addChild(shown);
        locks.pushBack(shown);
    }

    Vector<UILayer*> locks;
};

View* View::create(UnitModel* unit, UnitEnhanceKeeper* enhancer, int levelBefore, int levelAfter,
                   int bugBefore, int bugAfter) {
    if (!unit || !enhancer) return nullptr;
    Mode mode;
    mode.owned = unit->getSeq() >= 0;
    Vector<UnitModel*> alone;
    alone.pushBack(unit);
    auto* view = make<AbilityUnlockAnimationView>(mode, alone, unit);
    if (!view) return nullptr;
    view->setEnhanceEnabled(false);  // the player comes from there
    // These are set after make has returned, so nothing that runs inside it can rely on them.
    // isNew first reads them when onEnter lays the locks.
    view->enhancer = enhancer;
    view->levelBefore = levelBefore;
    view->levelAfter = levelAfter;
    view->bugBefore = bugBefore;
    view->bugAfter = bugAfter;
    return view;
}

UnitDetailView::UnitDetailLayer* View::createLayer() {
    // getPage is cast to Page without a check elsewhere in this class, which holds only as long as
    // this creates a Page.
    return engine::make<Page>(this);
}

bool View::isNew(const AbilityModel& ability) const {
    const int value = ability.getUnlockValue();
    switch (ability.getUnlockType()) {
        case AbilityModel::UnlockType::Level:
            // Open below and closed above: going from level 40 to 60, an unlock at 60 is new and
            // one at 40 is not.
            return levelBefore < value && value <= levelAfter;
        case AbilityModel::UnlockType::Bug:
            return bugBefore < value && value <= bugAfter;
        default:
            return false;
    }
}

void View::onEnter() {
    UnitDetailView::onEnter();
    // The locks go on ahead of nodeActivated, which starts to open them.
    if (!isShown) static_cast<Page*>(getPage())->lock(*this);
}

void View::nodeActivated(bool returned) {
    constexpr int kAhead = -130;
    UnitDetailView::nodeActivated(returned);
    if (std::exchange(isShown, true)) return;
    auto* page = static_cast<Page*>(getPage());
    // openLocks would never call back without locks, so the end is reached directly.
    if (!page->hasLocks()) return finish();
    // While this is set, canBack also refuses to leave the view.
    skipListener = engine::TouchListener::create();
    // The touch has to be claimed here for onTouchEnded to follow, and swallowing it keeps it from
    // the page beneath.
    skipListener->onTouchBegan = [](Touch*, Event*) { return true; };
    skipListener->onTouchEnded = [page](Touch*, Event*) { page->removeLocks(); };
    skipListener->setSwallowTouches(true);
    engine::Director::getInstance()->getEventDispatcher()->addListener(skipListener, kAhead, this);
    page->openLocks(whileAlive(this, [this] { finish(); }));
}

void View::nodeDeactivated(bool pushedOver) {
    UnitDetailView::nodeDeactivated(pushedOver);
    stopListening();
}

void View::stopListening() {
    // Both finish and nodeDeactivated come here, in either order, so the listener may already be
    // gone.
    if (skipListener) engine::Director::getInstance()->getEventDispatcher()->removeListener(skipListener);
    skipListener = nullptr;
}

void View::finish() {
    stopListening();
    // Locks that have played their opening are still on their rows and have to be taken off.
    static_cast<Page*>(getPage())->removeLocks();
    showUnitNewsThen(this, enhancer->exchange, "UnitEnhanceView", [this] {
        // A lesson goes on below.
        CaptionBar* caption = CaptionBar::getInstance();
        // In the lesson on BugUp the player is led to the back button once the news is over. There
        // may be no caption bar to point at.
        if (caption && TutorialModel::getRunningFunction() == TutorialModel::Function::BugUp)
            GuidedTap::button(this, caption->getBackButton());
    });
}
