#include "Classes/View/Guide/GuidedTap.h"

#include "Classes/View/Guide/TutorialGrayoutLayer.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Widget/List/ResponsiveRootNode.h"
#include "Classes/View/Widget/List/ResponsiveTable.h"
#include "libs/Quorvane/View/Dialog/DialogLayerBase.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UINodeButton.h"
#include "libs/framework/UI/UISpriteButton.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/base/WeakPtr.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/node/StageWatch.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/widget/Sight.h"

#include <memory>
#include <utility>

using namespace Drelm::Framework::UI;
using Component::UIInputComponent;

namespace {

constexpr const char* kLookKey = "guided tap";
constexpr float kLookSeconds = 0.25f;
constexpr int kMostMisses = 8;  // a target may be on its way

void setAhead(Node* button, int priority) {
    if (auto* node = dynamic_cast<Component::UINodeButton*>(button)) node->setFixedPriority(priority);
    if (auto* sprite = dynamic_cast<Component::UISpriteButton*>(button)) sprite->setFixedPriority(priority);
}

bool isEmpty(const Quorvane::TableView* list) {
    auto* table = const_cast<Quorvane::TableView*>(list);
    return table->getDataSource()->numberOfCellsInTableView(table) == 0;
}

// A finger could reach it, as far as can be seen while its screen may still be on its way.
bool isReachable(const Node* target) {
    const Vec2 middle = target->convertToWorldSpace(Vec2(target->getContentSize()) * 0.5f);
    auto* list = dynamic_cast<const Quorvane::TableView*>(target);
    if (list && isEmpty(list)) return false;
    auto* button = dynamic_cast<const UIInputComponent*>(target);
    if (button && (!button->GetEnabled() || !button->isScrollInSight(middle))) return false;
    // The dimming hides what it shows in its own place.
    const bool isShown = target->isVisible() || TutorialGrayoutLayer::isPictured(target);
    return isShown && engine::isVisibleToRoot(target->getParent());
}

void openButton(Node* button) {
    setAhead(button, TouchInterceptor::getPriority() - 1);
}

void openList(Node* list) {
    dynamic_cast<Quorvane::TableView*>(list)->setFixedPriority(TouchInterceptor::getPriority() - 1);
}

// The tap under way. A new one takes its place.
class Guide : public IUIInputDelegate, public std::enable_shared_from_this<Guide> {
public:
    static std::shared_ptr<Guide>& current() {
        static auto* only = new std::shared_ptr<Guide>;
        return *only;
    }

    static Guide& begin(Node* screen, Node* target) {
        if (auto last = current()) last->end();
        engine::input::cancelAllTouches();  // a finger that lies elsewhere would lead away from the target
        current() = std::make_shared<Guide>(screen, target);
        return *current();
    }

    Guide(Node* screen, Node* target)
        : target(target), touches(TouchInterceptor::hold(screen)), watch(screen, nullptr, [this] { end(); }) {
        // The target may go before it was tapped, and nobody could go on.
        screen->schedule([this](float) { look(); }, kLookSeconds, kLookKey);
    }

    void OnTouchEnded(Touch*, Node*) override { end(); }

    // Everything but this node is dimmed, and an arrow points at it.
    void pointAt(Node* node) {
        if (node) pointAt(node, node->getContentSize());
    }
    void pointAt(Node* node, const Size& size) {
        constexpr float kArrowHeight = 50;
        using Direction = TutorialGrayoutLayer::Direction;
        pointedAt = node;
        // Right above a dialog's buttons stand the words that the tap answers, and above the topmost ones
        // there is no room.
        const float room =
            engine::Director::getInstance()->getWinSize().height - TutorialArrow::placeOf(node).y;
        if (dynamic_cast<Quorvane::DialogLayerBase*>(watch.getNode()) || room < 2 * kArrowHeight)
            TutorialGrayoutLayer::showTarget(node, size, Direction::Below, -kArrowHeight);
        else
            TutorialGrayoutLayer::showTarget(node, size, Direction::Above, kArrowHeight);
    }

