#pragma once

#include "libs/framework/Battle/Model/Model.h"
#include "platform/engine/node/Layer.h"
#include "platform/engine/widget/Control.h"
#include "platform/engine/widget/MenuItem.h"

#include <string>
#include <vector>

namespace Drelm::Framework::UI {
class UILayer;
}
namespace engine {
class DrawNode;
class Label;
class Menu;
}  // namespace engine

// Base of the pages that developers open over a battle: a dark panel that lets no touch through, and one call
// for each widget on it. A page builds them in `nodeSetting`, and hears of taps by the tags that it gave.
//
// Positions are those of the lower left corner, of thumbnails the middle. All but lines goes with
// `clearAllNodes`, so that a page can be built anew.
class DebugLayer : public engine::ColorLayer {
public:
    using UILayer = Drelm::Framework::UI::UILayer;
    using ControlEvent = engine::ControlEvent;

    bool init() override;
    bool onTouchBegan(Touch* touch, Event* event) override { return true; }
    virtual void nodeSetting() {}
    virtual void didTapButtonCallBack(Ref* sender, int tag) {}
    // Switches report once while they are built: before they have their tag.
    virtual void didControlCallBack(Ref* sender, ControlEvent event, int tag) {}
    virtual void clearAllNodes();

    engine::Label* setLabel(const std::string& text, float size, Vec2 position);
    Node* setTitleLabel(const std::string& title, Vec2 position);  // between two lines
    engine::MenuItem* setLabelButton(const std::string& text, Vec2 position,
                                     engine::MenuItem::Callback callback, int tag);
    engine::MenuItem* setLabelButton(const std::string& text, Vec2 position, int tag);
    // The switch lies in the node that comes back; both have the tag.
    Node* setToggleButton(const std::string& text, Vec2 position, bool on, Ref* target,
                          engine::ControlHandler handler, int tag);
    Node* setToggleButton(const std::string& text, Vec2 position, bool on, int tag);
    void setLine(Vec2 from, Vec2 to, const engine::Color3B& color = engine::Color3B::white);
    // The picture and the frame of a unit or an enemy. Null without the layout.
    UILayer* setThumbnail(const Drelm::Framework::Battle::Model::Model* character, Vec2 position);

    void defaultTapCallFunc(Ref* sender);
    void defaultControlCallBack(Ref* sender, ControlEvent event);

protected:
    void clearLines();
    // What would run into its neighbour on the right, or off the page, becomes smaller.
    void shrinkToFit();
    // Another page in this one's place. Null: this one stays.
    void giveWayTo(Node* page);
    // The battle's menu in this page's place, as "もどる" does it.
    void returnMainDebugLayer();

    static constexpr int kPageZOrder = 99999;
    static constexpr float kButtonSize = 42;

    std::vector<std::string> colorNames;  // by attribute, as pictures have them
    engine::Menu* menu = nullptr;
    engine::DrawNode* drawNode = nullptr;

private:
    template <class T>
    T* place(T* node, Vec2 position);

    std::vector<RefPtr<Node>> nodes;
};
