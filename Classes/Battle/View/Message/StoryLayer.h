#pragma once

#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/node/Layer.h"

#include <functional>

namespace Battle {

// A story told in the middle of a battle.
class StoryLayer : public engine::Layer {
public:
    static StoryLayer* create(int groupId, int storyId) { return engine::make<StoryLayer>(); }

    // No story is there to be read yet: it is over in the next frame.
    virtual void onStorySkillStart(std::function<void()> finished) {
        runAction(engine::Sequence::create(engine::CallFunc::create(std::move(finished)),
                                           engine::RemoveSelf::create()));
    }
};

}  // namespace Battle
