#pragma once

#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/Names.h"
#include "platform/engine/base/Vector.h"
#include "platform/engine/node/Layer.h"

#include <functional>

class FriendModel;
namespace Drelm::Framework::UI {
class UILayer;
}

// Tells after a login who has borrowed the player's unit, and what that was worth.
//
// Stand-in: it counts them, but doesn't list them yet.
class HelpResultDialogLayer : public engine::ColorLayer, public Drelm::Framework::UI::IUIInputDelegate {
public:
    using Completion = std::function<void()>;

    // Null when there is no dialog; nobody is called then.
    static HelpResultDialogLayer* showDialog(const Vector<FriendModel*>& helpers, const Completion& done);
    bool init(const Vector<FriendModel*>& helpers, const Completion& done);
    void onEnter() override;
    void OnTouchEnded(Touch* touch, Node* node) override;

private:
    Drelm::Framework::UI::UILayer* layout = nullptr;
    Completion completion;
};
