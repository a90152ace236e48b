#pragma once

#include "platform/engine/node/Layer.h"

#include <functional>
#include <string>
#include <vector>

namespace Drelm::Framework::UI {
class UILayer;
}

// A button that shows what is chosen; a tap opens all choices above it. One layout serves them all: the
// button "switcher_button", and a node for each choice, of which one shows.
class ChoiceSwitcher : public engine::Layer {
public:
    void setEnabled(bool enabled);
    void setSwitchCallback(std::function<void()> function) { callback = std::move(function); }
    void showButtons();
    void save(const std::string& key) const;

protected:
    struct Choice {
        const char* node;
        int value;
    };
    using UILayer = Drelm::Framework::UI::UILayer;

    // The choices in their order from the top, `columns` in a row.
    bool init(const char* layoutFile, std::vector<Choice> choices, int columns);
    int getValue() const { return value; }
    void setValue(int chosen);  // one that isn't among the choices shows as the first
    static int load(const std::string& key, int ifNone);
    virtual bool isOpen(int /*choice*/) const { return true; }  // the others show their node "grayout"

private:
    class OverlayLayer;

    void showOnly(UILayer* of, int chosen) const;
    void addChoice(OverlayLayer* overlay, const Choice& choice, const Vec2& place);

    const char* file = nullptr;
    std::vector<Choice> choices;
    int columns = 1, value = 0;
    UILayer* layout = nullptr;
    std::function<void()> callback;
};
