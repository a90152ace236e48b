#pragma once

#include "platform/engine/base/Make.h"
#include "platform/engine/node/Node.h"

#include <vector>

class ResponsiveUINodeButton;

// What lies on the buttons of a page changes places: held for a moment, its picture follows the finger. It
// hears touches while it lies on the page, and only those that its buttons let through:
//
//     addChild(SlotDrag::create(this, buttons), -1);
class SlotDrag : public Node {
public:
    struct Page {
        virtual ~Page() = default;
        // Whether a touch there is for this button, or what is dropped there.
        virtual bool isAt(int slot, const Vec2& point, bool isDrop) const = 0;
        virtual void slotLifted() = 0;
        virtual void swap(int from, int to) = 0;
        // Whether the touch that lifts is then for nothing else that hears of it.
        virtual bool ownsTouch() const { return true; }
    };

    static SlotDrag* create(Page* page, const std::vector<ResponsiveUINodeButton*>& buttons) {
        return engine::make<SlotDrag>(page, buttons);
    }
    bool init(Page* page, const std::vector<ResponsiveUINodeButton*>& buttons);
    void onExit() override;
    void end();  // whatever is lifted stays where it was

    static bool isOn(const Node* node, const Vec2& point);

private:
    int slotAt(const Vec2& point, bool isDrop) const;
    void lift(const Vec2& point);
    void drag(const Vec2& point);

    Page* page = nullptr;
    std::vector<ResponsiveUINodeButton*> buttons;  // of its layout
    RefPtr<Node> image;                            // follows the finger
    int source = -1;                               // where it went down
};
