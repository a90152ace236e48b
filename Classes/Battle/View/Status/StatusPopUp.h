#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/node/Layer.h"

#include <optional>
#include <string>
#include <vector>

namespace Drelm::Framework::UI {
class UILayer;
}
namespace Quorvane {
class ScrollView;
}

namespace Battle {

// What there is to know of a fighter, while a finger holds it: panels one below the other, which the same
// finger scrolls. It is filled once and forgets the fighter. `close`: it leaves by itself.
class StatusPopUp : public engine::Layer {
public:
    using UILayer = Drelm::Framework::UI::UILayer;

    float getLayerHeight() const;
    void scroll(float distance);
    void close();

protected:
    // Null without the file.
    UILayer* readFrame(const char* file, int color, const std::string& name, float nameWidth);
    // `anchor`: where in the frame. The scroll bar hangs from the finger (in the world), or else stands
    // beside the contents.
    void showContents(Node* anchor, Node* contents, std::optional<Vec2> finger);

    static UILayer* readPart(const char* name);  // "BattleStatus_Label"
    static void setText(UILayer* layer, const char* name, const std::string& text);
    static void show(UILayer* layer, const char* name, bool on);
    // The fighter's, also when it still has to be downloaded.
    static void showCutin(UILayer* panel, const std::string& picture);
    static void centre(Node* panel, Vec2 place);
    static Node* stack(const std::vector<Node*>& panels, float width, float margin = 0);  // below the last
    // A value and what statuses add: blue when it is raised, red when it is lowered.
    static void showValue(UILayer* layer, const std::string& label, const std::string& plusLabel,
                          long long base, long long bonus);
    static void tint(UILayer* layer, const std::string& label, const engine::Color3B& color);
    static std::string joinTribes(const class CharacterNode& fighter);

private:
    void open(std::optional<Vec2> finger);
    void placeKnob();

    UILayer* frame = nullptr;
    RefPtr<UILayer> track, knob;
    Quorvane::ScrollView* view = nullptr;
    float scrollRatio = 0;
};

}  // namespace Battle
