#pragma once

#include "libs/Quorvane/View/FixedPriorityListener.h"
#include "platform/engine/node/Node.h"

#include <functional>

namespace engine {
class ClippingNode;
class ColorLayer;
}  // namespace engine

namespace Quorvane {

// One page of a row, over a base that gives the size; swipes lead to its neighbours.
class TabView : public Node {
public:
    static TabView* create(Node* baseView, const Vector<Node*>& pages, bool loop);
    TabView();
    ~TabView() override;
    virtual bool init(Node* baseView, const Vector<Node*>& pages, bool loop);

    void setIndex(int index);            // at once; unknown ones do nothing
    void setIndexInDuration(int index);  // slides there; one beyond the end leads around a loop
    int getIndex() const { return pages.empty() ? -1 : index; }
    void setIndexChanged(std::function<void(int)> callback) { indexChanged = std::move(callback); }

    Node* getBaseView() const { return baseView; }
    Vector<Node*> getPages() const { return pages; }
    void resetPages(const Vector<Node*>& pages);
    // The part of the view that shows pages and takes touches.
    void setContentsArea(const Rect& area);

    // Takes touches there too, swallowing them; the first priority stays until 0 removes it.
    void setFixedPriority(int priority);

    bool onTouchBegan(Touch* touch, Event* event);
    void onTouchMoved(Touch* touch, Event* event);
    void onTouchEnded(Touch* touch, Event* event);
    void onTouchCancelled(Touch* touch, Event* event) { onTouchEnded(touch, event); }
    void onExit() override;

private:
    bool init() override;  // a tab view has a base
    void placePages();
    void rearrange();
    void rearrangeInDuration(int target);
    void arrangePagesForLoop();

    Node *container = nullptr, *baseView = nullptr;
    engine::ClippingNode* window = nullptr;
    engine::ColorLayer* stencil = nullptr;
    Vector<Node*> pages;
    bool loop = false;
    int index = 0;
    std::function<void(int)> indexChanged;
    FixedPriorityListener ahead;
};

}  // namespace Quorvane
