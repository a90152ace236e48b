// The gallery itself: a list of its pages, and a frame around the one that is open.
#include "Classes/debug/Gallery/GalleryPage.h"
#include "Classes/debug/ShowcaseScene.h"
#include "libs/Quorvane/View/Button.h"
#include "libs/Quorvane/View/LabelFactory.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/List/TableView.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/node/Scene.h"

#include <map>

using engine::Color3B;
using engine::Color4B;
using engine::TableViewCell;
using Quorvane::LabelFactory;

namespace {

// Made on first use, because the pages of other source files register during static
// initialisation, whose order across files isn't fixed. The map is never deleted, so it also
// outlasts those objects. Its keys keep the pages sorted by name.
std::map<std::string, const GalleryPage*>& registered() {
    static auto* pages = new std::map<std::string, const GalleryPage*>;
    return *pages;
}

constexpr float kWidth = 640, kRowWidth = 560, kRowHeight = 70;

class Gallery : public engine::Layer, engine::TableViewDataSource, engine::TableViewDelegate {
public:
    bool init() override {
        if (!Layer::init()) return false;
        Node* background = engine::Sprite::create("00_common/bg_night.png");
        background->setPosition(kWidth / 2, 568);
        addChild(background);
        title = LabelFactory::create("", 40);
        title->setPosition(kWidth / 2, 1080);
        addChild(title);
        said = LabelFactory::create("", 28);
        said->setPosition(kWidth / 2, 36);
        // Order 2 keeps the message, like the back button below, in front of the page, which open
        // adds with the default order.
        addChild(said, 2);
        back = Quorvane::Button::create();
        back->setImageFile("00_common/btn_back.png");
        back->setPosition(64, 1080);
        back->setTarget([this] { open(nullptr); });
        addChild(back, 2);

        auto keys = engine::KeyListener::create();
        // Any key leads back to the list, whichever it is.
        keys->onKeyReleased = [this](engine::KeyCode, Event*) { open(nullptr); };
        getEventDispatcher()->addListener(keys, this);
        // Comes last, since open uses the title, the message and the back button.
        open(nullptr);
        return true;
    }

private:
    void open(const GalleryPage* page) {
        // shown is null just once, on the call from init.
        if (shown) shown->removeFromParent();
        title->setString(page ? page->name : "Gallery");
        // Cleared before the page is made, so that whatever a page reports while it is being built
        // stays visible.
        said->setString("");
        // Null stands for the list, which has nowhere to go back to.
        back->setVisible(page);
        back->setEnable(page);
        shown = page ? page->make([this](const std::string& text) { said->setString(text); }) : makeList();
        addChild(shown);
    }

    Node* makeList() {
        auto* list = Quorvane::TableView::create(this, Size(kRowWidth, 960), nullptr, 10, 10);
        list->setVerticalFillOrder(engine::FillOrder::topDown);
        list->setDelegate(this);
        auto* bar = Quorvane::ScrollBar::create(list);
        // (640 - 560) / 2 puts the list 40 points from the left edge. The bar is returned in the
        // list's stead, as it holds the list.
        bar->setPosition((kWidth - kRowWidth) / 2, 60);
        return bar;
    }

    Size cellSizeForTable(engine::TableView*) override { return Size(kRowWidth, kRowHeight); }
    long numberOfCellsInTableView(engine::TableView*) override {
        return static_cast<long>(GalleryPage::all().size());
    }
    TableViewCell* tableCellAtIndex(engine::TableView*, long index) override {
        const auto row = static_cast<std::size_t>(index);
        TableViewCell* cell = TableViewCell::create();
        // The plate is 8 points less high than its row, which leaves a gap between neighbours.
        Node* plate = gallery::makePlate(GalleryPage::all()[row]->name, Size(kRowWidth, kRowHeight - 8), row);
        plate->setPosition(kRowWidth / 2, kRowHeight / 2);
        cell->addChild(plate);
        return cell;
    }
    void tableCellHighlight(engine::TableView*, TableViewCell* cell) override {
        // The plate is the cell's first child, as tableCellAtIndex adds nothing before it.
        cell->getChildren().front()->setScale(0.97f);
    }
    void tableCellUnhighlight(engine::TableView*, TableViewCell* cell) override {
        cell->getChildren().front()->setScale(1);
    }
    void tableCellTouched(engine::TableView*, TableViewCell* cell) override {
        // A cell's index is the page's place in the order of names, the same as when the cell was
        // filled.
        open(GalleryPage::all()[static_cast<std::size_t>(cell->getIndex())]);
    }

    engine::Label *title = nullptr, *said = nullptr;
    Quorvane::Button* back = nullptr;
    Node* shown = nullptr;
};

ShowcaseScene scene("gallery", "Every widget of the screens, a page each", [] {
    Scene* made = Scene::create();
    made->addChild(engine::make<Gallery>());
    return made;
});

}  // namespace

GalleryPage::GalleryPage(std::string name, std::function<Node*(const Say&)> make)
    : name(std::move(name)), make(std::move(make)) {
    // The parameter of the same name has been moved from, hence this->name. The map keeps the bare
    // address, so a page must live as long as the gallery may be used, and a second page with a
    // taken name replaces the first.
    registered()[this->name] = this;
}

std::vector<const GalleryPage*> GalleryPage::all() {
    std::vector<const GalleryPage*> pages;
    for (const auto& entry : registered()) pages.push_back(entry.second);
    return pages;
}

Node* gallery::makeText(const std::string& text, float size, Vec2 place) {
    engine::Label* label = LabelFactory::create(text, size);
    label->setPosition(place);
    return label;
}

Node* gallery::makeButton(const std::string& text, Vec2 place, std::function<void()> callback) {
    auto* button = Quorvane::Button::create();
    button->setImageFile("00_common/btn_blue_small.png");
    button->setPosition(place);
    button->setTarget(std::move(callback));
    button->addChild(makeText(text, 26, Vec2(button->getContentSize()) / 2), 20);
    return button;
}

Node* gallery::makePlate(const std::string& text, const Size& size, std::size_t colour) {
    static const Color4B colours[] = {{88, 126, 214, 255},
                                      {72, 160, 150, 255},
                                      {196, 120, 80, 255},
                                      {150, 100, 190, 255},
                                      {190, 90, 120, 255}};
    // The number wraps round the five colours, so a row index will do: row 7 gets colour 2.
    Node* plate = engine::ColorLayer::create(colours[colour % std::size(colours)], size.width, size.height);
    // Layers are placed by their lower left corner unless this is switched off; callers give the
    // plate's middle.
    plate->ignoreAnchorPointForPosition(false);
    plate->addChild(makeText(text, 34, Vec2(size) / 2));
    return plate;
}
