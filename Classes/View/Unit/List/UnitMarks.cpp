#include "Classes/View/Unit/List/UnitMarks.h"

#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/List/ThumbnailViewModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/LocalizedPicture.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/TextureUtil.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"

#include <set>
#include <string>

namespace {

void mark(ThumbnailViewModel* entry, const std::string& picture, float x, float scale) {
    auto* sprite = engine::Sprite::create(Quorvane::localizedPicture(picture));
    if (!sprite) return;
    sprite->setPositionX(x);
    sprite->setScale(scale);
    entry->addMessage(sprite);
}

void markThose(const Quorvane::SimpleThumbnailTableView::Thumbnails& entries, const std::set<int>& seqs) {
    for (Quorvane::ISimpleThumbnail* entry : entries) {
        auto* thumbnail = dynamic_cast<ThumbnailViewModel*>(entry);
        const UnitModel* unit = thumbnail ? thumbnail->getUnit() : nullptr;
        if (unit && seqs.count(unit->getSeq()) > 0) markInUse(thumbnail);
    }
}

}  // namespace

void markInUse(ThumbnailViewModel* entry) {
    mark(entry, "06_Unit/tit_use.png", 20, 0.8f);
}

void markTooDear(ThumbnailViewModel* entry) {
    mark(entry, "06_Unit/tit_costover.png", 0, 1);
}

void markUsedOnBoard(ThumbnailViewModel* entry) {
    mark(entry, "05_quest/Special/bgi_quest_Traversal_boss_02.png", 10, 1);
}

void markOwned(ThumbnailViewModel* entry) {
    mark(entry, "07_gacha/ico_Possession.png", 20, 1);
}

void markGrowing(ThumbnailViewModel* entry) {
    mark(entry, "06_Unit/tit_selecting.png", 30, 0.8f);
}

void markUseless(ThumbnailViewModel* entry) {
    mark(entry, "06_Unit/ico_nurupon_disabled.png", 10, 1);
}

void markOwned(ThumbnailViewModel* entry, int count, Obstacle obstacle) {
    auto* layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
        "View/ThumbnailItem.ccbi");
    if (!layout) return;
    layout->setText(
        "count", Quorvane::Number::format(count, Quorvane::Localized::textOf("UnitAwakeningView", "OWNED")));
    layout->setShown("BugShortage", obstacle != Obstacle::None);
    if (obstacle != Obstacle::None)
        layout->setPicture(
            "BugShortage",
            Quorvane::localizedPicture(obstacle == Obstacle::InUse      ? "06_Unit/tit_use.png"
                                       : obstacle == Obstacle::Favorite ? "00_common/tit_FavoriteUnit.png"
                                                                        : "06_Unit/tit_BugShortage.png"));
    engine::Sprite* mark = Quorvane::TextureUtil::toSprite(layout);
    mark->setPositionY(layout->getContentSize().height / 2);
    entry->addMessage(mark);
}

void markThoseInTeams(const Quorvane::SimpleThumbnailTableView::Thumbnails& entries) {
    markThose(entries, TeamModel::getAllMembers());
}

void markThoseInUse(const Quorvane::SimpleThumbnailTableView::Thumbnails& entries) {
    std::set<int> seqs = TeamModel::getAllMembers();
    for (const auto& [color, seq] : My::player()->getHelperUnitSeqs()) seqs.insert(seq);
    seqs.erase(-1);  // nobody of that colour
    markThose(entries, seqs);
}
