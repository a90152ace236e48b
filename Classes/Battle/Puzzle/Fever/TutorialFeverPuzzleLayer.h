#pragma once

#include "Classes/Battle/Puzzle/Fever/FeverPuzzleLayer.h"
#include "platform/engine/base/WeakPtr.h"

// The fever's board in the guided battle: over it stands what to do.
class TutorialFeverPuzzleLayer : public FeverPuzzleLayer {
public:
    ~TutorialFeverPuzzleLayer() override;
    bool init() override;
    void onFeverEnd() override;

private:
    void start();

    engine::WeakPtr<Drelm::Framework::UI::UILayer> feverTutorialLayer;  // on the running scene
};
