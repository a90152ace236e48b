#include "Classes/View/Router/DefaultTransition.h"

#include "Classes/Keeper/Home/MyPageKeeper.h"
#include "Classes/View/Dialog/UnlockCriteriaDialogLayer.h"
#include "Classes/View/Guide/GuidanceDialogLayer.h"
#include "Classes/View/Home/MyPageView.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Router/Authenticator.h"
#include "Classes/View/Router/LockedContents.h"
#include "Classes/View/Router/QuestKeeperDelegate.h"
#include "Classes/View/Title/TitleView.h"
#include "Classes/models/Guide/GuidanceModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Internal/CrashlyticsWrapper.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <deque>
#include <utility>

using engine::Director;
using Quorvane::HierarchicalScene;
using Quorvane::ViewBase;

namespace {

constexpr std::size_t kRememberedScreens = 10;

struct Reserved {
    std::function<void(Node*)> change;
    std::function<bool(Node*)> isDue;
} afterLogin, reserved;  // the first goes first: a link may wait for what the new day brings

std::deque<std::string> history;  // the newest first

// Null also while another change runs: a dropped one must leave no traces.
HierarchicalScene* stillScene() {
    HierarchicalScene* scene = HierarchicalScene::currentScene();
    return scene && !scene->isChanging() ? scene : nullptr;
}

bool takeReserved(Node* screen) {
    for (Reserved* next : {&afterLogin, &reserved}) {
        if (!next->change || !next->isDue(screen)) continue;
        std::exchange(*next, {}).change(screen);
        return true;
    }
    return false;
}

void announce(const char* event) {
    Director::getInstance()->getEventDispatcher()->dispatchCustomEvent(event);
}

void prepare(Node* screen, bool animated) {
    announce("NOTIFY_TRANSITION_START");
    DefaultTransition::checkHintButtonVisible(screen, animated);
    DefaultTransition::sendViewInfoToCrashlytics(screen);
}

// Null when the player may see the screen.
UnlockContentsModel* lockOf(Node* screen) {
    const auto* content = dynamic_cast<LockedContents*>(screen);
    auto* feature = content ? UnlockContentsModel::createFrom(content->getUnlockCriteria()) : nullptr;
    return feature && feature->getState() == UnlockContentsModel::State::Locked ? feature : nullptr;
}

bool refuseLocked(Node* screen) {
    UnlockContentsModel* feature = lockOf(screen);
    if (feature) UnlockCriteriaDialogLayer::showDialog(feature, nullptr, false);
    return feature != nullptr;
}

void pop(Node* node, float from, float to, float first, float second, const std::string& key,
         const DefaultTransition::Completion& done) {
    node->setScale(from);
    node->runAction(
        engine::Sequence::create(engine::ScaleTo::create(first, 1.1f), engine::ScaleTo::create(second, to)));
    if (!done) return;
    // Of its own for each node: a second one of the same name would take the first one's place.
    static unsigned long count = 0;
    auto* director = Director::getInstance();
    director->getScheduler()->schedule(
        director, key + std::to_string(++count), [done](float) { done(); }, 0, 0, first + second);
}

}  // namespace

void DefaultTransition::init() {
    afterLogin = reserved = {};
    Authenticator::getInstance()->forget();
    QuestKeeperDelegate::getInstance()->forget();
}

bool DefaultTransition::isLocked(Node* screen) {
    return lockOf(screen) != nullptr;
}

bool DefaultTransition::isFetching() {
    return Authenticator::getInstance()->isAtWork() || QuestKeeperDelegate::getInstance()->isAsking();
}

void DefaultTransition::reserve(std::function<void(Node*)> change, std::function<bool(Node*)> isDue) {
    reserved = {std::move(change), std::move(isDue)};
}

std::function<void()> DefaultTransition::holdReserve() {
    return [held = reserved] {
        reserved = held;
        if (HierarchicalScene* scene = stillScene()) takeReserved(scene->getCurrentLayer());
    };
}

// ---- Screens ----

bool DefaultTransition::replaceTo(Node* screen, bool animated, bool clearStack, bool relogin,
                                  const Completion& done) {
    HierarchicalScene* scene = stillScene();
    if (!scene || !screen || refuseLocked(screen)) return false;
    if (takeReserved(screen)) return true;
    if (!relogin) noteNewDay();
    if (const NewDay day = relogin ? takeNewDay() : NewDay::None; day != NewDay::None) {
        auto change = [=, held = RefPtr<Node>(screen)] {
            prepare(held, animated);
            HierarchicalScene::currentScene()->replaceLayer(held, animated, clearStack, done);
        };
        makeAfterLogin(change, day, screen);
        return true;
    }
    prepare(screen, animated);
    return scene->replaceLayer(screen, animated, clearStack, done);
}

// At once after the login, or when the player reaches home: he may see a download or today's bonus before.
void DefaultTransition::makeAfterLogin(const std::function<void()>& change, NewDay day, Node* target) {
    auto isHome = [](Node* next) {
        return dynamic_cast<MyPageView*>(next) && My::specialLoginBonuses().empty();
    };
    Authenticator::Change held;
    held.proceed = [change] { HierarchicalScene::whenStill(HierarchicalScene::currentScene(), change); };
    held.leadsHome = dynamic_cast<MyPageView*>(target);
    held.defer = [=] { afterLogin = {[change](Node*) { change(); }, isHome}; };
    Authenticator::getInstance()->authenticate(held, day == NewDay::Login);
}

