#include "Classes/View/Mission/MissionReward.h"

#include "Classes/View/Widget/Thumbnail/RewardPicture.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Mission/MissionModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/text/Label.h"

std::string pictureOfAll(MissionModel* mission) {
    const std::string picture = mission->getAchievementIcon();
    return picture.empty() ? "03_mypage/mission/ico_Chest.png" : ImageStore::getImage(picture);
}

void showMissionReward(MissionModel* mission, Thumbnail* thumbnail, engine::Sprite* icon,
                       engine::Label* count) {
    const Vector<GiftItemModel*>& rewards = mission->getAchievements();
    if (count) count->setVisible(rewards.size() == 1);
    if (rewards.size() == 1) {
        showLargeReward(*rewards[0], icon, thumbnail);
        if (count) count->setString(Quorvane::Number::format(rewards[0]->getQuantity(), "x%d"));
        return;
    }
    if (thumbnail) thumbnail->setVisible(false);
    if (!icon) return;
    icon->setVisible(!rewards.empty());
    if (!rewards.empty()) icon->setTexture(pictureOfAll(mission));
}

void showMissionReward(MissionModel* mission, Drelm::Framework::UI::UILayer* layout,
                       const std::string& thumbnail, const std::string& icon, const std::string& count) {
    showMissionReward(mission, layout->GetUIComponent<Thumbnail>(thumbnail),
                      layout->GetUIComponent<engine::Sprite>(icon),
                      count.empty() ? nullptr : layout->GetUIComponent<engine::Label>(count));
}
