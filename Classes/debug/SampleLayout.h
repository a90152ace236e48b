#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/layout/LayoutHooks.h"

#include <functional>
#include <map>
#include <string>

namespace engine {
class AnimationManager;
}

// A layout file for a debug scene: its nodes by name, its timelines, and taps on its nodes.
class SampleLayout : private engine::LayoutMemberAssigner {
public:
    SampleLayout(const std::string& file, const Size& parentSize);
    ~SampleLayout() override;
    SampleLayout(const SampleLayout&) = delete;
    SampleLayout& operator=(const SampleLayout&) = delete;

    Node* root() const { return rootNode; }
    engine::AnimationManager& timelines() const { return *manager; }
    template <class T = Node>
    T* find(const std::string& name) const {
        auto found = nodes.find(name);
        return found == nodes.end() ? nullptr : dynamic_cast<T*>(found->second);
    }
    void setText(const std::string& label, const std::string& text) const;
    void setPicture(const std::string& sprite, const std::string& file) const;

    // The node shrinks a little while it is pressed.
    void onTap(const std::string& name, std::function<void()> action) const;

private:
    bool assignMember(Ref* target, const char* name, Node* node) override;

    RefPtr<Node> rootNode;
    RefPtr<engine::AnimationManager> manager;
    std::map<std::string, Node*> nodes;
};