bool DefaultTransition::pushTo(Node* screen, bool animated, const Completion& done) {
    HierarchicalScene* scene = stillScene();
    if (!scene || !screen) return false;
    if (My::player()->isTutorialCompleted() && refuseLocked(screen)) return false;
    if (takeReserved(screen)) return true;
    prepare(screen, animated);
    return scene->pushLayer(screen, animated, done);
}

bool DefaultTransition::popToPrevious(bool animated, const Completion& done) {
    HierarchicalScene* scene = stillScene();
    if (!scene) return false;
    if (Node* previous = scene->getPreviousLayer()) {
        if (takeReserved(previous)) return true;
        // After a login another screen may lie below, or none: this one leads home all the same.
        auto change = [=, target = engine::WeakPtr<Node>(previous)] {
            HierarchicalScene* now = HierarchicalScene::currentScene();
            const bool isThere = target && now->getPreviousLayer() == target;
            Node* next = isThere ? target.get() : MyPageView::create(MyPageKeeper::create());
            prepare(next, animated);
            return isThere ? now->popLayer(animated, done) : now->replaceLayer(next, animated, true, done);
        };
        const bool leadsHome = dynamic_cast<MyPageView*>(previous) != nullptr;
        if (!leadsHome) noteNewDay();
        const NewDay day = leadsHome ? takeNewDay() : NewDay::None;
        if (day == NewDay::None) return change();
        makeAfterLogin(change, day, previous);
        return true;
    }
    noteNewDay();
    Node* current = scene->getCurrentLayer();
    if (dynamic_cast<TitleView*>(current)) {
        announce("NOTIFY_APPLICATION_SHOULD_EXIT");
        return false;
    }
    Node* next = nullptr;
    if (dynamic_cast<MyPageView*>(current))
        next = engine::make<TitleView>();
    else
        next = MyPageView::create(MyPageKeeper::create());
    if (takeReserved(next)) return true;
    return scene->replaceLayer(next, animated, true, done);
}

bool DefaultTransition::goBack() {
    HierarchicalScene* scene = HierarchicalScene::currentScene();
    return scene && scene->getCurrentOverlay() ? popOverlay(true) : popToPrevious(true);
}

// ---- Overlays ----

bool DefaultTransition::replaceOverlay(Node* overlay, bool animated, bool clearStack,
                                       const Completion& done) {
    HierarchicalScene* scene = stillScene();
    if (!scene || !overlay || refuseLocked(overlay)) return false;
    checkHintButtonVisible(overlay, animated);
    sendViewInfoToCrashlytics(overlay);
    return scene->replaceOverlay(overlay, animated, clearStack, done);
}

// The bar is put aside for the first one, so its button changes after that.
bool DefaultTransition::pushOverlay(Node* overlay, bool animated, const Completion& done) {
    HierarchicalScene* scene = stillScene();
    if (!scene || !overlay || refuseLocked(overlay)) return false;
    sendViewInfoToCrashlytics(overlay);
    return scene->pushOverlay(overlay, animated, [=, overlay = RefPtr<Node>(overlay)] {
        checkHintButtonVisible(overlay, animated);
        if (done) done();
    });
}

bool DefaultTransition::popOverlay(bool animated, const Completion& done) {
    HierarchicalScene* scene = stillScene();
    if (!scene || !scene->getCurrentOverlay()) return false;
    checkHintButtonVisible(scene->getPreviousOverlay(), animated);
    sendViewInfoToCrashlytics(scene->getPreviousOverlay());
    return scene->popOverlay(animated, done);
}

void DefaultTransition::transitIn(Node* node, const Completion& done) {
    pop(node, 0, 1, 0.12f, 0.04f, "DefaultTransition::transitIn", done);
}

void DefaultTransition::transitOut(Node* node, const Completion& done) {
    pop(node, 1, 0, 0.04f, 0.12f, "DefaultTransition::transitOut", done);
}

// ---- What comes with each change ----

void DefaultTransition::checkHintButtonVisible(Node* screen, bool animated) {
    Vector<GuidanceModel*> hints;
    if (auto* view = dynamic_cast<ViewBase*>(screen)) {
        hints = GuidanceModel::createFromDisplayPlace(view->getViewId(), My::player()->getRank());
        if (!hints.empty() && animated && view->canDisplayGuidance())
            GuidanceDialogLayer::show(hints, true, 0);
        // A button for them would open nothing.
        if (std::all_of(hints.begin(), hints.end(), [](auto* hint) { return hint->getPageModels().empty(); }))
            hints.clear();
    }
    if (CaptionBar* bar = CaptionBar::getInstance()) bar->setHintButton(hints);
}

void DefaultTransition::sendViewInfoToCrashlytics(Node* screen) {
    auto* view = dynamic_cast<ViewBase*>(screen);
    history.push_front(view ? view->getViewId() : "OtherView");
    if (history.size() > kRememberedScreens) history.pop_back();
    std::string trail;
    for (const std::string& name : history) trail += (trail.empty() ? "" : "<-") + name;
    Quorvane::CrashlyticsWrapper::setCustomKey("View履歴", trail.c_str());
}
