#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/base/Vector.h"

#include <string>
#include <vector>

// One file that the content server delivers: where it comes from and how large it is. The main database lists
// them all by short path, the file's name with its folder: "Units/Unit0001.png". Pictures of units may have a
// second version in high resolution; a record tells of the one that the player chose.
class DownloadResourceModel : public Quorvane::ModelBase {
public:
    static DownloadResourceModel* create();
    // The file of a short path, of a unit's picture, of a skin's; null when the list lacks it.
    static DownloadResourceModel* create(const std::string& shortPath);
    static DownloadResourceModel* create(int unitId);
    static DownloadResourceModel* createFromSkinId(int skinId);
    static engine::Vector<DownloadResourceModel*> getResources();
    // All files for an empty path.
    static engine::Vector<DownloadResourceModel*> selectValues(const std::string& shortPath);
    static engine::Vector<DownloadResourceModel*> getHighResolutionAvailables();

    // Where the file lies on the device; in a record for `insert` the short path.
    const std::string& getPath() const { return path; }
    void setPath(const std::string& text) { path = text; }
    const std::string& getUrl() const { return url; }
    void setUrl(const std::string& text) { url = text; }
    // Where the resolution comes from that the player didn't choose; empty when there is only one.
    const std::string& getOtherUrl() const { return otherUrl; }
    int getSize() const { return size; }
    void setSize(int bytes) { size = bytes; }
    bool isHighResolutionAvailable() const { return highResolutionAvailable; }
    void setHighResolutionAvailable(bool value) { highResolutionAvailable = value; }
    bool shouldUseHighResolution() const { return useHighResolution; }
    void setUseHighResolution(bool value) { useHighResolution = value; }
    bool isDownloaded() const { return downloaded; }
    void setDownloaded(bool value) { downloaded = value; }
    // The server listed the file and didn't have it when it was fetched.
    bool isWithdrawn() const { return withdrawn; }

    // Keeps the player's choice and whether the file is there. For records that were selected.
    bool save();

    // What counts for files that the player made no choice for. False also ends all choices of single files.
    static bool shouldUseHighResolutionByDefault();
    static void setUseHighResolutionByDefault(bool value);

    // In bytes, of the files that come in both resolutions.
    static long long getHighResolutionDownloadSize();
    static long long getNormalResolutionDownloadSize();
    // Whether the list has lost its sizes: ask the server for them again.
    static bool needRecover();

    // Each stops at the first hundred that can't be written and answers false; those before it stay.
    static bool insert(const engine::Vector<DownloadResourceModel*>& models);
    static bool insertForHighResolution(const engine::Vector<DownloadResourceModel*>& models);
    static bool completeDownload(const std::vector<std::string>& paths);
    static bool makeUndownloaded(const std::vector<std::string>& paths);
    static bool makeWithdrawn(const std::vector<std::string>& paths);
    static bool makeUseHighResolution(const std::vector<int>& unitIds);

    // No file counts as fetched any more.
    static bool zeroFilledDownloadedStatuses();  // nobody calls it yet
    // Empties the list; what was chosen and fetched stays known.
    static bool deleteDownloadResourcesData();  // nobody calls it yet
    // Deletes the pictures of units whose size is that of the resolution the player didn't choose.
    static void removeWrongResolutions();

private:
    std::string shortPath, path, url, otherUrl;
    int size = 0;
    bool highResolutionAvailable = false, useHighResolution = false, downloaded = false, withdrawn = false;
};
