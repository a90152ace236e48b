#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/node/Node.h"

#include <string>
#include <vector>

namespace Quorvane {
class ScrollBar;
class ScrollView;
}  // namespace Quorvane

namespace Battle {

// What was said, the newest on top, to scroll through.
class LogList : public Node {
public:
    struct Entry {
        std::string text, speaker;  // without a speaker only the text
    };
    static constexpr float kWidth = 530, kBottom = 20;
    static float heightIn(Size window) { return window.height / 2 + 270; }

    // `hasMarkup`: of the texts, see MultiColorLabel. `textSize`: the newest's; the others are a little
    // smaller.
    static LogList* create(Size window, float textSize, bool hasMarkup);
    // Oldest first.
    void show(const std::vector<Entry>& list);
    void setFixedPriority(int priority);  // 0: as the scene draws it

private:
    float add(const Entry& entry, bool isNewest, float y);
    Node* makeText(const std::string& text, float size) const;

    Quorvane::ScrollView* scrollView = nullptr;
    Quorvane::ScrollBar* scrollBar = nullptr;
    Node* entries = nullptr;
    float textSize = 0;
    bool hasMarkup = false;
};

}  // namespace Battle
