#include "Classes/View/Login/BonusPicture.h"

#include "Classes/View/Widget/Thumbnail/RewardPicture.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/LoginBonus/LoginBonusModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "platform/engine/drawing/Sprite.h"

void showBonusPicture(const LoginBonusModel& bonus, engine::Sprite* icon, Thumbnail* thumbnail) {
    const bool hasOwn = !bonus.getImageFilename().empty();
    if (!hasOwn && bonus.getItem()) return showRewardPicture(*bonus.getItem(), icon, thumbnail);
    if (thumbnail) thumbnail->setVisible(false);
    if (!icon) return;
    icon->setVisible(hasOwn);
    if (hasOwn) icon->setTexture(ImageStore::getImage(bonus.getImageFilename()));
}
