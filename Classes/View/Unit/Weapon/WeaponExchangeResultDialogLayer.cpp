/*
 * Shows units and items as a grid of pictures under a message, in a dialog with an OK button.
 * init() turns the entries with a count other than zero into pictures, units first, and
 * createPanel() sets them out four to a line. The panel goes into a vertical scroll view of
 * limited height, and the dialog's content is then sized from that view and the message.
 */
#include "Classes/View/Unit/Weapon/WeaponExchangeResultDialogLayer.h"

#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/LabelFactory.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

namespace {

constexpr int kInALine = 4;
constexpr Size kCell{108, 109};

Thumbnail* showUnit(UnitModel* unit) {
    ThumbnailViewModel* model = ThumbnailViewModel::create(unit);
    model->setAutoEnhanceIconVisible(true);
    // Materials show how many there are; other units get the bug icon switched on instead.
    if (unit->isEnhanceMaterial() || unit->isAwakeMaterial())
        model->setStatus(ThumbnailViewModel::IndicateStatuses::Count);
    else
        model->setBugIconVisible(true);
    auto* thumbnail = Thumbnail::create();
    thumbnail->set(model);
    return thumbnail;
}

Node* showItem(const ItemModel* item) {
    auto* picture = Quorvane::QuorSprite::create(ImageStore::getImage(item->getImageFilename()));
    ViewHelper::applyCount(picture, static_cast<int>(item->getCount()));
    return picture;
}

Node* createPanel(const std::vector<Node*>& pictures) {
    // Rounds up to whole lines: five pictures give (5 + 3) / 4 = 2. None give 0 lines and a panel
    // without size.
    const int count = static_cast<int>(pictures.size()), lines = (count + kInALine - 1) / kInALine;
    Node* panel = Node::create();
    // Fewer than four pictures make the panel narrower, so that init() can centre them: three are
    // 324 wide, four or more 432.
    panel->setContentSize(Size(kCell.width * static_cast<float>(std::min(count, kInALine)),
                               kCell.height * static_cast<float>(lines)));
    for (int i = 0; i < count; ++i) {
        Node* picture = pictures[static_cast<std::size_t>(i)];
        picture->setScale(0.95f);
        // Positions are cell centres, and y grows upwards, so the line number is counted down from
        // the top. With five pictures in two lines, the first lands at (54, 163.5) and the fifth,
        // below it, at (54, 54.5).
        picture->setPosition(kCell.width * (static_cast<float>(i % kInALine) + 0.5f),
                             kCell.height * (static_cast<float>(lines - i / kInALine) - 0.5f));
        panel->addChild(picture);
    }
    return panel;
}

}  // namespace

WeaponExchangeResultDialogLayer* WeaponExchangeResultDialogLayer::showDialog(
    const engine::Vector<UnitModel*>& units, const engine::Vector<ItemModel*>& items, const Callback& closed,
    Node* parent) {
    auto* dialog = engine::make<WeaponExchangeResultDialogLayer>(units, items, closed);
    // If init() fails there is no dialog: nothing is shown and the caller gets null.
    if (dialog) dialog->show(parent);
    return dialog;
}

bool WeaponExchangeResultDialogLayer::init(const engine::Vector<UnitModel*>& units,
                                           const engine::Vector<ItemModel*>& items, const Callback& closed) {
    // 330 leaves room for three lines of 109, which make 327; a fourth brings the panel to 436,
    // and it has to scroll.
    constexpr float kWidth = 478, kMostHeight = 330, kGap = 24;
    if (!DialogLayer::init("", nullptr, nullptr, closed)) return false;
    setDialogType(DialogType::OK);
    std::vector<Node*> pictures;
    for (UnitModel* unit : units) {
        if (unit->getCount() != 0) pictures.push_back(showUnit(unit));
    }
    for (const ItemModel* item : items) {
        if (item->getCount() != 0) pictures.push_back(showItem(item));
    }
    Node* panel = createPanel(pictures);
    const Size all = panel->getContentSize(), shown(all.width, std::min(all.height, kMostHeight));
    auto* view = Quorvane::ScrollView::create(shown, panel);
    view->setDirection(engine::ScrollDirection::vertical);
    view->setGLContentOffset(Vec2());
    auto* bar = Quorvane::ScrollBar::create(view);
    bar->setHorizontalScrollBarVisibility(Quorvane::ScrollBarVisibility::Never);
    bar->setMargin(Vec2(10, 0));
    auto* message = Quorvane::LabelFactory::create(
        Quorvane::Localized::textOf("WeaponExchangeResultDialogLayer", "MESSAGE_EXCHANGE_ITEMS"), 24,
        Size(kWidth, 0), engine::HAlign::center, engine::VAlign::top);
    message->setColor(engine::Color3B(65, 66, 88));

    Node* content = Node::create();
    // The message has to exist by now, as its height depends on how the text wraps within kWidth.
    // Two lines of pictures need 218 + 24 plus that height.
    content->setContentSize(Size(kWidth, shown.height + kGap + message->getContentSize().height));
    // Centres the grid: at 432 wide it starts at (478 - 432) / 2 = 23.
    bar->setPosition((kWidth - shown.width) / 2, 0);
    // Anchored by its top edge to the top of the content, the message keeps kGap between itself
    // and the pictures.
    message->setAnchorPoint(Vec2(0.5f, 1));
    message->setPosition(kWidth / 2, content->getContentSize().height);
    content->addChild(bar);
    content->addChild(message);
    setContent(content);
    return true;
}
