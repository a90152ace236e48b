// What a stage gives, and the pictures of all rewards in the dialog.
#include "Classes/View/Quest/Detail/QuestDetailItems.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Widget/Thumbnail/RewardPicture.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Text/Formatter.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/Colors.h"
#include "libs/Quorvane/View/LabelFactory.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <set>
#include <tuple>

using Dialog = QuestDetailDialogLayer;
using Gifts = Vector<GiftItemModel*>;
using ItemBase = Dialog::QuestDetailItemBase;

namespace {

constexpr float kLeft = -160, kFirstRow = -89.2f, kPitch = 97, kScale = 0.85f;
constexpr int kColumns = 4;

std::string text(const char* key) {
    return Quorvane::Localized::textOf("QuestDetailDialogLayer", key);
}

UnitModel* dropOf(int id, int bug, int potentialPoints) {
    UnitModel* unit = UnitModel::createFromId(id);
    if (!unit) return nullptr;
    unit->setCount(1);
    unit->setBug(bug);
    unit->setPotentialPoint(potentialPoints);
    return unit;
}

}  // namespace

// ---- What all items have ----

bool ItemBase::begin(const char* titleKey) {
    if (!Layer::init()) return false;
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
        "View/Quest_info_Dialog_item_05.ccbi");
    if (!layout) return false;
    addChild(layout);
    layout->setText("titleLbl", text(titleKey));
    return true;
}

bool ItemBase::end(float height) {
    layout->setPosition(0, height);
    size = Size(0, height);
    return true;
}

bool ItemBase::endEmpty(const std::string& words) {
    constexpr float kHeight = 72, kMiddle = -57;
    addText(words, Vec2(0, kMiddle));
    return end(kHeight);
}

Node* ItemBase::addText(const std::string& words, Vec2 place, Vec2 anchor, float width) {
    engine::Label* label = Quorvane::LabelFactory::create(words, 22);
    label->setColor(Quorvane::Colors::black());
    label->setAnchorPoint(anchor);
    label->setPosition(place);
    if (width > 0) label->setDimensions(width, 0);
    label->setAlignment(anchor.x == 0.5f ? engine::HAlign::center : engine::HAlign::left);
    layout->addChild(label);
    return label;
}

Thumbnail* ItemBase::addThumbnail(Vec2 place) {
    Thumbnail* thumbnail = Thumbnail::create();
    thumbnail->setScale(kScale);
    thumbnail->setPosition(place);
    layout->addChild(thumbnail);
    return thumbnail;
}

void ItemBase::showUnit(Thumbnail* thumbnail, UnitModel* unit, bool canBeEnhanced) {
    auto* model = ThumbnailViewModel::create(unit);
    if (unit->isEnhanceMaterial() || unit->isAwakeMaterial())
        model->setStatus(ThumbnailViewModel::IndicateStatuses::Count);
    thumbnail->set(model);
    thumbnail->setTarget(nullptr, [unit = RefPtr<UnitModel>(unit), canBeEnhanced](auto*) {
        auto* detail = UnitDetailView::create(unit);
        detail->setEnhanceEnabled(canBeEnhanced);
        DefaultTransition::pushTo(detail, true);
    });
}

engine::Sprite* ItemBase::showPicture(Thumbnail* thumbnail, GiftItemModel* reward) {
    auto* picture = Quorvane::QuorSprite::create();
    showRewardPicture(*reward, picture, nullptr);
    for (Node* part : {static_cast<Node*>(engine::Sprite::create("00_common/card_Item.png")),
                       static_cast<Node*>(picture)}) {
        part->setPosition(Vec2(thumbnail->getContentSize()) * 0.5f);
        thumbnail->addChild(part);
    }
    thumbnail->setTarget(nullptr, [reward = RefPtr<GiftItemModel>(reward)](auto*) {
        reward->getWeapon() ? ViewHelper::showAccessorRarityDialog(reward->getWeapon())
                            : ViewHelper::showItemDialog(reward);
    });
    return picture;
}

// ---- The grid ----

Thumbnail* ItemBase::addCell() {
    const Vec2 place(kLeft + kPitch * static_cast<float>(cells % kColumns),
                     kFirstRow - kPitch * static_cast<float>(cells / kColumns));
    ++cells;
    return addThumbnail(place);
}

void ItemBase::addUnit(UnitModel* unit, bool canBeEnhanced) {
    showUnit(addCell(), unit, canBeEnhanced);
}

engine::Sprite* ItemBase::addReward(GiftItemModel* reward) {
    if (!reward->getUnit()) return showPicture(addCell(), reward);
    addUnit(reward->getUnit());
    return nullptr;
}

bool ItemBase::endGrid() {
    constexpr float kBesideRows = 55.7f;
    if (cells == 0) return endEmpty(text("TREASURE_INFO_NONE"));
    return end(kBesideRows + kPitch * static_cast<float>((cells + kColumns - 1) / kColumns));
}

// ---- What a clear always gives ----

namespace {

// There is one of each unit and item, so only the others have a number.
std::string nameOf(const GiftItemModel* reward) {
    if (reward->getUnit()) return reward->getUnit()->getName();
    return reward->getItem() ? reward->getItem()->getName() : Formatter::getGiftTitleFrom(reward);
}

}  // namespace

