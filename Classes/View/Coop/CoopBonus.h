#pragma once

namespace Drelm::Framework::UI {
class UILayer;
}

// The balloon that tells how many common battles still bring more today.
void showBonusBalloon(Drelm::Framework::UI::UILayer* layout);
