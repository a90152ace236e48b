// Where everything lies; the getters are in ImageGetters.cpp, the sprites in UnitPictures.cpp.
#include "Classes/models/Resource/ImageStore.h"

#include "libs/Quorvane/Resource/DownloadedFiles.h"
#include "libs/Quorvane/Storage/Path.h"
#include "libs/Quorvane/Text/Number.h"

using Quorvane::DownloadedFiles;
using Quorvane::Number;
using Quorvane::Path;

namespace {

// The frames are numbered from 1, so the list for this unit has 1 + 15 = 16 paths.
constexpr int kAnimatedUnit = 1567, kAnimatedUnitFrames = 15;

// Builds the path without looking at the disk. The patterns passed here must stay the same as
// those in the getters, or the lists would name files that the getters neither look for nor store.
std::string localPath(int number, const char* pattern) {
    return DownloadedFiles::pathOf(Number::format(number, pattern));
}

}  // namespace

std::vector<std::string> ImageStore::getUnitImagePath(int unitId) {
    // The still picture has to stay at the front, as the tutorial's list takes only the first
    // path.
    std::vector<std::string> paths = {localPath(unitId, "Units/Unit%04d.png")};
    if (unitId != kAnimatedUnit) return paths;
    for (int frame = 1; frame <= kAnimatedUnitFrames; ++frame) {
        // Runs from "Units/Unit1567_01.png" to "Units/Unit1567_15.png", with two digits for the
        // frame.
        paths.push_back(DownloadedFiles::pathOf(Number::format(unitId, frame, "Units/Unit%04d_%02d.png")));
    }
    return paths;
}

std::string ImageStore::getUnitThumbImagePath(int unitId) {
    return localPath(unitId, "Units/UnitThumb%04d.png");
}

std::string ImageStore::getUnitCutinImagePath(int unitId) {
    return localPath(unitId, "Units/UnitCutin%04d.png");
}

std::string ImageStore::getSkinImagePath(int skinId) {
    return localPath(skinId, "Units/UnitSkin%d.png");
}

std::string ImageStore::getSkinThumbImagePath(int skinId) {
    return localPath(skinId, "Units/UnitSkinThumb%d.png");
}

std::string ImageStore::getSkinCutinImagePath(int skinId) {
    return localPath(skinId, "Units/UnitSkinCutin%d.png");
}

std::string ImageStore::getBackgroundImagePath(int number) {
    return localPath(number, "Background/Background%04d.png");
}

// An empty name gives the packaged picture, since joining it would name the whole folder. No
// extension is added here, unlike in getBackgroundImage.
std::string ImageStore::getBackgroundImagePath(const std::string& name) {
    return name.empty() ? "00_common/noimage_bg.png"
                        : DownloadedFiles::pathOf(Path::combine("Background", name));
}

std::string ImageStore::getImagePath(const std::string& name) {
    return name.empty() ? DownloadedFiles::noImage : DownloadedFiles::pathOf(Path::combine("Others", name));
}

std::string ImageStore::getEggImage(EggColor color) {
    // The position in the table is the value of the EggColor, so a new colour needs its icon at
    // the matching place. Several colours share an icon, and the mix of "Egg" and "egg" belongs to
    // the file names.
    static constexpr const char* kIcons[] = {
        "ico_Egg_white",        "ico_Egg_silver",      "ico_Egg_gold",        "ico_egg_rainbow",
        "ico_Egg_zozorodoz",    "ico_egg_diamond",     "ico_Egg_material",    "ico_Egg_null",
        "ico_egg_rainbow",      "ico_egg_rainbow",     "ico_Egg_unique",      "ico_accessor_white",
        "ico_accessor_bronze",  "ico_accessor_silver", "ico_accessor_gold",   "ico_accessor_rainbow",
        "ico_itemdrop_white",   "ico_itemdrop_bronze", "ico_itemdrop_silver", "ico_itemdrop_gold",
        "ico_itemdrop_rainbow",
    };
    // As an unsigned number a negative value becomes huge, so one comparison catches both ends.
    // With 21 icons, 20 is the last valid index; 21 or -1 gives the first icon.
    auto index = static_cast<std::size_t>(color);
    return std::string("00_common/") + kIcons[index < std::size(kIcons) ? index : 0] + ".png";
}

std::string ImageStore::getNormalBattleBgmPath(int number) {
    return localPath(number, "BGM/BattleNormal%04d.cks");
}

std::string ImageStore::getBossBattleBgmPath(int number) {
    return localPath(number, "BGM/BattleBoss%04d.cks");
}

std::string ImageStore::getBossLastBattleBgmPath(int number) {
    return localPath(number, "BGM/BattleBossLast%04d.cks");
}

// Gives "" for an empty name, so that the folder itself is never taken for a sound.
std::string ImageStore::getSoundEffectPath(const std::string& name) {
    return name.empty() ? "" : DownloadedFiles::pathOf(Path::combine("BGM", name));
}

std::string ImageStore::getLwfPath(const std::string& name) {
    return name.empty() ? "" : DownloadedFiles::pathOf(name);
}

// Differs from getLwfPath only for an empty name: a picture can be replaced by the "no image" one,
// a movie can't.
std::string ImageStore::getLwfImagePath(const std::string& name) {
    return name.empty() ? DownloadedFiles::noImage : DownloadedFiles::pathOf(name);
}

std::string ImageStore::getLwfImageFolderPath() {
    return DownloadedFiles::pathOf("");
}

std::string ImageStore::getFilePathWithCheckDownloaded(const std::string& name) {
    // An empty result covers both an empty name and one found neither among the downloads nor in
    // the package, so the next line handles the two alike.
    std::string path = name.empty() ? "" : DownloadedFiles::findOrPackaged(name);
    return path.empty() ? DownloadedFiles::noImage : path;
}

// Passes the result on as it is, so the caller must be ready for "".
std::string ImageStore::getParticularFilePathWithCheckDownloaded(const std::string& name) {
    return DownloadedFiles::findOrPackaged(name);
}
