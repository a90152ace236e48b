#pragma once

#include "libs/framework/UI/UILayer.h"
#include "platform/engine/node/Layer.h"

#include <functional>
#include <map>
#include <string>
#include <vector>

class ChatStampModel;

// The stamps that players send each other in a room, by subjects. It stays open for more of them.
class StampWindow : public engine::ColorLayer {
public:
    using Chosen = std::function<void(const std::string& file)>;

    static StampWindow* create(Chosen chosen);
    bool init(Chosen chosen);
    void open(Node* screen);
    void close();
    void onKeyReleased(engine::KeyCode key, engine::Event*) override {
        if (key == engine::KeyCode::back) close();
    }
    // What a stamp says, if anything.
    void speak(const std::string& file) const;

private:
    void showTab(std::size_t index);
    void onTouchEnded(engine::Touch* touch, engine::Event*) override;
    void loadVoices() const;

    Drelm::Framework::UI::UILayer* layout = nullptr;
    Chosen chosen;
    std::vector<std::string> tabs;
    std::size_t shownTab = 0;
    std::vector<std::string> files;  // of the tab that is shown
    std::map<std::string, std::string> voices;
    bool isOpen = false;
};
