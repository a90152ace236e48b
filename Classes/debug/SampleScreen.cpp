// A small unit book: list, dialog, edit box, particles, movie and a masked picture, all from layout files.
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/debug/ShowcaseScene.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Eases.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/ClippingNode.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/effect/ParticleSystem.h"
#include "platform/engine/layout/LWFNode.h"
#include "platform/engine/node/Layer.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/widget/EditBox.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;

namespace {

// The mark is the part of a picture's name that tells the element: "fire" leads to
// debug/mark_fire.png.
struct Unit {
    const char *name, *mark;
    int power;
};

// The order matters: a unit's position here also picks its face and hero pictures, so a unit
// inserted in the middle shifts the pictures of those after it.
constexpr Unit units[] = {
    {"炎の剣士アルタ", "fire", 1820},    {"水の歌姫ミーナ", "aqua", 1640},
    {"森の番人オルグ", "wood", 2110},    {"雷の使いリク", "elec", 1975},
    {"火竜の子ボルト", "fire", 980},     {"氷の騎士セリア", "aqua", 2240},
    {"花の精ポポロ", "wood", 760},       {"星詠みのカノン", "elec", 1530},
    {"紅の盗賊ジャン", "fire", 1410},    {"海賊船長ドレイ", "aqua", 1890},
    {"大樹の賢者ヨモ", "wood", 2050},    {"電光石火のピノ", "elec", 1280},
    {"灼熱の料理人ゴン", "fire", 1105},  {"雨乞いの巫女シズ", "aqua", 1725},
    {"きのこ隊長マッシュ", "wood", 640}, {"発明家エジソ", "elec", 1350},
    {"不死鳥フェニ", "fire", 2480},      {"人魚姫ルル", "aqua", 1590},
    {"緑の弓使いロビ", "wood", 1680},    {"雷神の太鼓持ちドン", "elec", 2330},
};
constexpr int unitCount = static_cast<int>(sizeof units / sizeof *units);

// Pictures count from 1 and units from 0, so unit 0 has debug/face_1.png and unit 19 has
// debug/face_20.png.
std::string faceOf(int unit) {
    return "debug/face_" + std::to_string(unit + 1) + ".png";
}
std::string heroOf(int unit) {
    return "debug/hero_" + std::to_string(unit + 1) + ".png";
}

// The screen is the data source and delegate of its own table and the delegate of its edit box.
// Text from the box passes through filter() into found, and the table reads its rows from there. A
// touched row goes back through found to a unit, which open() shows in the portrait and in a
// dialog.
class SampleScreen : public engine::Layer,
                     engine::TableViewDataSource,
                     engine::TableViewDelegate,
                     engine::EditBoxDelegate {
public:
    bool init() override {
        layout = CCBManager::getInstance()->readFile<UILayer>("debug/UnitBook.ccbi");
        // Without its layout the screen refuses to start, since the steps below look up their
        // anchors in it.
        if (!Layer::init() || !layout) return false;
        addChild(layout);
        makePortrait();
        makeMovie();
        makeSearch();
        // An empty text is contained in every name, so the list starts with all the units. This
        // calls filter() and not search(), because search() reloads a list that does not exist
        // yet.
        filter("");
        Node* place = layout->GetUIComponent("listAnchor");
        // The table gets its size from the anchor in the layout, so the layout file decides where
        // the list sits and how large it is.
        list = ResponsiveTableView::create(this, place->getContentSize());
        list->setDelegate(this);
        place->addChild(list);
        return true;
    }

private:
    // A creature behind a round hole, under a ring of sparks.
    void makePortrait() {
        Node* anchor = layout->GetUIComponent("portraitAnchor");
        Size size = anchor->getContentSize();
        engine::Sprite* mask = engine::Sprite::create("debug/mask.png");
        mask->setPosition(Vec2(size / 2));
        engine::ClippingNode* window = engine::ClippingNode::create(mask);
        // The mask's transparency cuts the hole: where its alpha is below one half, nothing of the
        // ground or the portrait is drawn.
        window->setAlphaThreshold(0.5f);
        engine::Sprite* ground = engine::Sprite::create("00_common/bg_night.png");
        ground->setPosition(Vec2(size / 2));
        ground->setScale(0.45f);
        portrait = engine::Sprite::create(heroOf(0));
        portrait->setPosition(Vec2(size / 2));
        portrait->setScale(0.85f);
        // The ground goes in before the portrait, so that the creature stands in front of it.
        window->addChild(ground);
        window->addChild(portrait);
        anchor->addChild(window);
        layout->GetUIComponent("sparkleAnchor")
            ->addChild(engine::ParticleSystem::create("debug/sparkle.plist"));
    }
    void makeMovie() {
        Node* anchor = layout->GetUIComponent("movieAnchor");
        engine::LWFNode* movie = engine::LWFNode::create("debug/touch.lwf");
        movie->fitForHeight(anchor->getContentSize().width, anchor->getContentSize().height);
        // The movie sends "hop" and the portrait jumps: 14 up in 0.15 seconds, then 14 down with a
        // bounce in 0.4. Both moves are relative and cancel out, so the portrait ends where it
        // began, even if a second hop starts during the first.
        movie->addEventHandler("hop", [this] {
            portrait->runAction(engine::Sequence::create(
                engine::EaseSineOut::create(engine::MoveBy::create(0.15f, Vec2(0, 14))),
                engine::EaseBounceOut::create(engine::MoveBy::create(0.4f, Vec2(0, -14)))));
        });
        anchor->addChild(movie);
    }
    void makeSearch() {
        Node* anchor = layout->GetUIComponent("searchAnchor");
        box = engine::EditBox::create(anchor->getContentSize(), engine::NineSlice::create("debug/field.png"));
        box->setPosition(Vec2(anchor->getContentSize() / 2));
        box->setFont("", 26);
        box->setFontColor(engine::Color3B(60, 50, 40));
        box->setPlaceholderFont("", 26);
        box->setPlaceholderFontColor(engine::Color3B::grey);
        box->setPlaceHolder("名前で探す");
        box->setMaxLength(12);
        box->setDelegate(this);
        anchor->addChild(box);
        // The button and the end of typing, in editBoxReturn(), both lead to search(). Running it
        // twice with the same text gives the same list.
        layout->GetUIComponent<UIInputComponent>("btn_search")->AddTouchEndDelegate([this] { search(); });
    }

    // Takes an index into units, not a row of the list. The two differ as soon as a search has
    // narrowed the list.
    void open(int unit) {
        portrait->setTexture(heroOf(unit));
        DialogLayer* dialog =
            DialogLayer::showOKDialog("戦力は " + std::to_string(units[unit].power) +
                                          "。\n塔の上で待っている。\nどんな敵もこわくない。",
                                      nullptr);
        dialog->setHeaderVisible(true);
        dialog->setHeaderTitle(units[unit].name);
    }
    // The order counts: found is rebuilt first, then the hint for an empty result is shown or
    // hidden, and the table reloads last, because it reads found.
    void search() {
        filter(box->getText());
        layout->setShown("nothing", found.empty());
        list->reloadData();
    }
    // Collects the indices of units whose name contains the text, in the order of the table above.
    // Searching for "火" gives found = {4, 11}, since that character occurs in the fifth and the
    // twelfth name. The match is exact, so "炎" does not count as "火".
    void filter(const std::string& text) {
        found.clear();
        for (int i = 0; i < unitCount; ++i) {
            if (std::string(units[i].name).find(text) != std::string::npos) found.push_back(i);
        }
    }

    void editBoxReturn(engine::EditBox*) override { search(); }

    Size cellSizeForTable(engine::TableView* view) override { return Size(view->getViewSize().width, 104); }
    long numberOfCellsInTableView(engine::TableView*) override { return static_cast<long>(found.size()); }
    // Translates the row into a unit before anything is filled in. After a search for "火", row 1
    // stands for unit 11 and shows debug/face_12.png and debug/mark_elec.png.
    engine::TableViewCell* tableCellAtIndex(engine::TableView* view, long index) override {
        const int unit = found[static_cast<std::size_t>(index)];
        auto [cell, content, root] = listRow(view, index, "debug/UnitBookRow.ccbi");
        content->setText("name", units[unit].name);
        content->setText("power", "戦力 " + std::to_string(units[unit].power));
        content->setPicture("face", faceOf(unit));
        content->setPicture("mark", std::string("debug/mark_") + units[unit].mark + ".png");
        return cell;
    }
    void tableCellTouched(engine::TableView*, engine::TableViewCell* cell) override {
        // The same translation as for drawing, so a touch opens the unit that the row shows.
        open(found[static_cast<std::size_t>(cell->getIndex())]);
    }

    // Plain pointers: the nodes belong to the node tree below this layer, which keeps them alive.
    UILayer* layout = nullptr;
    engine::Sprite* portrait = nullptr;
    engine::EditBox* box = nullptr;
    ResponsiveTableView* list = nullptr;
    // Indices into units, one for each row. Whoever changes it must reload the table, or rows on
    // the screen may point past its end.
    std::vector<int> found;
};

Scene* makeSampleScene() {
    Scene* scene = Scene::create();
    scene->addChild(engine::make<SampleScreen>());
    return scene;
}

const ShowcaseScene sample("sample",
                           "A unit book: list, dialog, search field, particles, movie, masked picture",
                           makeSampleScene);

}  // namespace
