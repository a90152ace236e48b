#pragma once

#include <functional>
#include <set>
#include <string>
#include <vector>

enum class EggColor;
namespace engine {
class Sprite;
}
namespace Quorvane {
class QuorSprite;
}

// Knows where each picture, sound and movie of the game lies on the device, and fetches what is missing. Main
// thread, but for the two getters that wait.
//
// What is downloaded lies under "images/" in the caches folder, whether it is there already or not. Names
// that begin with "00_common/" came with the application.
class ImageStore {
public:
    using Callback = std::function<void()>;
    using PathCallback = std::function<void(const std::string& path)>;

    // WHERE A FILE LIES, whether it is there or not.

    // The still picture first; then, for the one animated unit, the frames.
    static std::vector<std::string> getUnitImagePath(int unitId);
    static std::string getUnitThumbImagePath(int unitId);
    static std::string getUnitCutinImagePath(int unitId);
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

    static std::string getLwfPath(const std::string& name);
    static std::string getLwfImagePath(const std::string& name);  // nobody calls it yet
    static std::string getLwfImageFolderPath();                   // movies look for their pictures from here

    // The downloaded copy of a name when there is one, else the name when it is packaged. Otherwise a picture
    // that says "no image"; the second gives "".
    static std::string getFilePathWithCheckDownloaded(const std::string& name);
    static std::string getParticularFilePathWithCheckDownloaded(const std::string& name);

    // WHAT A SCREEN WANTS TO SHOW OR PLAY. These return at once. A missing file is fetched meanwhile, and a
    // ResourceDownloadedEvent tells of the path when that is over, well or not; QuorSprite and AudioManager
    // wait for it by themselves. What the content server doesn't have may have come with the application;
    // else there is a picture that says so, or "" for a sound or movie.

    static std::string getImage(const std::string& name);
    static std::string getUnitImage(int unitId);
    static std::string getSkinImage(int skinId);
    static std::string getUnitThumbImage(int unitId);
    static std::string getSkinThumbImage(int skinId);
    static std::string getUnitCutinImage(int unitId);
    static std::string getSkinCutinImage(int skinId);
    static std::string getUnitFeverImage(int unitId);
    static std::string getEnemyCutinImage(int enemyId);
    static std::string getUnitLargeImage(const std::string& name);  // "" when it can't be had
    static std::string getBackgroundImage(int number);
    static std::string getBackgroundImage(const std::string& name);  // ".png" may be left out
    static std::string getDialogImage(const std::string& name);      // of an event's notice
    static std::string getLwfImage(const std::string& name);
    static std::string getLwf(const std::string& name);
    static std::string getLwfWithImage(const std::string& name);  // with all pictures of its folder

    static std::string getNormalBattleBgm(int number);
    static std::string getBossBattleBgm(int number);
    static std::string getBossLastBattleBgm(int number);
    static std::string getBattleBgm(const std::string& name);  // ".cks" may be left out

    // The same for callers that want to hear of their own file alone: once, at once when it is there.
    static std::string getUnitImage(int unitId, int frame, const Callback& callback);
    static std::string getHumptyImageWithCallback(const std::string& name, const PathCallback& callback);
    static std::string getGachaImageWithCallback(const std::string& name, const PathCallback& callback);
    static std::string getSoundEffect(const std::string& name, const PathCallback& callback = nullptr);
    static std::string getBackgroundParticle(int questId, const PathCallback& callback);
    static std::string getTunePath(const std::string& name, const PathCallback& callback);

    // These wait for the file, so never call them on the main thread while it can still be missing.
    static std::string getUnitImageSync(int unitId);       // nobody calls it yet
    static std::string getUnitThumbImageSync(int unitId);  // nobody calls it yet

    // Fetch a file whatever lies there.
    static void asyncDownloadImage(const std::string& path, const std::string& url, int size,
                                   const std::string& fallbackPath);
    static void asyncDownloadFile(const std::string& path, const std::string& url, int size,
                                  const std::string& fallbackPath);

    // SPRITES with the picture of a unit or skin, as large as usual whatever the picture's resolution: for
    // that, a sprite in a parent gets a node of its own around it. One unit moves when `animate` is set.

    static void applyUnitImage(engine::Sprite* sprite, int unitId, bool animate);
    static void applyUnitImage(Quorvane::QuorSprite* sprite, int unitId, bool animate,
                               const Callback& callback = nullptr);
    static void applySkinImage(engine::Sprite* sprite, int skinId);
    static void applySkinImage(Quorvane::QuorSprite* sprite, int skinId, const Callback& callback = nullptr);
    static Quorvane::QuorSprite* createCharacterSprite(int unitId, bool animate);
    static Quorvane::QuorSprite* createSkinSprite(int skinId);
    static void applyAnimation(engine::Sprite* sprite, int unitId);

    // WHAT IS WORTH HAVING on the device, as paths of files and folders. Each call asks the databases anew.
    static std::set<std::string> getPriorResources();        // thumbnails of the player's units
    static std::set<std::string> getTutorialResources();     // all that is shown until the tutorial is over
    static std::set<std::string> getValidBGMs();             // music of quests that can be played now
    static std::set<std::string> getUnnecessaryResources();  // pictures of events that are over
};
