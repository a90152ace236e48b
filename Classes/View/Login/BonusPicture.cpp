#include "Classes/View/Login/BonusPicture.h"

#include "Classes/View/Widget/Thumbnail/RewardPicture.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/LoginBonus/LoginBonusModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "platform/engine/drawing/Sprite.h"

#include <algorithm>

namespace {

// Currencies have small pictures, items large ones.
void fit(engine::Sprite* icon) {
    constexpr float kLargest = 56;
    const Size size = icon->getContentSize();
    const float side = std::max(size.width, size.height);
    if (side > kLargest) icon->setScale(kLargest / side);
}

}  // namespace

void showBonusPicture(const LoginBonusModel& bonus, engine::Sprite* icon, Thumbnail* thumbnail) {
    const bool hasOwn = !bonus.getImageFilename().empty();
    if (!hasOwn && bonus.getItem()) {
        showLargeReward(*bonus.getItem(), icon, thumbnail);
        if (icon) fit(icon);
        return;
    }
    if (thumbnail) thumbnail->setVisible(false);
    if (!icon) return;
    icon->setVisible(hasOwn);
    if (!hasOwn) return;
    icon->setTexture(ImageStore::getImage(bonus.getImageFilename()));
    fit(icon);
}
