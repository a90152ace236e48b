#pragma once

#include "Classes/View/Dialog/LayoutDialog.h"

#include <string>

class MissionModel;

// What a mission has given, over its screen and gone with it. The function runs once the player has closed
// it.
class MissionRewardDialog : public LayoutDialog {
public:
    static MissionRewardDialog* show(Node* screen, const std::string& layoutFile, MissionModel* mission,
                                     std::function<void()> closed);
    bool init(const std::string& layoutFile, MissionModel* mission, std::function<void()> closed);

private:
    void backPressed() override { leave(closed); }

    std::function<void()> closed;
};
