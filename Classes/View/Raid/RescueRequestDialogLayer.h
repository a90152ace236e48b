#pragma once

#include "Classes/Keeper/Raid/RaidRescueKeeper.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "libs/Quorvane/Time/DateTime.h"

#include <memory>

class RaidModel;

// Calls all players or the friends to a raid's boss: each of the two can be asked again after a while. In a
// battle the dialog stays open, and may come by itself at the beginning.
class RescueRequestDialogLayer : public DialogLayer, public RaidRescueKeeper::Delegate {
public:
    static RescueRequestDialogLayer* showDialog(RaidModel* raid, Node* parent);
    // The boss of the battle that is being fought.
    static RescueRequestDialogLayer* showDialogInBattle(int raidDiscoveryId, Node* parent);
    bool init(RaidModel* raid, int raidDiscoveryId);

    // Whether the battle shows the dialog at its beginning. Kept on this device.
    static bool isCheckOn();
    void setCheckOn(bool on);

    // Whether they can be asked now.
    void setEnabledAllButton(bool enabled) { setEnabled(calls[0], enabled); }
    void setEnabledFriendButton(bool enabled) { setEnabled(calls[1], enabled); }

    void OnTouchEnded(Touch* touch, Node* node) override;
    void readTimes(const Quorvane::Fields& help) override;
    void successHelp(RaidRescueKeeper::RescueType type) override;
    void failHelp(int code) override;

private:
    struct Call {  // to whom
        const char *button, *grey, *time, *timeBack;
        Quorvane::DateTime next = Quorvane::DateTime::min();
    };
    void setEnabled(const Call& call, bool enabled);
    void readTimes();
    void startCountDown();
    bool showRemainingTimes();  // whether somebody has to wait
    void ask(void (RaidRescueKeeper::*send)(int discoveryId));
    void tell(const std::string& message);
    static void storeTimes();

    RefPtr<RaidModel> raid;  // null in a battle
    int raidDiscoveryId = 0;
    Drelm::Framework::UI::UILayer* requestLayer = nullptr;
    Call calls[2] = {{"btnCenter", "btn_Center_gray", "tit_Counttime_all", "bgi_Counttime_all"},
                     {"btnRight", "btn_Right_gray", "tit_Counttime_friend", "bgi_Counttime_friend"}};
    RefPtr<RaidRescueKeeper> rescueKeeper;
    std::shared_ptr<void> loading;
};
