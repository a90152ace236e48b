#include "Classes/View/Dialog/BossRewardDialogLayer.h"

#include "Classes/View/Dialog/RankNews.h"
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
    const std::string news = Number::format(now, Quorvane::Localized::textOf(textSection, "RANKUP_MESSAGE")) +
                             "\n\n" + rankNews(textSection, before, now);
    const auto show = [news](float) {
        Quorvane::AudioManager::getInstance()->playEffect("sounds/ji_023");
        DialogLayer::showOKDialog(news, nullptr);
    };
    scheduleOnce(show, kPause, "announce rank");
}
