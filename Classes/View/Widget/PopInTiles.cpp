/*
 * Shrinks the named tiles to nothing, then lets each grow slightly too large and settle, with
 * staggered starts, and runs a final action on the screen afterwards.
 */
#include "Classes/View/Widget/PopInTiles.h"

#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/TimedActions.h"

using engine::DelayTime;
using engine::ScaleTo;
using engine::Sequence;

void popInTiles(Node* screen, Drelm::Framework::UI::UILayer* layout, const std::vector<std::string>& tiles,
                float delay, engine::Action* done) {
    constexpr float kStep = 0.04f, kGrowth = 0.12f;
    screen->setScale(1);
    for (const std::string& name : tiles) {
        Node* tile = layout->getOptionalComponent(name);
        if (!tile) continue;
        tile->setScale(0);
        tile->runAction(Sequence::create(DelayTime::create(delay), ScaleTo::create(kGrowth, 1.1f),
                                         ScaleTo::create(kStep, 1)));
        delay += kStep;
    }
    // After the loop delay is one step past the last start, so adding the growth time lands on the
    // end of the last tile. Three tiles from 0 start at 0, 0.04 and 0.08, and done runs at 0.24.
    screen->runAction(Sequence::create(DelayTime::create(delay + kGrowth), done));
}
