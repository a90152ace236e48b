/*
 * Builds list screens from rows of text and actions, and switches between scenes with a white
 * fade. makeMenu hands its rows to a Menu, which serves them to the table and runs a row's action
 * when it is touched. showScene stores what going back should do in one place shared by all
 * scenes, where a single key listener picks it up.
 */
#include "Classes/debug/MenuScreen.h"

#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/node/Layer.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using engine::Director;

namespace {

constexpr float kFadeSeconds = 0.4f;
constexpr float kRowHeight = 104;

Action& backKeyAction() {
    // Made on first use and never deleted, so it stays valid until the very end of the run.
    static auto* action = new Action;
    return *action;
}

// One listener for the whole run.
void listenForBackKey() {
    static engine::KeyListener* listener = nullptr;
    // Removed before it is added again, so it is registered only once however many scenes are
    // shown.
    Director::getInstance()->getEventDispatcher()->removeListener(listener);
    if (!listener) {
        listener = engine::KeyListener::create();
        // Keeps the listener alive while it is registered nowhere.
        listener->retain();
        listener->onKeyReleased = [](engine::KeyCode, Event*) {
            // The action is taken out before it runs, so it runs once at most, and a new one
            // stored by showScene during the call isn't wiped afterwards.
            if (Action back = std::exchange(backKeyAction(), nullptr)) back();
        };
    }
    Director::getInstance()->getEventDispatcher()->addListener(listener, 1);
}

class Menu : public engine::Layer, engine::TableViewDataSource, engine::TableViewDelegate {
public:
    bool init(const std::string& title, std::vector<MenuRow> newRows) {
        auto* layout = CCBManager::getInstance()->readFile<UILayer>("debug/MenuScreen.ccbi");
        if (!Layer::init() || !layout) return false;
        // The rows must be in place before the list is made, since the table asks this object for
        // their number.
        rows = std::move(newRows);
        addChild(layout);
        layout->setText("title", title);
        Node* place = layout->GetUIComponent("listAnchor");
        auto* list = ResponsiveTableView::create(this, place->getContentSize());
        list->setDelegate(this);
        place->addChild(list);
        return true;
    }

private:
    Size cellSizeForTable(engine::TableView* list) override {
        return {list->getViewSize().width, kRowHeight};
    }
    long numberOfCellsInTableView(engine::TableView*) override { return static_cast<long>(rows.size()); }
    engine::TableViewCell* tableCellAtIndex(engine::TableView* list, long index) override {
        const MenuRow& row = rows[static_cast<std::size_t>(index)];
        auto [cell, content, root] = listRow(list, index, "debug/MenuScreenRow.ccbi");
        content->setText("name", row.name);
        content->setText("text", row.text);
        if (!row.picture.empty()) content->setPicture("picture", row.picture);
        return cell;
    }
    void tableCellTouched(engine::TableView*, engine::TableViewCell* cell) override {
        // open is called unchecked, so every row needs one.
        rows[static_cast<std::size_t>(cell->getIndex())].open();
    }

    std::vector<MenuRow> rows;
};

}  // namespace

Scene* makeMenu(const std::string& title, std::vector<MenuRow> rows) {
    Scene* scene = Scene::create();
    scene->addChild(engine::make<Menu>(title, std::move(rows)));
    return scene;
}

void showScene(Scene* scene, Action back) {
    // A null scene leaves the present scene and its back action as they are.
    if (!scene) return;
    listenForBackKey();
    backKeyAction() = std::move(back);
    Director::getInstance()->replaceScene(
        engine::FadeTransition::create(kFadeSeconds, scene, engine::Color3B::white));
}
