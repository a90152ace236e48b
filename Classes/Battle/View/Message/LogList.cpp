/*
 * Stacks log texts in a scrolling column and builds all labels anew at each show. create makes the
 * window picture, the holder for the labels and the scroll view with its bar, and show then fills
 * that holder. Heights grow upwards from zero: show passes the running height through add for one
 * entry after the other, and the sum becomes the size to scroll.
 */
#include "Classes/Battle/View/Message/LogList.h"

#include "Classes/View/Widget/ViewHelper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/LabelFactory.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/node/Layer.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

namespace Battle {

LogList* LogList::create(Size window, float textSize, bool hasMarkup) {
    auto* list = engine::make<LogList>();
    list->textSize = textSize;
    list->hasMarkup = hasMarkup;
    constexpr float kMargin = 18;
    const Size room(kWidth, heightIn(window));
    // The picture sticks out 18 on the left and right and 9 above and below, so it is 566 wide
    // around a room of 530. Without the picture the list still works.
    if (auto* ground = engine::NineSlice::create("Battle/chat_Window.png")) {
        ground->setContentSize(room + Size(2 * kMargin, kMargin));
        ground->setAnchorPoint(Vec2());
        ground->setPosition((window.width - room.width) / 2 - kMargin, kBottom - kMargin / 2);
        list->addChild(ground);
    }
    list->entries = engine::Layer::create();
    list->entries->setContentSize(room);
    list->scrollView = Quorvane::ScrollView::create(room, list->entries);
    list->scrollView->setDirection(engine::ScrollDirection::vertical);
    list->scrollView->setBounceable(false);
    list->scrollBar = Quorvane::ScrollBar::create(list->scrollView);
    list->scrollBar->setPosition((window.width - kWidth) / 2, kBottom);
    list->addChild(list->scrollBar);
    return list;
}

void LogList::show(const std::vector<Entry>& list) {
    constexpr float kNearTop = 30;
    // Both offsets are read before the labels go, as the new size and the bar's reset may change
    // them. Up to 30 still counts as being at the top.
    const bool hasScrolled = scrollView->getGLContentOffset().y > kNearTop;
    const Vec2 offset = scrollView->getContentOffset();
    entries->removeAllChildren();
    float y = 0;
    // Addresses are compared, not texts, so an older entry with the same words isn't taken for the
    // newest.
    for (const Entry& entry : list) y = add(entry, &entry == &list.back(), y);
    scrollView->setContentSize(Size(kWidth, std::max(0.0f, y)));
    scrollBar->resetPosition();
    // Who has scrolled down goes on reading there: what is new comes on top.
    hasScrolled ? scrollView->setContentOffset(offset) : scrollView->setGLContentOffset({});
}

float LogList::add(const Entry& entry, bool isNewest, float y) {
    auto place = [&](Node* label, float x) {
        label->setAnchorPoint({x, 0});
        label->setPosition(kWidth * x, y);
        const float width = label->getContentSize().width;
        // A label that is too wide shrinks as a whole and counts with its shrunken height: 1060
        // wide and 40 high, it gets scale 0.5 and adds 20.
        if (width > kWidth) label->setScale(kWidth / width);
        entries->addChild(label);
        y += label->getContentSize().height * label->getScale();
    };
    place(makeText(entry.text, isNewest ? textSize : textSize - 3), 0);
    if (!entry.speaker.empty()) {
        y += 5;
        engine::Label* speaker = Quorvane::LabelFactory::create(entry.speaker, isNewest ? 21 : 18);
        ViewHelper::unitLabelShorten(speaker, kWidth);
        place(speaker, 0);
    }
    // Nothing stands above the newest, so it gets no separator.
    if (isNewest) return y;
    y += 20;
    place(Quorvane::LabelFactory::create(Quorvane::Localized::textOf("BattleScene", "MESSAGE_LOG_SEPARATOR"),
                                         22),
          0.5f);
    return y + 20;
}

Node* LogList::makeText(const std::string& text, float size) const {
    if (!hasMarkup) return Quorvane::LabelFactory::create(text, size);
    auto* label = engine::make<Quorvane::MultiColorLabel>();
    label->setDefaultSize(size);
    label->setString(text);
    return label;
}

void LogList::setFixedPriority(int priority) {
    scrollView->setFixedPriority(priority);
}

}  // namespace Battle