bool Dialog::TreasureDetailItem::init(StageModel* stage) {
    constexpr float kThumbnail = -154, kText = -94, kWidth = 300, kBelow = 45;
    if (!begin("TREASURE_INFO_TITLE")) return false;
    float y = kFirstRow;
    for (const StageModel::Treasure& treasure : stage->getTreasures()) {
        GiftItemModel* reward = ViewHelper::rewardOf(treasure);
        if (!reward) continue;
        Thumbnail* thumbnail = addThumbnail(Vec2(kThumbnail, y));
        if (reward->getUnit())
            showUnit(thumbnail, reward->getUnit());
        else
            showPicture(thumbnail, reward);
        addText(nameOf(reward), Vec2(kText, y), Vec2(0, 0.5f), kWidth);
        y -= kPitch;
    }
    return y == kFirstRow ? endEmpty(text("TREASURE_INFO_NONE")) : end(-(y + kBelow));
}

// ---- What may drop ----

bool Dialog::DropDetailItem::init(StageModel* stage) {
    if (!begin("DROP_INFO_TITLE")) return false;
    std::vector<StageModel::DropId> units = stage->getDropIds();
    std::sort(units.begin(), units.end(), [](const auto& a, const auto& b) {
        return std::tie(a.unitId, a.bug, a.potentialPoints) < std::tie(b.unitId, b.bug, b.potentialPoints);
    });
    std::set<int> shownUnits, shownItems;
    for (const auto& drop : units) {
        if (!shownUnits.insert(drop.unitId).second) continue;
        if (UnitModel* unit = dropOf(drop.unitId, drop.bug, drop.potentialPoints)) addUnit(unit);
    }
    std::vector<GiftItemModel*> gifts;
    for (GiftItemModel* gift : stage->getDropItems()) {
        if (gift->getItem()) gifts.push_back(gift);
    }
    std::sort(gifts.begin(), gifts.end(), [](const GiftItemModel* a, const GiftItemModel* b) {
        return std::make_pair(a->getItem()->getId(), a->getQuantity()) <
               std::make_pair(b->getItem()->getId(), b->getQuantity());
    });
    for (GiftItemModel* gift : gifts) {
        if (shownItems.insert(gift->getItem()->getId()).second) addReward(gift);
    }
    return endGrid();
}

// ---- Rewards of one kind ----

namespace {

struct BonusList {
    const char* title;
    Gifts& (StageModel::*gifts)();
    bool orBugs;  // without any, the reward for bugs stands there
};

const BonusList& listOf(Dialog::BonuseType type) {
    static const BonusList lists[] = {
        {"LIMIT_BONUS_INFO_TITLE", &StageModel::getLimitBonusTreasures, false},
        {"CLEAR_TREASURE_INFO_TITLE", &StageModel::getClearTreasures, true},
        {"BUG_TREASURE_INFO_TITLE", &StageModel::getBugTreasures, false},
        {"NO_CONTINUE_TREASURE_INFO_TITLE", &StageModel::getNoContinueTreasures, false},
        {"MULTI_TREASURE_INFO_TITLE", &StageModel::getmultiTreasures, true},
    };
    return lists[static_cast<std::size_t>(type)];
}

// What makes two rewards of a kind the same to the player: of the currencies there is one each.
std::pair<std::string, int> identityOf(const GiftItemModel* gift) {
    if (gift->getUnit()) return {"", gift->getUnit()->getId()};
    if (gift->getItem()) return {"", gift->getItem()->getId()};
    const WeaponModel* weapon = gift->getWeapon();
    if (!weapon) return {"", 0};
    return {weapon->getImageFileName(), weapon->getImageFileName().empty() ? weapon->getRarity() : 0};
}

// Of equal units the weakest comes first, and with it is shown.
std::tuple<int, int, int, int, int, int, int, int> growthOf(const GiftItemModel* gift) {
    UnitModel* unit = gift->getUnit();
    if (!unit) return {gift->getQuantity(), 0, 0, 0, 0, 0, 0, 0};
    return {gift->getQuantity(),
            unit->getBug(),
            unit->getPotentialPoint(),
            unit->getLevel(),
            unit->getSkill() ? unit->getSkill()->getLevel() : 0,
            unit->getHpPlusCount(),
            unit->getAttackPlusCount(),
            unit->getHealPlusCount()};
}

bool hasPicture(const GiftItemModel* gift) {
    return gift->getUnit() || gift->getWeapon() || !getRewardPicture(*gift).empty();
}

}  // namespace

// Weapons first, currencies last.
bool Dialog::BonuseDetailItem::init(StageModel* stage, BonuseType type) {
    const BonusList& list = listOf(type);
    if (!begin(list.title)) return false;
    auto* title = layout->GetUIComponent<engine::Label>("titleLbl");
    if (title && type == BonuseType::NoContinue) title->setScale(0.95f);  // long
    const Gifts& own = (stage->*list.gifts)();
    const Gifts& all = own.empty() && list.orBugs ? stage->getBugTreasures() : own;
    std::vector<GiftItemModel*> gifts(all.begin(), all.end());
    std::stable_sort(gifts.begin(), gifts.end(), [](const GiftItemModel* a, const GiftItemModel* b) {
        if (a->getType() != b->getType()) return a->getType() > b->getType();
        return std::make_pair(identityOf(a), growthOf(a)) < std::make_pair(identityOf(b), growthOf(b));
    });
    std::set<std::pair<GiftType, std::pair<std::string, int>>> shown;
    for (GiftItemModel* gift : gifts) {
        if (hasPicture(gift) && shown.insert({gift->getType(), identityOf(gift)}).second) addReward(gift);
    }
    return endGrid();
}

bool Dialog::FormationBonusUnitDetailItem::init(StageModel* stage) {
    if (!begin("FORMATION_BONUS_UNIT_TITLE")) return false;
    for (const int base : stage->getFormationBonusUnits()) {
        for (UnitModel* unit : UnitModel::getUnitsFromBaseId(base)) {
            unit->setCount(1);
            addUnit(unit, false);
        }
    }
    return endGrid();
}
