#pragma once

#include <memory>
#include <string>

namespace engine {

class SpriteFrame;
class Texture;

// Frames by name, from sprite sheets. Loading a sheet again costs nothing; a name already present stays.
class SpriteFrameCache {
public:
    static SpriteFrameCache* getInstance();

    void addSpriteFramesWithFile(const std::string& plist);
    void addSpriteFramesWithFile(const std::string& plist, const std::string& texturePath);
    void addSpriteFrame(SpriteFrame* frame, const std::string& name);
    SpriteFrame* getSpriteFrameByName(const std::string& name) const;  // null when absent
    void removeSpriteFrameByName(const std::string& name);
    void removeSpriteFrames();
    void removeSpriteFramesFromFile(const std::string& plist);

private:
    SpriteFrameCache();

    struct State;
    std::unique_ptr<State> state;
};

}  // namespace engine
