#pragma once

#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/Names.h"
#include "platform/engine/node/Layer.h"

#include <functional>

class GiftItemModel;
namespace Drelm::Framework::UI {
class UILayer;
}

// Shows one reward with its name until the player closes it.
class RewardDialogLayer : public engine::Layer, public Drelm::Framework::UI::IUIInputDelegate {
public:
    // Null when there is no dialog; nobody is called then.
    static RewardDialogLayer* show(GiftItemModel* reward, std::function<void()> onClosed);
    bool init(GiftItemModel* reward, std::function<void()> onClosed);
    void onKeyReleased(engine::KeyCode key, Event* event) override;
    void OnTouchEnded(Touch* touch, Node* node) override;
    void close();

private:
    void closed();

    Drelm::Framework::UI::UILayer* layout = nullptr;
    std::function<void()> closeCallback;
    bool isClosing = false;
};
