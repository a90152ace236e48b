#pragma once

#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/node/Layer.h"

#include <functional>
#include <memory>
#include <string>

namespace Drelm::Framework::UI {
class UILayer;
}
class MissionModel;

// What a mission has given, over its screen and gone with it. The function runs once the player has closed it.
class MissionRewardDialog : public engine::Layer, public Drelm::Framework::UI::IUIInputDelegate {
public:
    static MissionRewardDialog* show(Node* screen, const std::string& layoutFile, MissionModel* mission,
                                     std::function<void()> closed);
    bool init(const std::string& layoutFile, MissionModel* mission, std::function<void()> closed);
    void onKeyReleased(engine::KeyCode code, Event* event) override;
    void OnTouchEnded(Touch* touch, Node* node) override;

private:
    void close();

    Drelm::Framework::UI::UILayer* layout = nullptr;
    std::function<void()> closed;
    std::shared_ptr<void> touches;
};
