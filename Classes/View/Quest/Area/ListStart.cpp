/*
 * Covers two moments of a quest list: waiting until the quests have been inquired, and bringing
 * the rows in. For the first, a small node on the screen keeps asking the BackgroundCommunicator,
 * then lets go of the loading display, calls back and removes itself. For the second, the rows'
 * transition runs, the bonus balloons follow one after another, and a pending event about more
 * units opens a notice once the scene is still.
 */
#include "Classes/View/Quest/Area/ListStart.h"

#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/View/Dialog/BugMaxEffectNoticeDialogLayer.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/BonusBalloon.h"
#include "Classes/View/Widget/List/ResponsiveRootNode.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/View/Widget/List/ResponsiveTableViewTransitions.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Unit/BugmaxEffectModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"

using engine::CallFunc;
using engine::DelayTime;
using engine::Sequence;
using Quorvane::MyBase;

namespace {

constexpr const char* kMoreBugs = "EVENT_BUGMAX_UNITS_COUNT_UPDATE";

// Asks again at once when its screen enters, for screens wait below others, too.
class QuestListWatch : public Node {
public:
    // The loading display lasts as long as this handle is held, so it also ends if the node goes
    // away with its screen.
    bool init(Node* screen, std::function<void()> function) {
        loading = LoadingLayer::hold(screen);
        then = std::move(function);
        return true;
    }
    static bool isUnderWay() {
        constexpr int kUnderWay = 1;
        return BackgroundCommunicator::getInstance()->getLastErrorCodeForInquireQuests() == kUnderWay;
    }
    void onEnter() override {
        Node::onEnter();
        schedule([this](float) { look(); }, 0.2f, "look");
        // Looks through an action and not directly: look() takes the node out of its parent, which
        // is still busy entering its children at this point.
        runAction(CallFunc::create([this] { look(); }));
    }

private:
    // Does nothing while the inquiry runs or once the callback has been used.
    void look() {
        if (isUnderWay() || !then) return;
        // The callback may tear down the screen, and removeFromParent drops the parent's
        // reference; this one keeps the node alive to the end of the method.
        RefPtr<Node> kept = this;
        loading = nullptr;
        // Emptied before the call, so the timer and the action can't both call back, nor can a
        // callback that leads here again.
        std::exchange(then, nullptr)();
        removeFromParent();
    }

    std::function<void()> then;
    std::shared_ptr<void> loading;
};

// Of the rows on show, from the first. Row, content and balloon are known by their tags.
Vector<BonusBalloon*> balloonsOf(ResponsiveTableView* table) {
    constexpr int kContentTag = 100, kBalloonTag = 101;
    Vector<BonusBalloon*> balloons;
    for (ResponsiveRootNode* row : ResponsiveTableViewTransitions::getCells(table)) {
        // A row may lack the content, the anchor or the balloon. Each step then gives null, and
        // the row is left out.
        auto* content = dynamic_cast<Drelm::Framework::UI::UILayer*>(row->getChildByTag(kContentTag));
        Node* place = content ? content->getOptionalComponent("bonusAnchor") : nullptr;
        auto* balloon = place ? dynamic_cast<BonusBalloon*>(place->getChildByTag(kBalloonTag)) : nullptr;
        if (balloon) balloons.pushBack(balloon);
    }
    return balloons;
}

void showNewEffects() {
    Quorvane::ApplicationModel* application = MyBase::application();
    // Asked again, since time passes between the check in enterQuestRows and this call, and the
    // event may be used up by then.
    if (!application->hasPendingEvents(kMoreBugs)) return;
    // The event carries the count from before. It has to be read before the event is consumed two
    // lines below.
    const int before = application->getPendingEventItem(kMoreBugs).asInt();
    const int now = My::player()->getBugmaxUnitsCount();
    application->consumePendingEvents(kMoreBugs);
    // Copies both counts, because it runs later, from the animation. With 10 before and 12 now,
    // the dialog gets the effects new between these two.
    auto tell = [=] {
        BugMaxEffectNoticeDialogLayer::showDialog(BugmaxEffectModel::getNewGetEffects(before, now), nullptr,
                                                  nullptr);
    };
    DefaultTransition::pushTo(BugMaxEffectNoticeDialogLayer::BugMaxEffectNoticeAnimationView::create(tell),
                              true);
}

}  // namespace

// If nothing is under way, no node is made and the callback runs before this returns; callers must
// be ready for either.
void whenQuestsAreThere(Node* screen, std::function<void()> then) {
    if (!QuestListWatch::isUnderWay()) return then();
    screen->addChild(engine::make<QuestListWatch>(screen, std::move(then)));
}

void enterQuestRows(Node* screen, ResponsiveTableView* table) {
    ResponsiveTableViewTransitions::transit(table, [table] {
        // The balloons start 0.1 seconds apart: the first at once, the third after 0.2. They are
        // hidden first, so none shows before its turn.
        float delay = 0;
        for (BonusBalloon* balloon : balloonsOf(table)) {
            balloon->hide();
            // The action runs on the balloon itself, so the pointer it captures lives as long as
            // the action does.
            balloon->runAction(Sequence::create(DelayTime::create(delay),
                                                CallFunc::create([balloon] { balloon->showAppear(); })));
            delay += 0.1f;
        }
    });
    if (MyBase::application()->hasPendingEvents(kMoreBugs))
        Quorvane::HierarchicalScene::whenStill(screen, showNewEffects);
}
