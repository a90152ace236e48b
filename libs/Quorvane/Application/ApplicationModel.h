#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/base/Value.h"

#include <atomic>
#include <memory>
#include <mutex>
#include <set>
#include <string>
#include <vector>

namespace Quorvane {

class VersionModel;

// What belongs to the application and not to the player: versions of the downloaded resources, settings of
// the master data, switches and access token from the server, notices that one screen leaves for a later one.
// Only the resource versions are stored, each by its own save. Any thread, but for the information versions.
//
// There is one: MyBase::application().
class ApplicationModel : public ModelBase {
public:
    struct InfoVersion {
        int versionNo = 0;
        int priority = 0;
        DateTime startDate = DateTime::min();
        DateTime endDate = DateTime::min();
    };

    ApplicationModel();
    ~ApplicationModel() override;

    virtual bool isInvitationEnabled() { return invitation; }
    virtual void setInvitationEnabled(bool value) { invitation = value; }
    virtual bool isForceUpdateRequired() { return forceUpdate; }
    virtual void setForceUpdateRequired(bool value) { forceUpdate = value; }
    virtual bool isCustomerReviewEnabled() { return customerReview; }
    virtual void setCustomerReviewEnabled(bool value) { customerReview = value; }
    virtual bool isPromotionEnabled() { return promotion; }
    virtual void setPromotionEnabled(bool value) { promotion = value; }
    virtual bool isRewardEnabled() { return reward; }
    virtual void setRewardEnabled(bool value) { reward = value; }
    virtual bool isPurchaseAllowed() { return purchase; }
    virtual void setPurchaseAllowed(bool value) { purchase = value; }

    // Back to the first state, then what the database holds.
    void init();
    bool load();
    bool loadMasters() { return loadSettings(); }
    // Without a row the former settings and versions stay.
    bool loadSettings();
    bool loadResourceVersions();
    bool loadInfoVersions();  // nobody calls it yet

    int getMasterDataVersion() const { return versions[MasterData]; }
    void setMasterDataVersion(int version) { versions[MasterData] = version; }
    bool saveMasterDataVersion() const { return saveVersion(MasterData); }
    int getLocalizedTextVersion() const { return versions[LocalizedText]; }
    void setLocalizedTextVersion(int version) { versions[LocalizedText] = version; }
    bool saveLocalizedTextVersion() const { return saveVersion(LocalizedText); }
    int getForegroundDLFileVersion() const { return versions[ForegroundFiles]; }
    void setForegroundDLFileVersion(int version) { versions[ForegroundFiles] = version; }
    bool saveForegroundDLFileVersion() const { return saveVersion(ForegroundFiles); }
    int getBackgroundDLFileVersion() const { return versions[BackgroundFiles]; }
    void setBackgroundDLFileVersion(int version) { versions[BackgroundFiles] = version; }
    bool saveBackgroundDLFileVersion() const { return saveVersion(BackgroundFiles); }
    int getFontDLFileVersion() const { return versions[FontFiles]; }
    void setFontDLFileVersion(int version) { versions[FontFiles] = version; }
    bool saveFontDLFileVersion() const { return saveVersion(FontFiles); }
    int getPlistDLFileVersion() const { return versions[PlistFiles]; }
    void setPlistDLFileVersion(int version) { versions[PlistFiles] = version; }
    bool savePlistDLFileVersion() const { return saveVersion(PlistFiles); }
    int getTutorialDLFileVersion() const { return versions[TutorialFiles]; }
    void setTutorialDLFileVersion(int version) { versions[TutorialFiles] = version; }
    bool saveTutorialDLFileVersion() const { return saveVersion(TutorialFiles); }

    // Which rows of the master settings are in force; `loadMasters` then reads them.
    int getMasterDataSettingId() const { return masterDataSettingId; }
    void setMasterDataSettingId(int id) { masterDataSettingId = id; }
    // The settings by name, each a text. Read them with engine::lookup. The map stays as it is, also after
    // others were loaded.
    const ValueMap& getConstants() const { return *constants.load(); }
    int getConstantAsInt(const std::string& name, int fallback) const;
    std::string getConstantAsString(const std::string& name, const std::string& fallback) const;

    std::vector<InfoVersion>& getInfoVersions() { return infoVersions; }
    // The first one in force now, else the last; an empty record when there is none.
    InfoVersion getCurrentInfoVersion() const;
    bool saveInfoVersions() const;  // nobody calls it yet

    bool isForceHideAdvertice() const { return forceHideAdvertice; }
    void setForceHideAdvertice(bool value) { forceHideAdvertice = value; }
    // Never while a quest is played as a test.
    bool isResourceUpdateRequired() const { return resourceUpdate && !testPlay; }
    void setResourceUpdateRequired(bool value) { resourceUpdate = value; }
    DateTime getResourceUpdateSchedule() const;
    void setResourceUpdateSchedule(const DateTime& date);
    bool isDownloadLess() const { return downloadLess; }
    void setDownloadLess(bool value) { downloadLess = value; }
    bool isTestPlayMode() const { return testPlay; }
    void setTestPlayMode(bool value) { testPlay = value; }
    bool getIsLowSpec() const { return lowSpec; }
    void setIsLowSpec(bool value) { lowSpec = value; }
    bool isInMulti() const { return inMulti; }
    void setInMulti(bool value) { inMulti = value; }
    std::string getAccessToken() const;
    void setAccessToken(const std::string& token);

    // Notices for a later screen, one for each name, until it consumes them.
    void addPendingEvents(const std::string& name, const Value& item);
    bool hasPendingEvents(const std::string& name) const;
    Value getPendingEventItem(const std::string& name) const;
    void consumePendingEvents(const std::string& name);

    // Of the application itself: 7.10.0.0.
    static VersionModel* version();

private:
    enum Resource {
        MasterData,
        LocalizedText,
        ForegroundFiles,
        BackgroundFiles,
        FontFiles,
        PlistFiles,
        TutorialFiles,
        ResourceCount
    };

    static const char* keyOf(int resource);
    bool saveVersion(Resource resource) const;
    bool loadVersions(int count);

    std::atomic<bool> invitation{false}, forceUpdate{false}, customerReview{false}, promotion{false},
        reward{false}, purchase{false}, forceHideAdvertice{false}, resourceUpdate{false}, downloadLess{false},
        testPlay{false}, lowSpec{false}, inMulti{false};
    std::atomic<int> versions[ResourceCount] = {};
    std::atomic<int> masterDataSettingId{0};
    std::vector<InfoVersion> infoVersions;

    // Guards what follows.
    mutable std::mutex guard;
    std::string accessToken;
    DateTime resourceUpdateSchedule = DateTime::min();
    std::set<std::string> pendingEvents;
    ValueMap pendingEventItems;
    // All settings that were ever loaded: somebody may still read the former ones.
    std::vector<std::unique_ptr<const ValueMap>> loadedConstants;
    std::atomic<const ValueMap*> constants;
};

}  // namespace Quorvane
