/*
 * Holds nine file names, three for the home screen and six for the footer, where quest, gacha and
 * store have one picture each for on and off. createForLimitedUi fills them from the master data;
 * the setters replace single names and check nothing. The model does not load pictures, so whoever
 * reads a name must test for "" first.
 */
#pragma once

#include "libs/Quorvane/Model/ModelBase.h"

#include <string>

// The pictures that an event puts on the buttons of home screen and footer while it runs. "" leaves a button
// as it is.
class EventUiModel : public Quorvane::ModelBase {
public:
    // Gives a model in which all names are "", so it changes no button until a setter is used.
    static EventUiModel* create();
    // That of now; null without one.
    static EventUiModel* createForLimitedUi();

    const std::string& getMypageQuestButtonName() const { return mypageQuest; }
    void setMypageQuestButtonName(const std::string& file) { mypageQuest = file; }
    const std::string& getMypageMissionButtonName() const { return mypageMission; }
    void setMypageMissionButtonName(const std::string& file) { mypageMission = file; }
    const std::string& getMypageMultiButtonName() const { return mypageMulti; }
    void setMypageMultiButtonName(const std::string& file) { mypageMulti = file; }
    const std::string& getFooterQuestOnButtonName() const { return questOn; }
    void setFooterQuestOnButtonName(const std::string& file) { questOn = file; }
    const std::string& getFooterQuestOffButtonName() const { return questOff; }
    void setFooterQuestOffButtonName(const std::string& file) { questOff = file; }
    const std::string& getFooterGachaOnButtonName() const { return gachaOn; }
    void setFooterGachaOnButtonName(const std::string& file) { gachaOn = file; }
    const std::string& getFooterGachaOffButtonName() const { return gachaOff; }
    void setFooterGachaOffButtonName(const std::string& file) { gachaOff = file; }
    const std::string& getFooterStoreOnButtonName() const { return storeOn; }
    void setFooterStoreOnButtonName(const std::string& file) { storeOn = file; }
    const std::string& getFooterStoreOffButtonName() const { return storeOff; }
    void setFooterStoreOffButtonName(const std::string& file) { storeOff = file; }

private:
    // createForLimitedUi writes to these directly through pointers, so a new picture needs a field
    // here, a column in its SELECT and a place in its list.
    std::string mypageQuest, mypageMission, mypageMulti;
    std::string questOn, questOff, gachaOn, gachaOff, storeOn, storeOff;  // of the footer
};
