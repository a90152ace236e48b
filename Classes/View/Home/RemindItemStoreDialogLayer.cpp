#include "Classes/View/Home/RemindItemStoreDialogLayer.h"

#include "Classes/Notification/ItemStoreNotifier.h"
#include "Classes/View/ItemStore/ItemStoreView.h"
#include "Classes/View/ItemStore/StoreRow.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/Button/ResponsiveUINodeButton.h"
#include "Classes/models/ItemStore/ItemStoreProductModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/LabelFactory.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <cstdlib>

using Drelm::Framework::UI::UILayer;
using Quorvane::Localized;

namespace {

constexpr float kWidth = 453, kRowHeight = 129, kMostHeight = 500;

UILayer* createRow(ItemStoreModel* store) {
    constexpr float kScale = 0.75f;
    auto* row =
        Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>("View/ShopView_ListItem.ccbi");
    if (!row) return nullptr;
    row->setScale(kScale);
    fillStoreRow(row, *store);
    return row;
}

}  // namespace

void MyPageView::showRemindItemStoreDialog(Next next) {
    PlayerModel* player = My::player();
    if (!player->shouldShowRemindItemStore()) return next();
    player->setShouldShowRemindItemStore(false);
    ItemStoreNotifier::subscribe();
    RemindItemStoreDialogLayer::Stores leaving;
    for (ItemStoreModel* store : My::stores()) {
        if (store->isRemindStore() && store->canExchangeAtLogin() && isClosingSoon(*store))
            leaving.pushBack(store);
    }
    if (leaving.empty()) return next();
    auto closed = [next](auto*, DialogLayer::ButtonID button) {
        if (button == DialogLayer::Button1)
            DefaultTransition::transitTo(TransitViews::ItemStoreList);
        else
            next();
    };
    if (!RemindItemStoreDialogLayer::showDialog(leaving, closed)) next();
}

MyPageView::RemindItemStoreDialogLayer* MyPageView::RemindItemStoreDialogLayer::showDialog(
    const Stores& stores, const Callback& closed) {
    auto dialog = RefPtr<RemindItemStoreDialogLayer>::adopt(new RemindItemStoreDialogLayer);
    if (!dialog->init(stores, closed)) return nullptr;
    auto text = [](const char* key) { return Localized::textOf("MyPageView", key); };
    dialog->setDialogType(DialogType::TwoButton, text("DIALOG_ITEM_STORE"), text("DIALOG_CLOSE"), "");
    dialog->show();
    return dialog;
}

bool MyPageView::RemindItemStoreDialogLayer::init(const Stores& given, const Callback& closed) {
    constexpr float kMargin = 30, kTitleSize = 22;
    if (!DialogLayer::init("", nullptr, nullptr, closed)) return false;
    stores = given;
    engine::Label* title =
        Quorvane::LabelFactory::create(Localized::textOf("MyPageView", "ITEM_STORE_REMIND"), kTitleSize);
    title->setColor({65, 66, 88});
    Node* list = createList();
    const Size shown(kWidth, std::min(list->getContentSize().height, kMostHeight));
    auto* view = Quorvane::ScrollView::create(shown, list);
    view->setDirection(engine::ScrollDirection::vertical);
    view->setGLContentOffset(Vec2(0, shown.height - list->getContentSize().height));
    auto* bar = Quorvane::ScrollBar::create(view);
    bar->setHorizontalScrollBarVisibility(Quorvane::ScrollBarVisibility::Never);
    bar->setMargin(Vec2(10, 0));

    Node* body = Node::create();
    body->setContentSize(
        Size(shown.width + 2 * kMargin, shown.height + title->getContentSize().height + 2 * kMargin));
    body->setAnchorPoint(Vec2(0.5f, 0.5f));
    bar->setPosition(kMargin, 0);
    body->addChild(bar);
    title->setAnchorPoint(Vec2(0.5f, 0));
    title->setPosition(body->getContentSize().width / 2, shown.height + kMargin);
    body->addChild(title);
    setContent(body);
    return true;
}

// The first on top. The rows leave the scrolling to the list.
Node* MyPageView::RemindItemStoreDialogLayer::createList() {
    Node* list = Node::create();
    const auto count = static_cast<float>(stores.size());
    list->setContentSize(Size(kWidth, count * kRowHeight));
    int number = 0;
    for (ItemStoreModel* store : stores) {
        UILayer* row = createRow(store);
        if (!row) continue;
        auto* button = ResponsiveUINodeButton::Create();
        button->setContentSize(Size(kWidth, kRowHeight));
        button->setAnchorPoint(Vec2(0.5f, 0.5f));
        button->setSwallowsTouches(false);
        button->AddDelegate(this);
        const float fromTop = kRowHeight * (static_cast<float>(number) + 0.5f);
        button->SetName(std::to_string(++number));
        row->setPosition(kWidth / 2, kRowHeight / 2);
        button->addChild(row);
        button->setPosition(kWidth / 2, list->getContentSize().height - fromTop);
        list->addChild(button);
    }
    return list;
}

void MyPageView::RemindItemStoreDialogLayer::OnTouchEnded(Touch* touch, Node* node) {
    DialogLayer::OnTouchEnded(touch, node);
    const int number = std::atoi(Drelm::Framework::UI::Component::UIInputComponent::nameOf(node).c_str());
    if (number < 1 || number > static_cast<int>(stores.size())) return;
    DefaultTransition::pushTo(ItemStoreView::create(stores[static_cast<std::size_t>(number) - 1]), true);
    close();
}
