#pragma once

#include "libs/framework/UI/IUILayerDelegate.h"
#include "platform/engine/base/Vector.h"
#include "platform/engine/node/Layer.h"

#include <string>

class SerifModel;
class UnitModel;
namespace Drelm::Framework::UI {
class UILayer;
}

namespace Battle {

// A unit says one of its lines: a balloon with its words, and its voice. It stays until somebody ends it.
class SerifCutinLayer : public engine::Layer, public Drelm::Framework::UI::IUILayerDelegate {
public:
    void startCutinAnimation(UnitModel* unit, const engine::Vector<SerifModel*>& lines);
    // False while the balloon is still on its way: then nothing happens.
    bool finishCutinAnimation();
    void stopVoice();

    void OnEventCallback(Node* layer, const std::string& event) override;

private:
    void setSerif(const engine::Vector<SerifModel*>& lines);
    void loudShout();

    std::string voice;
    Drelm::Framework::UI::UILayer* popup = nullptr;
    bool isReady = false;
};

}  // namespace Battle
