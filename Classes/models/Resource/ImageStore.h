#pragma once

#include <set>
#include <string>
#include <vector>

// Knows where each picture, sound and movie of the game lies on the device.
//
// What is downloaded lies under "images/" in the caches folder, whether it is there already or not. Names
// that begin with "00_common/" came with the application.
class ImageStore {
public:
    // Of drops: 0 white, 1 silver, 2 gold, 3 rainbow ...
    using EggColor = int;

    // The still picture first; then, for the one animated unit, the frames.
    static std::vector<std::string> getUnitImagePath(int unitId);
    static std::string getUnitThumbImagePath(int unitId);
    static std::string getUnitCutinImagePath(int unitId);
    static std::string getUnitFeverImage(int unitId);  // a picture that says "no image" until it is there
    static std::string getSkinImagePath(int skinId);
    static std::string getSkinThumbImagePath(int skinId);
    static std::string getSkinCutinImagePath(int skinId);
    static std::string getBackgroundImagePath(int number);
    static std::string getBackgroundImagePath(const std::string& name);  // with its extension
    static std::string getImagePath(const std::string& name);            // banners, icons and all else
    static std::string getEggImage(EggColor color);

    static std::string getNormalBattleBgmPath(int number);
    static std::string getBossBattleBgmPath(int number);
    static std::string getBossLastBattleBgmPath(int number);
    static std::string getSoundEffectPath(const std::string& name);
    // "" unless the piece is there; ".cks" may be left out.
    static std::string getBattleBgm(const std::string& name);

    static std::string getLwfPath(const std::string& name);
    static std::string getLwfImagePath(const std::string& name);
    static std::string getLwfImageFolderPath();  // movies look for their pictures from here

    // The downloaded copy of a name when there is one, else the name when it is packaged. Otherwise a picture
    // that says "no image"; the second gives "".
    static std::string getFilePathWithCheckDownloaded(const std::string& name);
    static std::string getParticularFilePathWithCheckDownloaded(const std::string& name);

    // What is worth having on the device, as paths of files and folders. Each call asks the databases anew.
    static std::set<std::string> getPriorResources();        // thumbnails of the player's units
    static std::set<std::string> getTutorialResources();     // all that is shown until the tutorial is over
    static std::set<std::string> getValidBGMs();             // music of quests that can be played now
    static std::set<std::string> getUnnecessaryResources();  // pictures of events that are over
};
