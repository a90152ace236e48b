#include "Classes/View/Raid/RaidRewardDialogLayer.h"

#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Raid/RaidCollectModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Quorvane::Localized;
using Quorvane::Number;
using Quorvane::String;

namespace {

std::string text(const char* key) {
    return Localized::textOf("RaidRewardDialogLayer", key);
}

std::string points(long long count) {
    return String::format(Number::separate(count), "%s pts");
}

// The dialog's content from its top down. Lines lie one above the other: a reason, and what it brought.
class Column {
public:
    Column() : list(Node::create()) {}

    UILayer* addRow(const char* part, float y) {
        return add("View/RaidQuest_RewardDialog_list.ccbi", part, 230, y);
    }
    void addTitle(const char* title, float y) {
        UILayer* row = addRow("Lavel", y);
        for (const char* name : {"Label_GetPoint", "Label_GetItem", "Label_RewardDetail"})
            row->setShown(name, std::string(name) == title);
    }
    UILayer* addTile(float x, float y) { return add("View/RaidQuest_RewardDialog_ltem.ccbi", "", x, y); }

    // ---- Reasons ----

    void addReason(const std::string& reason) {
        UILayer* row = addRow("RewardDetail_label", cursor);
        for (const char* name : {"MVP", "discover", "FriendBonus", "time", "joined", "attack"}) {
            row->setShown(std::string("RewardDetail_label_") + name, name == reason);
            row->setShown(std::string("RewardDetail_label_ico_") + name, name == reason);
        }
    }
    void addPoints(const char* reason, long long count) {
        addReason(reason);
        addRow("RewardDetail_Point", cursor)->setText("RewardDetail_Point_point", points(count));
        cursor -= kLine;
    }
    void addChips(int count) { addReward("RewardDetail_item_datachip", count); }
    void addItems(const Vector<ItemModel*>& items) {
        for (const ItemModel* item : items) {
            if (!item) continue;
            cursor -= kLine;
            addReward("RewardDetail_item_gold", item->getCount())
                ->setPicture("RewardDetail_item_gold", ImageStore::getImage(item->getImageFilename()));
        }
        cursor -= kLine;
    }

    static constexpr float kLine = 40;
    Node* list;
    float cursor = 0;

private:
    UILayer* add(const char* file, const char* part, float x, float y) {
        auto* row = CCBManager::getInstance()->readFile<UILayer>(file);
        if (!row) row = UILayer::create();
        if (*part) row->playTimeline(part);
        row->setPosition(x, y);
        list->addChild(row);
        return row;
    }
    UILayer* addReward(const std::string& picture, long long count) {
        UILayer* row = addRow("RewardDetail_Item", cursor);
        for (const char* name : {"RewardDetail_item_datachip", "RewardDetail_item_bronze",
                                 "RewardDetail_item_silver", "RewardDetail_item_gold"})
            row->setShown(name, name == picture);
        row->setText("RewardDetail_item_count", Number::separate(count));
        return row;
    }
};

void showTile(UILayer* tile, const std::string& picture, long long count) {
    for (const char* name : {"datachip", "bronze", "silver", "gold"}) tile->setShown(name, name == picture);
    tile->setText("count", "x" + std::to_string(count));
}

// Everything together; answers the last row's height.
float addTiles(Column& column, const RaidCollectModel& model) {
    constexpr float kFirst = 80, kPitch = 100, kTop = -200, kRow = 120;
    constexpr int kColumns = 4;
    showTile(column.addTile(kFirst, kTop), "datachip",
             model.getChipsMvp() + model.getChipsDiscovery() + model.getChipsParticipation());
    int place = 0;
    for (const ItemModel* item : model.getItems()) {
        if (!item) continue;
        ++place;
        UILayer* tile = column.addTile(kFirst + kPitch * static_cast<float>(place % kColumns),
                                       kTop - kRow * static_cast<float>(place / kColumns));
        showTile(tile, "gold", item->getCount());
        tile->setPicture("gold", ImageStore::getImage(item->getImageFilename()));
    }
    return kTop - kRow * static_cast<float>(place / kColumns);
}

std::string experienceText(const RaidCollectModel& model) {
    if (model.getHostExperience() < 1) return text("RECEIVED_EXPERIENCE");
    if (model.getStartRank() >= PlayerModel::getRankMax()) return "EXP : -";
    return String::format(Number::separate(model.getHostExperience()), "%s EXP");
}

void addDiscovery(Column& column, RaidCollectModel& model) {
    if (model.getChipsDiscovery() <= 0 && model.getItemsDiscovery().empty()) return;
    column.addReason("discover");
    if (model.isMy() && model.shouldShowExperience()) {
        column.addRow("RewardDetail_EXP", column.cursor)
            ->setText("RewardDetail_EXP_point", experienceText(model));
        column.cursor -= Column::kLine;
    }
    column.addChips(model.getChipsDiscovery());
    column.addItems(model.getItemsDiscovery());
}

void addRewards(Column& column, const char* reason, int chips, const Vector<ItemModel*>& items) {
    if (chips <= 0 && items.empty()) return;
    column.addReason(reason);
    column.addChips(chips);
    column.addItems(items);
}

}  // namespace

