/*
 * Fills the tile of one quest from its area and from signs worked out beforehand. fillAreaRow lays
 * the picture behind the tile and sets each plain mark to shown or hidden, so nothing depends on
 * what the tile held before. A player whose rank is too low gets the unlock condition, and the
 * work ends there, before bonuses and opening hours.
 */
#include "Classes/View/Quest/Area/AreaRow.h"

#include "Classes/View/Quest/Area/QuestSigns.h"
#include "Classes/View/Quest/Area/QuestTimes.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveRootNode.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaBonus.h"
#include "Classes/models/Quest/Area/GuerillaAreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/ClippingNode.h"

#include <limits>

using Drelm::Framework::UI::UILayer;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("AreaListView", key);
}

// The place where the first stage lies, behind the tile.
void addPicture(const ListRow& row, AreaModel* area) {
    constexpr const char* kShape = "05_quest/bgi_questmask.png";
    constexpr int kMaskTag = 102, kPictureTag = 103;
    // Goes before the test for stages, so that a quest without any doesn't keep the picture of an
    // earlier fill.
    row.root->removeChildByTag(kMaskTag);
    if (area->getStages().empty()) return;
    auto* mask = engine::ClippingNode::create(Quorvane::QuorSprite::create(kShape));
    mask->setAlphaThreshold(0.5f);
    mask->setPosition(Vec2(row.root->getContentSize() / 2));
    auto* picture = Quorvane::QuorSprite::create();
    picture->setOpacity(100);
    picture->setPosition(0, -100);
    picture->setTag(kPictureTag);
    picture->showInWidth(ImageStore::getBackgroundImage(area->getStages()[0]->getBackgroundId()), 504);
    mask->addChild(Quorvane::QuorSprite::create(kShape));  // white, so the picture is pale
    // Drawn over the white shape because it is added later; opacity 100 of 255 leaves it about 39
    // % of its strength.
    mask->addChild(picture);
    row.root->addChild(mask, -1, kMaskTag);
}

void showTimes(UILayer* tile, GuerillaAreaModel* hourly) {
    tile->setShown("Guerrilla", true);
    tile->setText("guerilla_terms", nextHoursOf(*hourly));
}

}  // namespace

void fillAreaRow(const ListRow& row, AreaModel* area, const QuestSigns& signs) {
    UILayer* tile = row.content;
    const int rank = My::player()->getRank();
    addPicture(row, area);
    tile->setText("titleLbl", area->getName());
    tile->setShown("Beginner", signs.isForBeginners);
    tile->setShown("limited_BagMaxBonus", signs.hasBugMaxBonus);
    tile->setShown("remainingLbl", false);
    showAttributes(tile, area->isAttributeRed(), area->isAttributeGreen(), area->isAttributeBlue(),
                   area->isAttributeYellow());
    const QuestTarget target = area->getTarget();
    tile->setShown("solo", target == QuestTarget::SingleOnly);
    tile->setShown("multi", target == QuestTarget::MultiOnly || target == QuestTarget::PublicOnly);
    tile->setShown("line", target == QuestTarget::LineOnly);
    tile->setShown("normal", target == QuestTarget::Everyone);
    tile->setShown("Guerrilla", false);

    const int needed = signs.neededRank;
    // neededRankOf gives the highest int when no stage is available, and that must not read as a
    // rank to reach. With 20 needed, rank 19 is locked and rank 20 is not.
    const bool isLocked = rank < needed && needed != std::numeric_limits<int>::max();
    tile->setShown("lock", isLocked);
    // A locked quest passes None, so it shows neither NEW nor CLEAR.
    showStatus(tile, isLocked ? QuestStatus::None : area->getStatus());
    if (isLocked) {
        tile->setText("unlock_terms", Quorvane::Number::format(needed, text("RANK_CONDITION")));
        return;
    }
    showBonuses(tile, signs.bonuses);
    auto* hourly = dynamic_cast<GuerillaAreaModel*>(area);
    // Other kinds of quest give null in the cast. An open hourly quest keeps the mark hidden, as
    // set above.
    if (hourly && !hourly->isAvailable()) showTimes(tile, hourly);
}
