#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/node/Node.h"

#include <string>
#include <vector>

class Block;
namespace engine {
class DrawNode;
class Label;
}  // namespace engine

// Writes on the panels what the flags of the board's debug page ask for: numbers, sizes of crash panels, ice,
// and how far bombs reach.
class DebugPanelMarks : public engine::Node {
public:
    bool init() override;
    void refresh();  // each frame

private:
    std::string textFor(const Block& block) const;
    void drawReach(const Block& block);

    std::vector<engine::Label*> labels;  // children, in use from the front
    engine::DrawNode* reach = nullptr;
};
