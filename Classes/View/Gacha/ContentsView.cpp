#include "Classes/View/Gacha/ContentsView.h"

#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Gacha/GachaElement.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Notification/NotificationChecker.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/text/Label.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using engine::whileAlive;
using Element = GachaModel::Element;
using Quorvane::Localized;

bool GachaView::IGachaContentsView::open(GachaView* view, const char* layoutFile) {
    if (!Layer::init()) return false;
    gachaView = view;
    contentsLayer = CCBManager::getInstance()->readFile<UILayer>(layoutFile);
    if (!contentsLayer) return false;
    addChild(contentsLayer);
    contentsLayer->whenTapped("btn_Gacha_Left", [this] { scrollUnits(false); });
    contentsLayer->whenTapped("btn_Gacha_Right", [this] { scrollUnits(true); });
    return true;
}

void GachaView::IGachaContentsView::onEnter() {
    Layer::onEnter();
    contentsLayer->playTimeline("Default Timeline");
    NotificationChecker::check(NotificationChecker::Gacha, std::to_string(gacha().getId()));
}

void GachaView::IGachaContentsView::showTitle(bool hasUnits) {
    contentsLayer->setShown("NoticeFrame", !hasUnits);
    contentsLayer->setShown("NoticeFrame_pickup", hasUnits);
    contentsLayer->setText("title", gacha().getDescription());
    for (const char* banner : {"banner1", "banner2"})
        contentsLayer->setPicture(banner, ImageStore::getImage(gacha().getBanner()));
    if (gacha().getId() != Quorvane::MyBase::application()->getConstantAsInt("TUTORIAL_MISSION_GACHA_ID", 0))
        return;
    for (const char* name : {"Title_Rare1", "Title_Rare2"})
        contentsLayer->setText(name, Localized::textOf("GachaView", "TITLE_BEGINNER_GACHA"));
}

// ---- Buttons ----

void GachaView::IGachaContentsView::clearDrawButtons(std::initializer_list<const char*> places) {
    offered.clear();
    lastDrawButton = nullptr;
    for (const char* name : places) {
        if (Node* place = contentsLayer->GetUIComponent(name)) place->removeAllChildren();
    }
}

UILayer* GachaView::IGachaContentsView::addDrawButton(const char* place, Element* element,
                                                      const char* layoutFile) {
    auto* button = CCBManager::getInstance()->readFile<UILayer>(layoutFile);
    Node* parent = contentsLayer->GetUIComponent(place);
    if (!button || !parent) return nullptr;
    showPrice(button, element);
    showCampaign(button, element);
    showLimit(button, element);
    // A list that has come meanwhile has made the elements anew.
    button->whenTapped("btn_Gacha_Draw", [this, kept = RefPtr<Element>(element)] {
        Element* same = gacha().getSameElement(*kept);
        drawTapped(same ? same : kept.get());
    });
    parent->addChild(button);
    offered.pushBack(element);
    return lastDrawButton = button;
}

void GachaView::IGachaContentsView::showPrice(UILayer* button, const Element* element) {
    constexpr int kWideCost = 100, kMostShown = 99;
    auto setText = [button](const char* name, const std::string& text) {
        if (button->getOptionalComponent(name)) button->setText(name, text);
    };
    auto setShown = [button](const char* name, bool on) {
        if (button->getOptionalComponent(name)) button->setShown(name, on);
    };
    const std::string& code = element->getItemCode();
    const bool isPolygon = code == "polygon" || code == "purchase_polygon";
    setShown("polygon", isPolygon);
    setShown("item_ticket", !isPolygon);
    setShown("item", !isPolygon);
    for (const char* name : {"lbl_cost_poly", "lbl_cost_item", "lbl_cost"})
        setText(name, std::to_string(element->getCost()));
    Node* cost = button->getOptionalComponent("lbl_cost_poly");
    if (cost && element->getCost() >= kWideCost) cost->setScale(0.65f);
    const bool isOne = element->getDrawCount() == 1;
    setText("DrawCount", std::to_string(element->getDrawCount()));
    setText("DrawWord", Localized::textOf("GachaView", isOne ? "DRAW_ONE" : "DRAW_SEVERAL"));
    if (isPolygon) return;

    const ItemModel* item = My::itemOf(code);
    if (!item) item = ItemModel::createFromCode(code, true);
    if (!item) return;
    const long long held = item->getCount();
    setText("lbl_own", held > kMostShown ? std::to_string(kMostShown) + "+" : std::to_string(held));
    setText("TicketName", item->getName());
    for (const char* name : {"ico_item", "TicketView"}) {
        if (button->getOptionalComponent(name))
            button->setPicture(name, ImageStore::getImage(item->getImageFilename()));
    }
}

