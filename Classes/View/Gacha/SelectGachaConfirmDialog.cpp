#include "Classes/View/Gacha/SelectGachaConfirmDialog.h"

#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Unit/List/UnitMarks.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "platform/engine/base/Make.h"

using Dialog = SelectGachaView::ConfirmDialog;
using Quorvane::ScrollView;

namespace {

Node* makeText(const std::string& words) {
    auto* label = engine::make<Quorvane::MultiColorLabel>();
    label->setHorizontalAlignment(engine::HAlign::center);
    label->setDefaultSize(22);
    label->setDefaultColor({65, 66, 88});
    label->setString(words);
    label->setAnchorPoint(Vec2(0.5f, 0.5f));
    return label;
}

// Rows of five.
Node* makePanel(const Vector<UnitModel*>& units, const std::set<int>& ownedLines) {
    constexpr int kColumns = 5;
    constexpr float kWidth = 415, kSide = 75, kPitch = 85, kAbove = 5;
    const int rows = (static_cast<int>(units.size()) + kColumns - 1) / kColumns;
    Node* panel = Node::create();
    panel->setContentSize(Size(kWidth, static_cast<float>(rows) * kPitch - (kPitch - kSide) + kAbove));
    for (int i = 0; i < static_cast<int>(units.size()); ++i) {
        UnitModel* unit = units[static_cast<std::size_t>(i)];
        auto* model = ThumbnailViewModel::create(unit);
        if (ownedLines.count(unit->getBaseUnitId()) != 0) markOwned(model);
        Thumbnail* thumbnail = Thumbnail::create();
        thumbnail->setScale(kSide / 100);
        thumbnail->set(model);
        thumbnail->setPosition(Vec2(
            kSide / 2 + static_cast<float>(i % kColumns) * kPitch,
            panel->getContentSize().height - kAbove - kSide / 2 - static_cast<float>(i / kColumns) * kPitch));
        thumbnail->setTarget(nullptr, [unit = RefPtr<UnitModel>(unit)](auto*) {
            DefaultTransition::pushTo(UnitDetailView::create(unit), true);
        });
        panel->addChild(thumbnail);
    }
    return panel;
}

}  // namespace

Dialog* Dialog::showDialog(SelectGachaView* view, const std::string& message, const Vector<UnitModel*>& units,
                           const std::set<int>& ownedLines, const std::string& lastWords,
                           const Callback& answered) {
    auto* dialog = engine::make<ConfirmDialog>(message, units, ownedLines, lastWords, answered);
    if (!dialog) return nullptr;
    dialog->setDialogType(DialogType::TwoButton, view->text("BUTTON_GACHA"), view->text("BUTTON_CANCEL"), "");
    dialog->show(nullptr, view);
    return dialog;
}

bool Dialog::init(const std::string& message, const Vector<UnitModel*>& units,
                  const std::set<int>& ownedLines, const std::string& lastWords, const Callback& answered) {
    constexpr float kWidth = 528, kViewHeight = 80, kGap = 40;
    if (!DialogLayer::init("", nullptr, nullptr, answered)) return false;
    Node *title = makeText(message), *below = makeText(lastWords), *panel = makePanel(units, ownedLines);
    auto* view = ScrollView::create(Size(panel->getContentSize().width, kViewHeight), panel);
    view->setDirection(engine::ScrollDirection::vertical);
    view->setGLContentOffset(Vec2());
    auto* bar = Quorvane::ScrollBar::create(view);
    bar->setVerticalScrollBarVisibility(Quorvane::ScrollBarVisibility::Auto);
    bar->setHorizontalScrollBarVisibility(Quorvane::ScrollBarVisibility::Never);
    bar->setMargin(Vec2(10, 0));

    const float textBelow = below->getContentSize().height, textAbove = title->getContentSize().height;
    Node* content = Node::create();
    content->setContentSize(Size(kWidth, textAbove + kGap + kViewHeight + kGap + textBelow));
    title->setPosition(kWidth / 2, content->getContentSize().height - kGap / 2 - textAbove / 2);
    bar->setPosition((kWidth - panel->getContentSize().width) / 2, textBelow + kGap);
    below->setPosition(kWidth / 2, textBelow / 2 + kGap / 2);
    for (Node* part : {title, static_cast<Node*>(bar), below}) content->addChild(part);
    setCloseButtonVisible(false);
    setContent(content);
    return true;
}
