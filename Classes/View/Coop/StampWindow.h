#pragma once

#include "libs/framework/UI/UILayer.h"
#include "platform/engine/node/Layer.h"

#include <functional>
#include <map>
#include <string>
#include <vector>

namespace Quorvane {
class TabView;
}

// The stamps that players send each other in a room: a page for each subject, beside each other. It stays
// open for more of them.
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
    using UILayer = Drelm::Framework::UI::UILayer;

    UILayer* readPage(const std::string& tab);
    void showTabs(const std::vector<std::string>& tabs);
    void setPagesShown(bool on);
    void onTouchEnded(engine::Touch* touch, engine::Event*) override;
    void loadVoices() const;

    UILayer* layout = nullptr;  // the frame around the pages
    std::vector<UILayer*> pages;
    std::vector<Node*> markers;  // of the tabs
    Quorvane::TabView* stampTabView = nullptr;
    Chosen chosen;
    std::map<std::string, std::string> stampVoices;
    bool isOpen = false;
};
