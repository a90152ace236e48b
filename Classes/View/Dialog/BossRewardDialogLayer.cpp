#include "Classes/View/Dialog/BossRewardDialogLayer.h"

#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/List/ScrollView.h"

using Quorvane::Number;

bool BossRewardDialogLayer::init(Node* column, const engine::Color4B& background, const Callback& callback) {
    constexpr Size kView(500, 500), kContent(500, 550);
    if (!DialogLayer::init("", nullptr, nullptr, callback)) return false;
    setBackgroundColor(background);
    auto* list = Quorvane::ScrollView::create(kView, column);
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
    return true;
}

void BossRewardDialogLayer::announceRank(const char* textSection, int before, int now) {
    constexpr float kPause = 0.5f;
    const auto text = [textSection](const char* key) {
        return Quorvane::Localized::textOf(textSection, key);
    };
    const RefPtr<PlayerModel> old = PlayerModel::create(), grown = PlayerModel::create();
    old->setRank(before);
    grown->setRank(now);
    std::string news = Number::format(grown->getRank(), text("RANKUP_MESSAGE")) + "\n";
    const auto tell = [&](const char* key, int was, int is) {
        if (was != is) news += "\n" + Number::format(was, is, text(key));
    };
    const int bought = My::player()->getFriendExpandedSize();
    tell("RANKUP_ENERGY", old->getEnergyMax(), grown->getEnergyMax());
    tell("RANKUP_TEAM_COST", old->getMaxCost(), grown->getMaxCost());
    tell("RANKUP_FRIEND_SIZE", old->getFriendSize() + bought, grown->getFriendSize() + bought);
    const auto show = [news](float) {
        Quorvane::AudioManager::getInstance()->playEffect("sounds/ji_023");
        DialogLayer::showOKDialog(news, nullptr);
    };
    scheduleOnce(show, kPause, "announce rank");
}
