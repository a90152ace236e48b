/*
 * Answers questions about the screen by walking the node tree of the running scene afresh on each
 * call, so nothing is cached. One recursive walk carries the searches: it skips hidden branches,
 * and the visitor it calls decides whether to go deeper. The searches for names, texts and buttons
 * keep what passes the visibility test and sort it by place, while the search for the topmost node
 * of a type relies on the drawing order instead. The results are plain pointers into the live
 * scene and hold no ownership, so they should be used before the scene changes.
 */
#include "Classes/debug/OnScreen.h"

#include "Classes/View/Guide/CardLayer.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/View/Widget/ResourceDownloadingLayer.h"
#include "libs/Quorvane/View/Dialog/DialogLayerBase.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"
#include "platform/engine/widget/EditBox.h"
#include "platform/engine/widget/ScrollView.h"
#include "platform/engine/widget/Sight.h"

#include <cxxabi.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <functional>
#include <memory>
#include <typeinfo>

using engine::Director;
using Quorvane::DialogLayerBase;
using Quorvane::HierarchicalScene;

namespace OnScreen {
namespace {

// typeid on a reference gives the class the object really has, not Node.
std::string classOf(const Node& node) {
    int status = 0;
    // __cxa_demangle allocates its result with malloc, hence free as the deleter. When it fails,
    // status isn't 0 and the raw name is returned.
    std::unique_ptr<char, void (*)(void*)> name(
        abi::__cxa_demangle(typeid(node).name(), nullptr, nullptr, &status), std::free);
    return status == 0 ? name.get() : typeid(node).name();
}

// Judges a node by its middle alone: one that sticks half out of the window counts while its
// middle is inside or exactly on the edge. The node must not be null.
bool isSeen(const Node* node) {
    const Vec2 middle = middleOf(node);
    const Size window = Director::getInstance()->getWinSize();
    return node->isRunning() && engine::isVisibleToRoot(node) && middle.x >= 0 && middle.y >= 0 &&
           middle.x <= window.width && middle.y <= window.height && engine::isInSight(node, middle);
}

// The children of a label are its letters.
const std::string* textOf(const Node* node, std::string& buffer) {
    // Labels lend their own string, but the text of an edit box is copied to the caller's buffer,
    // so the pointer is good only as long as both node and buffer live. Null means the node isn't
    // a text at all, which differs from an empty text.
    if (auto* label = dynamic_cast<const engine::Label*>(node)) return &label->getString();
    if (auto* label = dynamic_cast<const Quorvane::MultiColorLabel*>(node)) return &label->getString();
    if (auto* box = dynamic_cast<const engine::EditBox*>(node)) return &(buffer = box->getText());
    return nullptr;
}

// Depth first, as they are drawn. `visit` says whether to look below the node.
void walk(Node* node, const std::function<bool(Node*)>& visit) {
    // A hidden node, or one scaled to nothing, hides its whole branch. The null test also covers a
    // missing scene: the searches then find nothing.
    const bool isGone = !node || !node->isVisible() || node->getScaleX() == 0 || node->getScaleY() == 0;
    if (isGone || !visit(node)) return;
    for (Node* child : node->getChildren()) walk(child, visit);
}

Node* root() {
    return Director::getInstance()->getRunningScene();
}

// Sorts by rounded places, so tiny differences don't tear a row apart: middles at (300, 500.2) and
// (100, 499.8) both count as height 500, and the one at 100 comes first. Height is negated because
// y grows upwards. Nodes at the same rounded place keep their drawing order.
std::vector<Node*> fromTheTop(std::vector<Node*> nodes) {
    auto place = [](const Node* node) {
        const Vec2 middle = middleOf(node);
        return std::make_pair(-std::lround(middle.y), std::lround(middle.x));
    };
    std::stable_sort(nodes.begin(), nodes.end(),
                     [&](const Node* a, const Node* b) { return place(a) < place(b); });
    return nodes;
}

// The last one drawn lies on top.
template <class T>
T* topmost() {
    T* found = nullptr;
    walk(root(), [&](Node* node) {
        // Each later match replaces the earlier one, and the walk goes on below a match, so a T
        // inside another T wins. Null when there is none.
        if (auto* wanted = dynamic_cast<T*>(node)) found = wanted;
        return true;
    });
    return found;
}

std::string textsIn(const Node* dialog) {
    std::string all;
    // The cast only satisfies walk(), as this visitor changes nothing.
    walk(const_cast<Node*>(dialog), [&](Node* node) {
        std::string buffer;
        const std::string* text = textOf(node, buffer);
        // Empty texts add no separator: "Quit?", "" and "Yes" become "Quit? / Yes".
        if (text && !text->empty()) all += (all.empty() ? "" : " / ") + *text;
        return !text;
    });
    std::replace(all.begin(), all.end(), '\n', ' ');
    return all;
}

}  // namespace

std::vector<Node*> nodesNamed(const std::string& name) {
    std::vector<Node*> found;
    walk(root(), [&](Node* node) {
        if (node->getName() == name && isSeen(node)) found.push_back(node);
        return true;
    });
    return fromTheTop(std::move(found));
}

std::vector<Node*> nodesShowing(const std::string& wanted) {
    std::vector<Node*> exact, containing;
    walk(root(), [&](Node* node) {
        std::string buffer;
        const std::string* text = textOf(node, buffer);
        if (!text) return true;
        // A text can be visible by its flag and still be faded out completely, hence the opacity
        // test. An empty search string is found in any text.
        if (text->find(wanted) != std::string::npos && node->getDisplayedOpacity() > 0 && isSeen(node)) {
            (*text == wanted ? exact : containing).push_back(node);
        }
        return false;
    });
    return fromTheTop(std::move(exact.empty() ? containing : exact));
}

std::vector<Node*> buttons() {
    std::vector<Node*> found;
    walk(root(), [&](Node* node) {
        // The walk continues below a button, so one nested in another is told as well.
        if (dynamic_cast<Drelm::Framework::UI::Component::UIInputComponent*>(node) && isSeen(node))
            found.push_back(node);
        return true;
    });
    return fromTheTop(std::move(found));
}

std::vector<engine::ScrollView*> lists() {
    std::vector<engine::ScrollView*> found;
    walk(root(), [&](Node* node) {
        auto* list = dynamic_cast<engine::ScrollView*>(node);
        // Lists that scroll in both directions count too. The result isn't sorted by place but
        // stays in drawing order.
        if (list && list->getDirection() != engine::ScrollDirection::horizontal && isSeen(list))
            found.push_back(list);
        return true;
    });
    return found;
}

Vec2 middleOf(const Node* node) {
    // A scroll view answers for its content; its middle is that of what is seen.
    auto* scroll = dynamic_cast<const engine::ScrollView*>(node);
    const Size size = scroll ? scroll->getViewSize() : node->getContentSize();
    return node->convertToWorldSpace(Vec2(size.width / 2, size.height / 2));
}

std::string topScreen() {
    Node* top = root();
    // An overlay covers the current layer, so it is asked first. In any other scene the view drawn
    // last stands for the screen, or the scene itself if there is no view.
    if (auto* scene = dynamic_cast<HierarchicalScene*>(top)) {
        top = scene->getCurrentOverlay() ? scene->getCurrentOverlay() : scene->getCurrentLayer();
    } else if (auto* view = topmost<Quorvane::ViewBase>()) {
        top = view;
    }
    auto* view = dynamic_cast<Quorvane::ViewBase*>(top);
    if (view && !view->getViewId().empty()) return view->getViewId();
    return top ? classOf(*top) : "";
}

bool isChanging() {
    auto* scene = dynamic_cast<HierarchicalScene*>(root());
    return Director::getInstance()->isFading() || (scene && scene->isChanging());
}

std::string dialogText() {
    // A dialog takes precedence over a card, even if the card is drawn later.
    if (auto* dialog = topmost<DialogLayerBase>()) return textsIn(dialog);
    auto* card = topmost<CardLayer>();
    return card ? textsIn(card) : "";
}

std::string blockers() {
    // The causes with a name of their own come first; the interceptor is asked last, as it knows
    // only that touches are held and perhaps by whom.
    if (Director::getInstance()->isFading()) return "a change of scenes";
    if (LoadingLayer::isShowing()) return "the loading sign";
    if (ResourceDownloadingLayer::isShowing()) return "the sign of a download";
    if (!TouchInterceptor::isIntercepted()) return "";
    const std::string owners = TouchInterceptor::describeOwners();
    return owners.empty() ? "a change of screens" : owners;
}

std::string nameOf(const Node* node) {
    // Climbs from the node itself to the root and stops at the first ancestor that says something:
    // an unnamed label inside a node named "Close" is called "Close". The class is the last
    // resort.
    for (const Node* around = node; around; around = around->getParent()) {
        if (auto* view = dynamic_cast<const Quorvane::ViewBase*>(around)) return view->getViewId();
        if (dynamic_cast<const DialogLayerBase*>(around)) return "a dialog";
        if (!around->getName().empty()) return around->getName();
    }
    return node ? classOf(*node) : "nobody";
}

}  // namespace OnScreen
