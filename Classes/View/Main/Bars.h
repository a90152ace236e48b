#pragma once

#include "Classes/View/Main/Footer.h"

#include <string>

// How the three bars around a screen look while it is on the stage. A screen says so at each `onEnter`, since
// another one has changed them:
//
//     Bars{Footer::Quest, "SELECT_STAGE", caption}.show();
//
// Header and footer are shown, the caption bar if there is a caption. Its back button leads back.
struct Bars {
    Footer::FooterButtons tab = Footer::None;  // the one that is lit
    std::string tips{};                        // a key of the section "tips", or the text itself
    std::string caption{};                     // "": no caption bar
    bool canGoBack = true;
    float marqueeWidth = 0;  // above 0 the caption runs through a window of that width

    // Nothing without a main scene, as in battles.
    void show() const;
    // The caption alone, where the header else is, with the way back.
    static void showRaised(const std::string& caption);
    // For a screen that needs the whole window.
    static void hide();
};
