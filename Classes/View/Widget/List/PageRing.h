#pragma once

#include "platform/engine/base/Vector.h"
#include "platform/engine/base/WeakPtr.h"
#include "platform/engine/node/Node.h"

namespace engine {
class TouchListener;
}

// Three pages that turn under the finger, however many things there are: the middle one is on show, its
// neighbours come in from the sides. After the last thing comes the first.
//
// The screen makes the pages once and fills them anew whenever another thing is on one. Touches come from the
// main scene, while the ring is on the stage.
class PageRing : public Node {
public:
    struct Screen {
        virtual ~Screen() = default;
        virtual Node* createPage() = 0;
        virtual void fillPage(Node* page, long index) = 0;
        virtual void onPageChanged() {}
        virtual bool canTurn() { return true; }  // false: a swipe moves nothing and ends in `turnRefused`
        virtual void turnRefused() {}
    };

    // All pages are filled; one alone stays. An index of -1 is of something that isn't among the things: the
    // first lies after it, the last before it.
    static PageRing* create(Screen* screen, long count, long index);
    PageRing();
    ~PageRing() override;
    bool init(Screen* screen, long count, long index);
    void onEnter() override;
    void onExit() override;

    void set(long count, long index);  // other things, or others in number: fills all pages
    void moveTo(long index);           // at once
    void moveNext();
    void movePrevious();
    // Touches come there instead; 0 ends that. For lessons that block all others.
    void setFixedPriority(int priority);
    void rest();  // something on a page is being dragged: back into place until the next touch

    long getIndex() const { return index; }
    Node* getPage() const;                                   // the middle one
    const Vector<Node*>& getPages() const { return pages; }  // from the left: three, or one

private:
    static constexpr float kSwipe = 30;  // from here on nothing else takes the touch

    void makePages();
    void fillNeighbours();
    long beside(long by) const;
    void turn(long by);
    void place();
    void glide();
    bool begin(const Touch* touch);
    void move(Touch* touch, Event* event);
    void end(const Touch* touch);

    Screen* screen = nullptr;  // our parent
    Vector<Node*> pages;
    long count = 0, index = 0;
    bool hasLeftStranger = false;  // a neighbour still shows him
    int finger = -1;               // that moves the pages
    engine::WeakPtr<Node> scene;
    RefPtr<engine::TouchListener> touches;  // heard from there
};
