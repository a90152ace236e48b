#include "Classes/View/Dialog/BossRewardColumn.h"

#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"

using Drelm::Framework::UI::UILayer;
using Quorvane::Number;

namespace {

constexpr float kLine = 40;

std::string pointsText(long long count) {
    return Quorvane::String::format(Number::separate(count), "%s pts");
}

// Of the alternatives that the layout has.
void showOnly(const UILayer* layout, const std::string& prefix, std::initializer_list<const char*> names,
              const std::string& chosen) {
    for (const char* name : names) {
        if (Node* node = layout->getOptionalComponent(prefix + name)) node->setVisible(name == chosen);
    }
}

void showTile(UILayer* tile, const char* picture, long long count) {
    showOnly(tile, "", {"datachip", "bronze", "silver", "gold"}, picture);
    tile->setText("count", Number::format(count, "x%lld"));
}

}  // namespace

BossRewardColumn::BossRewardColumn(const char* lineFile, const char* tileFile)
    : lineFile(lineFile), tileFile(tileFile), list(Node::create()) {}

UILayer* BossRewardColumn::add(const char* file, const char* part, float x, float y) {
    auto* row = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(file);
    if (!row) row = UILayer::create();
    if (*part) row->playTimeline(part);
    row->setPosition(x, y);
    list->addChild(row);
    return row;
}

UILayer* BossRewardColumn::addLine(const char* part, float y) {
    constexpr float kMiddle = 230;
    return add(lineFile, part, kMiddle, y);
}

void BossRewardColumn::addTitle(const char* title, float y) {
    showOnly(addLine("Lavel", y), "", {"Label_GetPoint", "Label_GetItem", "Label_RewardDetail"}, title);
}

void BossRewardColumn::addSum(long long points, int chips, const engine::Vector<ItemModel*>& items) {
    constexpr float kBelowTiles = 80, kBelowTitle = 50;
    addTitle("Label_GetPoint", -20);
    addLine("GetPoint", -70)->setText("GetPoint_point", pointsText(points));
    addTitle("Label_GetItem", -120);
    const float title = addTiles(chips, items) - kBelowTiles;
    addTitle("Label_RewardDetail", title);
    cursor = title - kBelowTitle;
}

float BossRewardColumn::addTiles(int chips, const engine::Vector<ItemModel*>& items) {
    constexpr float kFirst = 80, kPitch = 100, kTop = -200, kRow = 120;
    constexpr int kColumns = 4;
    showTile(add(tileFile, "", kFirst, kTop), "datachip", chips);
    int place = 0;
    for (const ItemModel* item : items) {
        if (!item) continue;
        ++place;
        UILayer* tile = add(tileFile, "", kFirst + kPitch * static_cast<float>(place % kColumns),
                            kTop - kRow * static_cast<float>(place / kColumns));
        showTile(tile, "gold", item->getCount());
        tile->setPicture("gold", ImageStore::getImage(item->getImageFilename()));
    }
    return kTop - kRow * static_cast<float>(place / kColumns);
}

// ---- For what ----

void BossRewardColumn::addReason(const char* reason, bool hasIcon) {
    const auto reasons = {"MVP", "semiMVP", "discover", "FriendBonus", "time", "joined", "attack"};
    const UILayer* row = addLine("RewardDetail_label", cursor);
    showOnly(row, "RewardDetail_label_", reasons, reason);
    showOnly(row, "RewardDetail_label_ico_", reasons, hasIcon ? reason : "");
}

void BossRewardColumn::addPoints(const char* reason, long long count) {
    addReason(reason);
    addLine("RewardDetail_Point", cursor)->setText("RewardDetail_Point_point", pointsText(count));
    cursor -= kLine;
}

void BossRewardColumn::addExperience(const std::string& text) {
    addLine("RewardDetail_EXP", cursor)->setText("RewardDetail_EXP_point", text);
    cursor -= kLine;
}

void BossRewardColumn::addRewards(const char* reason, int chips, const engine::Vector<ItemModel*>& items) {
    if (chips <= 0 && items.empty()) return;
    addReason(reason);
    addReceived(chips, items);
}

void BossRewardColumn::addReceived(int chips, const engine::Vector<ItemModel*>& items) {
    addReward("datachip", chips);
    for (const ItemModel* item : items) {
        if (!item) continue;
        cursor -= kLine;
        addReward("gold", item->getCount())
            ->setPicture("RewardDetail_item_gold", ImageStore::getImage(item->getImageFilename()));
    }
    cursor -= kLine;
}

UILayer* BossRewardColumn::addReward(const char* picture, long long count) {
    UILayer* row = addLine("RewardDetail_Item", cursor);
    showOnly(row, "RewardDetail_item_", {"datachip", "bronze", "silver", "gold"}, picture);
    row->setText("RewardDetail_item_count", Number::separate(count));
    return row;
}

Node* BossRewardColumn::finish() {
    constexpr float kWidth = 500, kLastLine = 20;
    const float height = -(cursor + kLine - kLastLine);
    Node* content = Node::create();
    content->setContentSize(Size(kWidth, height));
    list->setPositionY(height);
    content->addChild(list);
    return content;
}
