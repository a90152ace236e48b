#pragma once

#include "platform/engine/base/Ref.h"

#include <string>

namespace engine {

// A counted text. Layout timelines pass one as the sender of their named events.
class TextObject : public Ref {
public:
    explicit TextObject(std::string text) : text(std::move(text)) {}
    static TextObject* create(std::string text) {
        return static_cast<TextObject*>((new TextObject(std::move(text)))->autorelease());
    }
    const std::string& getString() const { return text; }

private:
    std::string text;
};

}  // namespace engine
