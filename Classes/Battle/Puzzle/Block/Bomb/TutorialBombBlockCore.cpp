/*
 * Tints four named parts of the bomb layer half dark, or back to white, which shows their own
 * colours; missing parts are skipped.
 */
#include "Classes/Battle/Puzzle/Block/Bomb/TutorialBombBlockCore.h"

void TutorialBombBlockCore::setGrayout(bool on) {
    if (!bombLayer) return;
    const engine::Color3B shade = on ? engine::Color3B{128, 128, 128} : engine::Color3B{255, 255, 255};
    for (const char* name :
         {"thumb", "bgi_PuzzleBomb_under", "bgi_PuzzleBomb_top01", "bgi_PuzzleBomb_top02"}) {
        if (Node* part = bombLayer->GetUIComponentAtAll(name)) part->setColor(shade);
    }
}
