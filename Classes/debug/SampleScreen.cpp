// A small unit book: list, dialog, edit box, particles, movie and a masked picture, all from layout files.
#include "Classes/debug/SampleLayout.h"
#include "Classes/debug/ShowcaseScene.h"
#include "Classes/debug/TapTable.h"
#include "platform/engine/action/Eases.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/drawing/ClippingNode.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/effect/ParticleSystem.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/layout/AnimationManager.h"
#include "platform/engine/layout/LWFNode.h"
#include "platform/engine/node/Layer.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/widget/EditBox.h"
#include "platform/engine/widget/TableView.h"

namespace {

struct Unit {
    const char *name, *mark;
    int power;
};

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

std::string faceOf(int unit) {
    return "debug/face_" + std::to_string(unit + 1) + ".png";
}
std::string heroOf(int unit) {
    return "debug/hero_" + std::to_string(unit + 1) + ".png";
}

class UnitRow : public TapTableCell {
public:
    explicit UnitRow(const Size& size) : layout("debug/UnitBookRow", size) { addChild(layout.root()); }

    void show(int unit) {
        layout.setText("name", units[unit].name);
        layout.setText("power", "戦力 " + std::to_string(units[unit].power));
        layout.setPicture("face", faceOf(unit));
        layout.setPicture("mark", std::string("debug/mark_") + units[unit].mark + ".png");
    }
    void setPressed(bool on) override { layout.timelines().run(on ? "press" : "release"); }

private:
    SampleLayout layout;
};

class UnitDialog : public engine::Layer, private engine::AnimationDelegate {
public:
    explicit UnitDialog(int unit)
        : layout("debug/UnitBookDialog", engine::Director::getInstance()->getWinSize()) {
        init();
        addChild(layout.root());
        layout.setText("name", units[unit].name);
        layout.setText("text", std::string("戦力は ") + std::to_string(units[unit].power) +
                                   "。塔の上で待っている。いっしょに戦えば、どんな敵もこわくない。");
        layout.setPicture("picture", heroOf(unit));
        layout.onTap("btn_ok", [this] { layout.timelines().run("close"); });
        layout.timelines().setDelegate(this);
        setTouchMode(engine::TouchMode::oneByOne);  // nothing below is reached
        setTouchEnabled(true);
    }

private:
    void timelineCompleted(const char* name) override {
        if (std::string(name) == "close") removeFromParent();
    }

    SampleLayout layout;
};

class SampleScreen : public engine::Layer,
                     private engine::TableViewDataSource,
                     private engine::EditBoxDelegate {
public:
    SampleScreen() : layout("debug/UnitBook", engine::Director::getInstance()->getWinSize()) {
        init();
        addChild(layout.root());
        makePortrait();
        makeMovie();
        makeSearch();
        filter("");
        Node* anchor = layout.find("listAnchor");
        table = new TapTable;
        table->initWithViewSize(anchor->getContentSize(), nullptr);
        table->autorelease();
        table->setDirection(engine::ScrollDirection::vertical);
        table->setVerticalFillOrder(engine::FillOrder::topDown);
        table->setDataSource(this);
        table->reloadData();
        table->onTap = [this](long row) { open(found[static_cast<std::size_t>(row)]); };
        anchor->addChild(table);
    }

private:
    // A creature behind a round hole, under a ring of sparks.
    void makePortrait() {
        Node* anchor = layout.find("portraitAnchor");
        Size size = anchor->getContentSize();
        engine::Sprite* mask = engine::Sprite::create("debug/mask.png");
        mask->setPosition(Vec2(size / 2));
        engine::ClippingNode* window = engine::ClippingNode::create(mask);
        window->setAlphaThreshold(0.5f);
        engine::Sprite* ground = engine::Sprite::create("00_common/bg_night.png");
        ground->setPosition(Vec2(size / 2));
        ground->setScale(0.45f);
        portrait = engine::Sprite::create(heroOf(0));
        portrait->setPosition(Vec2(size / 2));
        portrait->setScale(0.85f);
        window->addChild(ground);
        window->addChild(portrait);
        anchor->addChild(window);
        layout.find("sparkleAnchor")->addChild(engine::ParticleSystem::create("debug/sparkle.plist"));
    }
    void makeMovie() {
        Node* anchor = layout.find("movieAnchor");
        engine::LWFNode* movie = engine::LWFNode::create("debug/touch.lwf");
        movie->fitForHeight(anchor->getContentSize().width, anchor->getContentSize().height);
        movie->addEventHandler("hop", [this] {
            portrait->runAction(engine::Sequence::create(
                engine::EaseSineOut::create(engine::MoveBy::create(0.15f, Vec2(0, 14))),
                engine::EaseBounceOut::create(engine::MoveBy::create(0.4f, Vec2(0, -14)))));
        });
        anchor->addChild(movie);
    }
    void makeSearch() {
        Node* anchor = layout.find("searchAnchor");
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
        layout.onTap("btn_search", [this] { search(); });
    }

    void open(int unit) {
        portrait->setTexture(heroOf(unit));
        auto dialog = RefPtr<UnitDialog>::adopt(new UnitDialog(unit));
        addChild(dialog);
    }
    void search() {
        filter(box->getText());
        layout.find("nothing")->setVisible(found.empty());
        table->reloadData();
    }
    void filter(const std::string& text) {
        found.clear();
        for (int i = 0; i < unitCount; ++i) {
            if (std::string(units[i].name).find(text) != std::string::npos) found.push_back(i);
        }
    }

    void editBoxReturn(engine::EditBox*) override { search(); }

    Size cellSizeForTable(engine::TableView* view) override { return Size(view->getViewSize().width, 104); }
    long numberOfCellsInTableView(engine::TableView*) override { return static_cast<long>(found.size()); }
    engine::TableViewCell* tableCellAtIndex(engine::TableView* view, long index) override {
        auto row = static_cast<UnitRow*>(view->dequeueCell());
        if (!row) {
            row = new UnitRow(cellSizeForTable(view));
            row->autorelease();
        }
        row->show(found[static_cast<std::size_t>(index)]);
        return row;
    }

    SampleLayout layout;
    engine::Sprite* portrait = nullptr;
    engine::EditBox* box = nullptr;
    TapTable* table = nullptr;
    std::vector<int> found;
};

Scene* makeSampleScene() {
    Scene* scene = Scene::create();
    scene->addChild(RefPtr<SampleScreen>::adopt(new SampleScreen));
    return scene;
}

const ShowcaseScene sample("sample",
                           "A unit book: list, dialog, search field, particles, movie, masked picture",
                           makeSampleScene);

}  // namespace
