#pragma once

#include <functional>
#include <string>

namespace Drelm::Framework::UI {

class UILayer;

// Plays a timeline and calls back exactly once, never inside this call: when the timeline ends, when the
// layer leaves the scene or goes before that, or in the next frame when there is no layer or no such
// timeline. So whoever waits for it never waits for ever. Takes the layer's timeline-end callback.
//
// The function may outlive its caller: what it uses must still be there. Panels' cores have a playTimeline of
// their own that sees to it.
void playTimelineThen(UILayer* layer, const std::string& timeline, std::function<void()> done);

}  // namespace Drelm::Framework::UI
