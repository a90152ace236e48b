/*
 * Turns the status's values into what the display needs: "index" into an image path and the word
 * in "option" into a way of switching.
 */
#include "Classes/Battle/Common/Status/Look/SetBackgroundStatusNode.h"

#include "Classes/models/Resource/ImageStore.h"

namespace Battle {

std::string SetBackgroundStatusNode::getBgPath() const {
    return ImageStore::getBackgroundImage(number("index"));
}

int SetBackgroundStatusNode::getSwitchingMode() const {
    static constexpr std::pair<const char*, int> kModes[] = {{"cross_fade", CrossFade},
                                                             {"move_left", SlideLeft},
                                                             {"move_right", SlideRight},
                                                             {"go_front", ZoomIn},
                                                             {"go_back", ZoomOut}};
    // The words must match exactly, so "move_left" gives SlideLeft (2), while an empty or unknown
    // word falls through to AtOnce (0).
    for (auto [word, mode] : kModes) {
        if (text("option") == word) return mode;
    }
    return AtOnce;
}

}  // namespace Battle
