#pragma once

#include "platform/engine/drawing/Sprite.h"

#include <string>

namespace Quorvane {

// A sprite whose picture lies on a web server. Until it is there, and when it never comes, it shows the
// placeholder.
class AsyncSprite : public engine::Sprite {
public:
    static AsyncSprite* create() { return create("", "", ""); }
    static AsyncSprite* create(const std::string& placeholder) { return create("", "", placeholder); }
    // The picture is kept under the key, and loaded again when its address changes. "" stands for none.
    static AsyncSprite* create(const std::string& key, const std::string& url,
                               const std::string& placeholder);

    virtual bool init(const std::string& key, const std::string& url, const std::string& placeholder);
    void asyncLoadImage(const std::string& key, const std::string& url);
    void reloadImage(const std::string& key, const std::string& url, const std::string& placeholder);

private:
    bool init() override;  // ends the program: a sprite is made by `create`
};

}  // namespace Quorvane
