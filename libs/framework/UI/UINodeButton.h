#pragma once

#include "libs/framework/UI/TouchButton.h"

namespace Drelm::Framework::UI::Component {

// A button that shows whatever its children show. It has to have a size.
class UINodeButton : public TouchButton<engine::Node> {
public:
    static UINodeButton* Create();

    // Goes to each child; the button keeps its own.
    void setOpacity(std::uint8_t value) override;
};

}  // namespace Drelm::Framework::UI::Component
