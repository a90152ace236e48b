#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/node/Node.h"

#include <string>

namespace Drelm::Framework::UI {
class UILayer;
}
namespace engine {
class Label;
}

// The red mark on a corner: a number or "!". It shows whatever number it is given; whoever wants none for 0
// hides it.
class Badge : public Node {
public:
    static Badge* create();
    bool init() override;
    void onEnter() override;

    virtual void showCount(int count);
    virtual void showExclamation();
    virtual void hide();

protected:
    bool init(const std::string& layoutFile);

    Drelm::Framework::UI::UILayer* layout = nullptr;

private:
    engine::Label *countLabel = nullptr, *messageLabel = nullptr;
};

// The same in a balloon.
class BalloonBadge : public Badge {
public:
    static BalloonBadge* create();
    bool init() override;
};

// A picture in place of number and "!".
class CustomBadge : public Badge {
public:
    static CustomBadge* create(const std::string& pictureFile);
    virtual bool init(const std::string& pictureFile);
};

// A pulsing picture that shows newcomers where to tap.
class BeginnerBadge {
public:
    enum Position { TopRight, TopLeft };

    // One at most on a node.
    static void addTo(Node* node, Position position);
    static void removeFrom(Node* node);
};
