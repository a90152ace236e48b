#include "Classes/View/Mission/MissionRewardDialog.h"

#include "Classes/View/Mission/MissionReward.h"
#include "Classes/models/Mission/MissionModel.h"
#include "Classes/models/Text/Formatter.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

MissionRewardDialog* MissionRewardDialog::show(Node* screen, const std::string& layoutFile,
                                               MissionModel* mission, std::function<void()> closed) {
    auto* dialog = engine::make<MissionRewardDialog>(layoutFile, mission, std::move(closed));
    if (dialog) dialog->DialogLayerBase::show(nullptr, screen);
    return dialog;
}

bool MissionRewardDialog::init(const std::string& layoutFile, MissionModel* mission,
                               std::function<void()> whenClosed) {
    if (!open(layoutFile.c_str())) return false;
    closed = std::move(whenClosed);
    showMissionReward(mission, layout, "thumb", "icon");
    layout->setText("title", Formatter::getGiftTitleFrom(mission, false));
    if (!mission->getTitle().empty())
        layout->setText("reward", Formatter::getGiftTitlesFrom(mission->getAchievements()));
    layout->setText("description", mission->getMessage());
    layout->whenTapped("btn_close", [this] { backPressed(); });
    return true;
}
