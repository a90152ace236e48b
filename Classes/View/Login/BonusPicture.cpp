/*
 * Chooses what stands for a login bonus: its own image file if named, else the picture of its
 * item, else nothing.
 */
#include "Classes/View/Login/BonusPicture.h"

#include "Classes/View/Widget/Thumbnail/RewardPicture.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/LoginBonus/LoginBonusModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/View/QuorSprite.h"

void showBonusPicture(const LoginBonusModel& bonus, Quorvane::QuorSprite* icon, Thumbnail* thumbnail) {
    constexpr float kMostSide = 56;  // currencies have small pictures, items large ones
    const bool hasOwn = !bonus.getImageFilename().empty();
    if (icon) icon->setMostSide(kMostSide);
    if (!hasOwn && bonus.getItem()) {
        showLargeReward(*bonus.getItem(), icon, thumbnail);
        return;
    }
    // From here the bonus has its own picture or no item at all, so the thumbnail isn't needed;
    // without an own picture the icon is hidden too.
    if (thumbnail) thumbnail->setVisible(false);
    if (!icon) return;
    icon->setVisible(hasOwn);
    if (hasOwn) icon->setTexture(ImageStore::getImage(bonus.getImageFilename()));
}
