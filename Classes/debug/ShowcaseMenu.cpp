/*
 * Shows the registered scenes as a scrolling list and switches between them and the list.
 * makeShowcaseMenu() installs the back key and builds a scene around the menu layer, whose table
 * asks it for rows. A tap makes the chosen scene and fades to it, while the back key builds a new
 * menu.
 */
#include "Classes/debug/ShowcaseMenu.h"

#include "Classes/debug/SampleLayout.h"
#include "Classes/debug/ShowcaseScene.h"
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

void show(Scene* scene) {
    Director::getInstance()->replaceScene(
        engine::FadeTransition::create(kFadeSeconds, scene, engine::Color3B::white));
}

// One for the whole run: it outlives the menu, which is gone while a scene is looked at.
void returnByBackKey() {
    static engine::KeyListener* listener = nullptr;
    // Each new menu comes through here, so the listener is taken out before it is added again
    // below. Otherwise it would be registered a second time.
    Director::getInstance()->getEventDispatcher()->removeListener(listener);
    if (!listener) {
        listener = engine::KeyListener::create();
        // The static pointer does not own the listener, so this extra reference keeps it alive
        // while it is removed and added again.
        listener->retain();
        listener->onKeyReleased = [](engine::KeyCode, Event*) {
            Scene* running = Director::getInstance()->getRunningScene();
            // The scene's name tells whether the menu is already showing, in which case the key
            // does nothing. It must match the name set in makeShowcaseMenu().
            if (running && running->getName() != "ShowcaseMenu") show(makeShowcaseMenu());
        };
    }
    // Added with a number instead of a node, so the listener is not bound to a scene that goes
    // away.
    Director::getInstance()->getEventDispatcher()->addListener(listener, 1);
}

class MenuRow : public TapTableCell {
public:
    explicit MenuRow(const Size& size) : layout("debug/ShowcaseMenuRow", size) { addChild(layout.root()); }

    void show(const ShowcaseScene& scene) {
        layout.setText("name", scene.name);
        layout.setText("text", scene.description);
    }
    // Needs timelines called "press" and "release" in the row's layout.
    void setPressed(bool on) override { layout.timelines().run(on ? "press" : "release"); }

private:
    SampleLayout layout;
};

class ShowcaseMenu : public engine::Layer, private engine::TableViewDataSource {
public:
    // The list of scenes is taken once, here, and row numbers are positions in it.
    ShowcaseMenu()
        : layout("debug/ShowcaseMenu", Director::getInstance()->getWinSize()), scenes(ShowcaseScene::all()) {
        // Called by hand, because the menu is made with plain new.
        init();
        addChild(layout.root());
        Node* anchor = layout.find("listAnchor");
        table = RefPtr<TapTable>::adopt(new TapTable);
        table->initWithViewSize(anchor->getContentSize(), nullptr);
        table->setDirection(engine::ScrollDirection::vertical);
        table->setVerticalFillOrder(engine::FillOrder::topDown);
        table->setDataSource(this);
        table->onTap = [this](long row) {
            // If make() gives no scene, the menu simply stays. The leading :: names the free
            // function above, which does the fade.
            if (Scene* scene = scenes.at(static_cast<std::size_t>(row))->make()) ::show(scene);
        };
        anchor->addChild(table);
        table->reloadData();
    }

private:
    Size cellSizeForTable(engine::TableView* view) override {
        return {view->getViewSize().width, kRowHeight};
    }
    long numberOfCellsInTableView(engine::TableView*) override { return static_cast<long>(scenes.size()); }
    engine::TableViewCell* tableCellAtIndex(engine::TableView* view, long index) override {
        // The cast holds because the rows of this table are all made here, as MenuRow.
        auto* row = static_cast<MenuRow*>(view->dequeueCell());
        if (!row) {
            row = new MenuRow(cellSizeForTable(view));
            row->autorelease();
        }
        // Done for reused rows too, which still carry the texts of the scene they showed before.
        row->show(*scenes[static_cast<std::size_t>(index)]);
        return row;
    }

    SampleLayout layout;
    std::vector<const ShowcaseScene*> scenes;
    RefPtr<TapTable> table;
};

}  // namespace

Scene* makeShowcaseMenu() {
    returnByBackKey();
    Scene* scene = Scene::create();
    scene->setName("ShowcaseMenu");
    auto* menu = new ShowcaseMenu;
    menu->autorelease();
    scene->addChild(menu);
    return scene;
}