RaidRewardDialogLayer* RaidRewardDialogLayer::showDialog(RaidCollectModel* model, const Callback& callback,
                                                         const engine::Color4B& color) {
    auto* dialog = engine::make<RaidRewardDialogLayer>(model, color, callback);
    if (!dialog) return nullptr;
    dialog->setDialogType(DialogType::OK, Localized::textOf("RaidBossListView", "DIALOG_CLOSE"), "", "");
    dialog->show();
    return dialog;
}

bool RaidRewardDialogLayer::init(RaidCollectModel* model, const engine::Color4B& color,
                                 const Callback& answered) {
    constexpr Size kView(500, 500), kContent(500, 550);
    if (!DialogLayer::init("", nullptr, nullptr, answered)) return false;
    setBackgroundColor(color);
    auto* list = Quorvane::ScrollView::create(kView, createContents(model));
    list->setDirection(engine::ScrollDirection::vertical);
    auto* bar = Quorvane::ScrollBar::create(list);
    bar->setVerticalScrollBarVisibility(Quorvane::ScrollBarVisibility::Auto);
    bar->setHorizontalScrollBarVisibility(Quorvane::ScrollBarVisibility::Never);
    bar->setMargin(Vec2(-20, 0));
    list->setGLContentOffset(Vec2());
    Node* content = Node::create();
    content->setContentSize(kContent);
    content->addChild(bar);
    setContent(content);
    if (model->isMy() && model->getHostExperience() >= 1 && model->getStartRank() != model->getEndRank())
        announceRank(*model);
    return true;
}

Node* RaidRewardDialogLayer::createContents(RaidCollectModel* model) {
    constexpr float kWidth = 500, kBelowTiles = 80, kBelowTitle = 50, kLastLine = 20;
    const int bonus = model->getPointsInviteBonus();
    Column column;
    column.addTitle("Label_GetPoint", -20);
    column.addRow("GetPoint", -70)
        ->setText("GetPoint_point", points(model->getPointsDamage() + model->getPointsRemainingMinutes() +
                                           static_cast<long long>(bonus)));
    column.addTitle("Label_GetItem", -120);
    const float title = addTiles(column, *model) - kBelowTiles;
    column.addTitle("Label_RewardDetail", title);
    column.cursor = title - kBelowTitle;

    addRewards(column, "MVP", model->getChipsMvp(), model->getItemsMvp());
    addDiscovery(column, *model);
    if (bonus > 0) column.addPoints("FriendBonus", bonus);
    column.addPoints("time", model->getPointsRemainingMinutes());
    addRewards(column, "joined", model->getChipsParticipation(), model->getItemsParticipation());
    column.addPoints("attack", model->getPointsDamage());

    const float height = -(column.cursor + Column::kLine - kLastLine);
    Node* content = Node::create();
    content->setContentSize(Size(kWidth, height));
    column.list->setPositionY(height);
    content->addChild(column.list);
    return content;
}

void RaidRewardDialogLayer::announceRank(const RaidCollectModel& model) {
    constexpr float kPause = 0.5f;
    const RefPtr<PlayerModel> before = PlayerModel::create(), now = PlayerModel::create();
    before->setRank(model.getStartRank());
    now->setRank(model.getEndRank());
    std::string news = Number::format(now->getRank(), text("RANKUP_MESSAGE")) + "\n";
    auto tell = [&news](const char* key, int old, int value) {
        if (old != value) news += "\n" + Number::format(old, value, text(key));
    };
    const int bought = My::player()->getFriendExpandedSize();
    tell("RANKUP_ENERGY", before->getEnergyMax(), now->getEnergyMax());
    tell("RANKUP_TEAM_COST", before->getMaxCost(), now->getMaxCost());
    tell("RANKUP_FRIEND_SIZE", before->getFriendSize() + bought, now->getFriendSize() + bought);
    auto show = [news](float) {
        Quorvane::AudioManager::getInstance()->playEffect("sounds/ji_023");
        DialogLayer::showOKDialog(news, nullptr);
    };
    scheduleOnce(show, kPause, "announce rank");
}
