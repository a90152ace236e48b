#include "Classes/View/Dialog/DialogParts.h"

#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Item/ItemThumbnailViewModel.h"
#include "Classes/models/Unit/List/ThumbnailViewModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

#include <algorithm>

Quorvane::MultiColorLabel* dialogText(const std::string& text) {
    auto* label = engine::make<Quorvane::MultiColorLabel>();
    label->setDefaultColor(engine::Color3B(65, 66, 88));
    label->setDefaultSize(22);
    label->setHorizontalAlignment(engine::HAlign::center);
    label->setVerticalAlignment(engine::VAlign::bottom);
    label->setString(text);
    label->setAnchorPoint(Vec2(0.5f, 0.5f));
    return label;
}

Node* dialogUnits(const Vector<ThumbnailViewModel*>& units, const UnitRows& rows,
                  const std::function<void(UnitModel*)>& held) {
    const int count = static_cast<int>(units.size()), lines = (count + rows.columns - 1) / rows.columns;
    const Size all(rows.width, static_cast<float>(lines) * rows.step.height);
    auto* panel = Node::create();
    panel->setContentSize(all);
    Vec2 place(rows.step.height / 2, all.height - rows.step.height / 2);
    int column = 0;
    for (const ThumbnailViewModel* unit : units) {
        // Of its own: in its list it may bear a number, or be grey.
        ThumbnailViewModel* shown = ThumbnailViewModel::create(unit->getUnit());
        shown->setAutoEnhanceIconVisible(rows.showsAutoEnhance);
        auto* picture = Thumbnail::create();
        picture->set(shown);
        if (held)
            picture->setTarget(nullptr,
                               [held, shown](Quorvane::ThumbnailSprite*) { held(shown->getUnit()); });
        picture->setScale(rows.scale);
        picture->setPosition(place + Vec2(rows.step.width * static_cast<float>(column), 0));
        panel->addChild(picture);
        if (++column < rows.columns) continue;
        column = 0;
        place.y -= rows.step.height;
    }
    const Size room(rows.width, std::clamp(all.height, rows.leastHeight, rows.mostHeight));
    auto* list = Quorvane::ScrollView::create(room, panel);
    list->setDirection(engine::ScrollDirection::vertical);
    list->setGLContentOffset(Vec2());
    auto* bar = Quorvane::ScrollBar::create(list);
    bar->setVerticalScrollBarVisibility(Quorvane::ScrollBarVisibility::Auto);
    bar->setHorizontalScrollBarVisibility(Quorvane::ScrollBarVisibility::Never);
    bar->setMargin(Vec2(10, 0));
    auto* framed = Node::create();
    framed->setContentSize(room);
    framed->addChild(bar);
    return framed;
}

Node* dialogUnitsAndText(const Vector<ThumbnailViewModel*>& units, const UnitRows& rows,
                         const std::string& text) {
    constexpr float kWidth = 528, kGap = 20;
    auto* label = dialogText(text);
    Node* list = dialogUnits(units, rows);
    const float textHeight = label->getContentSize().height;
    label->setPosition(kWidth / 2, textHeight / 2);
    list->setPosition((kWidth - rows.width) / 2, textHeight + kGap);
    auto* content = Node::create();
    content->setContentSize(Size(kWidth, textHeight + 2 * kGap + list->getContentSize().height));
    content->addChild(list);
    content->addChild(label);
    return content;
}

Node* dialogItem(const ItemThumbnailViewModel& item) {
    auto* content =
        Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
            "View/Common_UI_Dialog_Item.ccbi");
    if (!content) return nullptr;
    auto text = [](const char* key) { return Quorvane::Localized::textOf("ItemListView", key); };
    std::string details =
        item.getDescription() + "\n\n" +
        Quorvane::String::format(Quorvane::Number::separate(item.getCount()), text("COUNT"));
    if (!item.getLimit().isUnlimited())
        details += "\n" + Quorvane::String::format(item.getLimit().toDisplayString("%Y-%m-%d %H:%M:%S"),
                                                   text("LIMIT"));
    content->setPicture("icon", item.getFileName());
    content->setText("title", item.getName());
    content->setText("description", details);
    return content;
}