    // Not before the screen is there: what a tap opens would be dropped, and nothing would lead on.
    void letThrough(void (*open)(Node* target)) {
        const auto* scene = Quorvane::HierarchicalScene::currentScene();
        if (!scene || !scene->isChanging()) return open(target);
        Quorvane::HierarchicalScene::whenStill(watch.getNode(), [open, guide = weak_from_this()] {
            const auto alive = guide.lock();
            if (alive && alive->target) open(alive->target);
        });
    }

    void end() {
        const std::shared_ptr<Guide> kept = shared_from_this();
        if (current() == kept) current() = nullptr;
        touches = nullptr;
        if (TutorialGrayoutLayer::isTarget(pointedAt)) TutorialGrayoutLayer::hide();
        if (Node* screen = watch.getNode()) screen->unschedule(kLookKey);
        Node* given = std::exchange(target, nullptr);
        if (auto* button = dynamic_cast<UIInputComponent*>(given)) {
            button->RemoveDelegate(this);
            setAhead(given, 0);
        } else if (auto* list = dynamic_cast<Quorvane::TableView*>(given)) {
            dynamic_cast<ResponsiveRows*>(list)->endGuide();
            list->setFixedPriority(0);
        }
    }

private:
    void look() {
        letAnswer();
        Node* alive = target;
        misses = alive && alive->isRunning() && isReachable(alive) ? 0 : misses + 1;
        if (misses < kMostMisses) return;
        engine::log(engine::LogPriority::warning, "tutorial", "the target of a guided tap has gone");
        end();
    }

    // A dialog that lies over the target all the same: a link's notice, or that there is no room for more
    // units.
    void letAnswer() const {
        const int ahead = TouchInterceptor::getPriority() - 1;
        MainScene* scene = MainScene::currentScene();
        auto* dialog = dynamic_cast<Quorvane::DialogLayerBase*>(scene ? scene->topDialog() : nullptr);
        if (!dialog || dialog->getFixedPriority() <= ahead) return;
        for (const Node* at = target; at; at = at->getParent()) {
            if (at == dialog) return;
        }
        dialog->setFixedPriority(ahead);
    }

    engine::WeakPtr<Node> target, pointedAt;
    std::shared_ptr<void> touches;
    engine::StageWatch watch;
    int misses = 0;
};

}  // namespace

bool GuidedTap::button(Node* screen, UILayer* layout, const std::string& name) {
    return button(screen, layout ? layout->GetUIComponentAtAll(name) : nullptr);
}

bool GuidedTap::button(Node* screen, Node* target) {
    auto* button = dynamic_cast<UIInputComponent*>(target);
    if (!button || !isReachable(target)) return false;
    Guide& guide = Guide::begin(screen, target);
    button->AddDelegate(&guide);
    guide.letThrough(openButton);
    guide.pointAt(target);
    return true;
}

void GuidedTap::end() {
    if (auto guide = Guide::current()) guide->end();
}

// ---- Lists and grids ----

namespace {

ResponsiveRows* rowsOf(Quorvane::TableView* table) {
    return table && isReachable(table) ? dynamic_cast<ResponsiveRows*>(table) : nullptr;
}

}  // namespace

bool GuidedTap::list(Node* screen, Quorvane::TableView* list) {
    ResponsiveRows* rows = rowsOf(list);
    if (!rows) return false;
    Guide& guide = Guide::begin(screen, list);
    rows->guideTo(-1, nullptr);
    guide.letThrough(openList);
    guide.pointAt(list, list->getViewSize());
    return true;
}

bool GuidedTap::row(Node* screen, Quorvane::TableView* list, long index) {
    ResponsiveRows* rows = rowsOf(list);
    if (!rows || index < 0 || index >= list->getDataSource()->numberOfCellsInTableView(list)) return false;
    Guide& guide = Guide::begin(screen, list);
    rows->guideTo(index, [tapped = guide.weak_from_this()] {
        if (auto alive = tapped.lock()) alive->end();
    });
    guide.letThrough(openList);
    if (engine::TableViewCell* row = list->cellAtIndex(index))
        guide.pointAt(row->getChildByTag(ResponsiveRootNode::kTag));
    return true;
}
