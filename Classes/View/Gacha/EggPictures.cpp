/*
 * Turns an egg's colour number into the file or frame names of its two halves; layouts and movies
 * share one table of colour words and differ in the affixes and in the word for Special.
 */
#include "Classes/View/Gacha/EggPictures.h"

#include "Classes/models/Unit/EggColor.h"

namespace {

std::string nameOf(int color) {
    switch (static_cast<EggColor>(color)) {
        case EggColor::White:
            return "r1";
        case EggColor::Silver:
            return "r3";
        case EggColor::Gold:
            return "r4";
        case EggColor::Diamond:
            return "diamond";
        case EggColor::Material:
            return "material";
        case EggColor::None:
            return "null";
        case EggColor::Unique:
            return "unique";
        default:
            // Special ends up here too, as would a number outside the enum, so both builders test
            // for Special before they ask.
            return "r5";
    }
}

bool isSpecial(int color) {
    return static_cast<EggColor>(color) == EggColor::Special;
}

}  // namespace

EggPictures EggPictures::inLayout(int color) {
    const std::string name = "egg_" + (isSpecial(color) ? "pre_60-65" : nameOf(color));
    return {name + "_up.png", name + "_down.png"};
}

EggPictures EggPictures::inMovie(int color) {
    const std::string name = (isSpecial(color) ? "zozorodoz" : nameOf(color)) + ".png";
    return {"common_egg_up_" + name, "common_egg_down_" + name};
}