void GachaView::IGachaContentsView::showCampaign(UILayer* button, const Element* element) {
    const bool hasText = !element->getCampaignText().empty();
    const bool hasPicture = !hasText && !element->getCampaignImage().empty();
    button->setShown("ButtonNews", hasText);
    button->setShown("ButtonNews_img", hasPicture);
    if (hasText) initCampaignTextLabel(button->GetUIComponent<engine::Label>("ButtonNews"), element);
    if (hasPicture) button->setPicture("ButtonNews_img", ImageStore::getImage(element->getCampaignImage()));
}

void GachaView::IGachaContentsView::initCampaignTextLabel(engine::Label* label, const Element* element) {
    constexpr const char* kFont = "00_common/FZY3B--B51-0.ttf";
    static constexpr engine::Color4B kColors[] = {
        {255, 105, 44, 255}, {255, 0, 0, 255}, {2, 3, 255, 255}, {0, 153, 68, 255}, {136, 127, 3, 255}};
    if (!label) return;
    label->setString(element->getCampaignText());
    label->setColor(engine::Color3B::white);
    label->setTextColor(kColors[static_cast<int>(element->getCampaignTextColor())]);
    // Korean letters keep the font of their layout.
    if (Localized::currentLanguage() == "ko") return label->enableOutline(engine::Color4B::white, 2);
    if (engine::Files::exists(kFont)) {
        label->setTTFConfig({kFont, 21});
        label->setAdditionalKerning(-6);
        label->setLineHeight(22);
    }
    label->enableOutline(engine::Color4B::white, 4);
}

void GachaView::IGachaContentsView::showLimit(UILayer* button, const Element* element) {
    using Limit = Element::LimitType;
    const Limit limit = element->getLimitType();
    if (limit == Limit::None) return;
    if (button->getOptionalComponent("LimitMessage")) {
        button->setShown("LimitMessage", true);
        button->setShown("LimitRange_Remaining", limit == Limit::All || limit == Limit::Term);
        button->setShown("LimitRange_Date", limit == Limit::Day);
        button->setShown("LimitRange_Week", limit == Limit::Week);
        button->setShown("LimitRange_Month", limit == Limit::Month);
        button->setText("LimitCount", std::to_string(element->getDrawableTime()));
    }
    if (element->getDrawableTime() > 0) return;
    button->playTimeline("CountOver");
    if (Node* news = button->getOptionalComponent("ButtonNews_img")) news->setColor(engine::Color3B::grey);
    if (auto* input = button->GetUIComponent<UIInputComponent>("btn_Gacha_Draw")) input->SetEnabled(false);
}

// ---- Who comes more often ----

void GachaView::IGachaContentsView::showUnits(const Vector<UnitModel*>& units) {
    constexpr float kStep = 76.4f, kEdge = 27.8f, kHalf = 31, kScale = 0.62f;
    constexpr std::size_t kFitting = 7;
    for (const char* arrow : {"btn_Gacha_Left", "btn_Gacha_Right"})
        contentsLayer->setShown(arrow, units.size() > kFitting);
    Node* area = contentsLayer->GetUIComponent("pickup_area");
    if (units.empty() || !area) return;
    const Size size = area->getContentSize();
    Node* strip = Node::create();
    strip->setContentSize(
        Size(std::max(size.width, static_cast<float>(units.size()) * kStep + 2 * kEdge), size.height));
    float x = kEdge + kHalf;
    for (UnitModel* unit : units) {
        auto* model = ThumbnailViewModel::create(unit);
        model->setStatus(ThumbnailViewModel::IndicateStatuses::None);
        Thumbnail* thumbnail = Thumbnail::create();
        thumbnail->setScale(kScale);
        thumbnail->set(model);
        thumbnail->setPosition(Vec2(x, size.height / 2));
        thumbnail->setTarget(nullptr, [unit = RefPtr<UnitModel>(unit)](auto*) {
            DefaultTransition::pushTo(UnitDetailView::createStatusMax(unit), true);
        });
        strip->addChild(thumbnail);
        x += kStep;
    }
    area->removeAllChildren();
    auto* view = Quorvane::ScrollView::create(size, strip);
    view->setDirection(engine::ScrollDirection::horizontal);
    view->setContentOffset(Vec2());
    area->addChild(view);
}

void GachaView::IGachaContentsView::scrollUnits(bool toEnd) {
    Node* area = contentsLayer->GetUIComponent("pickup_area");
    auto* view = area && !area->getChildren().empty()
                     ? dynamic_cast<Quorvane::ScrollView*>(area->getChildren().front())
                     : nullptr;
    if (!view) return;
    const float end = view->getViewSize().width - view->getContentSize().width;
    view->setContentOffset(Vec2(toEnd ? end : 0, view->getContentOffset().y));
}
