#include "Classes/debug/MenuScreen.h"

#include "Classes/debug/SampleLayout.h"
#include "Classes/debug/TapTable.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/layout/AnimationManager.h"
#include "platform/engine/node/Layer.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"

using engine::Director;

namespace {

constexpr float kFadeSeconds = 0.4f;
constexpr float kRowHeight = 104;

Action& backKeyAction() {
    static auto* action = new Action;
    return *action;
}

// One listener for the whole run.
void listenForBackKey() {
    static engine::KeyListener* listener = nullptr;
    Director::getInstance()->getEventDispatcher()->removeListener(listener);
    if (!listener) {
        listener = engine::KeyListener::create();
        listener->retain();
        listener->onKeyReleased = [](engine::KeyCode, Event*) {
            if (Action back = std::exchange(backKeyAction(), nullptr)) back();
        };
    }
    Director::getInstance()->getEventDispatcher()->addListener(listener, 1);
}

class RowCell : public TapTableCell {
public:
    explicit RowCell(const Size& size) : layout("debug/MenuScreenRow", size) { addChild(layout.root()); }

    void show(const MenuRow& row) {
        layout.setText("name", row.name);
        layout.setText("text", row.text);
        layout.find("picture")->setVisible(!row.picture.empty());
        if (!row.picture.empty()) layout.setPicture("picture", row.picture);
    }
    void setPressed(bool on) override { layout.timelines().run(on ? "press" : "release"); }

private:
    SampleLayout layout;
};

class Menu : public engine::Layer, private engine::TableViewDataSource {
public:
    Menu(const std::string& title, std::vector<MenuRow> newRows)
        : layout("debug/MenuScreen", Director::getInstance()->getWinSize()), rows(std::move(newRows)) {
        init();
        addChild(layout.root());
        layout.setText("title", title);
        Node* anchor = layout.find("listAnchor");
        table = RefPtr<TapTable>::adopt(new TapTable);
        table->initWithViewSize(anchor->getContentSize(), nullptr);
        table->setDirection(engine::ScrollDirection::vertical);
        table->setVerticalFillOrder(engine::FillOrder::topDown);
        table->setDataSource(this);
        table->onTap = [this](long row) { rows.at(static_cast<std::size_t>(row)).open(); };
        anchor->addChild(table);
        table->reloadData();
    }

private:
    Size cellSizeForTable(engine::TableView* view) override {
        return {view->getViewSize().width, kRowHeight};
    }
    long numberOfCellsInTableView(engine::TableView*) override { return static_cast<long>(rows.size()); }
    engine::TableViewCell* tableCellAtIndex(engine::TableView* view, long index) override {
        auto* row = static_cast<RowCell*>(view->dequeueCell());
        if (!row) {
            row = new RowCell(cellSizeForTable(view));
            row->autorelease();
        }
        row->show(rows[static_cast<std::size_t>(index)]);
        return row;
    }

    SampleLayout layout;
    std::vector<MenuRow> rows;
    RefPtr<TapTable> table;
};

}  // namespace

Scene* makeMenu(const std::string& title, std::vector<MenuRow> rows) {
    Scene* scene = Scene::create();
    auto* menu = new Menu(title, std::move(rows));
    menu->autorelease();
    scene->addChild(menu);
    return scene;
}

void showScene(Scene* scene, Action back) {
    if (!scene) return;
    listenForBackKey();
    backKeyAction() = std::move(back);
    Director::getInstance()->replaceScene(
        engine::FadeTransition::create(kFadeSeconds, scene, engine::Color3B::white));
}
