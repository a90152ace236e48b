/*
 * Lets the player pick one of several values from a grid that opens over the scene. showButtons()
 * puts a dark overlay on the current scene and addChoice() fills it with one copy of the layout
 * per choice, each set to show its own node. A tap on a copy stores the value, calls the callback
 * and then closes the overlay. A derived class calls init() with at least one choice and one
 * column, then setValue(), since init() itself doesn't select a node.
 */
#include "Classes/View/Widget/Button/ChoiceSwitcher.h"

#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Widget/Button/ResponsiveUINodeButton.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <algorithm>
#include <cstdlib>

using Drelm::Framework::CCBI::CCBManager;

namespace {

constexpr const char* kButton = "switcher_button";

}  // namespace

// Any key closes it, and so does a touch beside the buttons.
class ChoiceSwitcher::OverlayLayer : public engine::ColorLayer {
public:
    static OverlayLayer* create() { return engine::make<OverlayLayer>(); }
    bool init() override {
        constexpr engine::Color4B kShade{0, 0, 0, 50};
        if (!initWithColor(kShade)) return false;
        auto* outside = engine::TouchListener::create();
        outside->setSwallowTouches(true);
        // Accepting the touch is what makes its end arrive here; with swallowing on, it also goes
        // no further to what lies under the overlay.
        outside->onTouchBegan = [](Touch*, Event*) { return true; };
        outside->onTouchEnded = [this](Touch*, Event*) {
            Quorvane::AudioManager::getInstance()->playEffect("sse_035");
            close();
        };
        getEventDispatcher()->addListener(outside, this);
        return true;
    }
    // Closing by key makes no sound, unlike closing by touch.
    void onKeyReleased(engine::KeyCode, Event*) override { close(); }
    void close() {
        if (MainScene* scene = MainScene::currentScene()) scene->closeModal(this);
    }
};

bool ChoiceSwitcher::init(const char* layoutFile, std::vector<Choice> all, int inRow) {
    if (!Layer::init()) return false;
    // Only the pointer is kept, and addChoice() reads the file again at each opening, so the name
    // must outlive the switcher.
    file = layoutFile;
    choices = std::move(all);
    columns = inRow;
    layout = CCBManager::getInstance()->readFile<UILayer>(file);
    if (!layout) return false;
    setContentSize(layout->getContentSize());
    // The button's look changes with the chosen value, so its glow has to follow instead of using
    // a picture taken earlier.
    if (auto* button = layout->GetUIComponent<ResponsiveUINodeButton>(kButton))
        button->setAlwaysUpdateHighlight(true);
    layout->whenTapped(kButton, [this] { showButtons(); });
    addChild(layout);
    return true;
}

void ChoiceSwitcher::setEnabled(bool enabled) {
    if (auto* button = layout->GetUIComponent<ResponsiveUINodeButton>(kButton))
        button->setTouchEnabled(enabled);
}

void ChoiceSwitcher::setValue(int chosen) {
    value = chosen;
    showOnly(layout, chosen);
}

void ChoiceSwitcher::showOnly(UILayer* of, int chosen) const {
    // The first choice is the fallback, so a value that matches none, such as an outdated stored
    // one, still shows something. The list must not be empty.
    const char* node = choices.front().node;
    for (const Choice& choice : choices) {
        if (choice.value == chosen) node = choice.node;
    }
    // Comparing the pointers is enough, because `node` was taken from this same list.
    for (const Choice& choice : choices) of->setShown(choice.node, choice.node == node);
}

// ---- All choices ----

void ChoiceSwitcher::showButtons() {
    MainScene* scene = MainScene::currentScene();
    OverlayLayer* overlay = scene ? OverlayLayer::create() : nullptr;
    if (!overlay) return;
    const Size cell = layout->getContentSize();
    Vec2 origin = convertToWorldSpace(layout->getPosition());
    const float width = engine::Director::getInstance()->getWinSize().width;
    // Moves the grid left if it would leave the screen: with a width of 640 and two columns of
    // 200, the origin is at most 640 - 400 = 240.
    origin.x = std::min(origin.x, width - static_cast<float>(columns) * cell.width);
    // Rounds up, so a row that is only partly filled counts: 5 choices in 2 columns give (5 + 2 -
    // 1) / 2 = 3 rows.
    const int rows = (static_cast<int>(choices.size()) + columns - 1) / columns;
    int index = 0;
    for (const Choice& choice : choices) {
        // The first row is the highest. With 3 rows, index 0 is 3 cell heights above the origin
        // and index 4 is 3 - 4 / 2 = 1 above it, so even the last row leaves the switcher's own
        // place free.
        addChoice(overlay, choice,
                  origin + Vec2(static_cast<float>(index % columns) * cell.width,
                                static_cast<float>(rows - index / columns) * cell.height));
        ++index;
    }
    scene->showModal(overlay);
}

void ChoiceSwitcher::addChoice(OverlayLayer* overlay, const Choice& choice, const Vec2& place) {
    auto* shown = CCBManager::getInstance()->readFile<UILayer>(file);
    if (!shown) return;
    showOnly(shown, choice.value);
    shown->setPosition(place);
    overlay->addChild(shown);
    auto* button = shown->GetUIComponent<ResponsiveUINodeButton>(kButton);
    if (!button) return;
    button->SetName(choice.node);
    // The value is copied into the handler, which doesn't depend on the `choice` reference this
    // way. It is stored before the callback runs, so the callback can already read or save the new
    // one.
    shown->whenTapped(kButton, engine::whileAlive(this, [this, overlay, chosen = choice.value] {
                          setValue(chosen);
                          if (callback) callback();
                          // The button that was touched is still at work.
                          engine::Director::getInstance()->getScheduler()->post(
                              engine::whileAlive(overlay, [overlay] { overlay->close(); }));
                      }));
    if (isOpen(choice.value)) return;
    shown->setShown("grayout", true);
    // A choice that isn't open stays visible under "grayout" but can't be tapped.
    button->setTouchEnabled(false);
}

// ---- For the next time ----

void ChoiceSwitcher::save(const std::string& key) const {
    TemporaryStoreModel::setStringForKey(key, std::to_string(value));
}

int ChoiceSwitcher::load(const std::string& key, int ifNone) {
    const std::string stored = TemporaryStoreModel::getStringForKey(key, "");
    // An empty string counts as nothing stored. Text that isn't a number gives 0 from atoi, not
    // `ifNone`. The result is only returned; the caller has to pass it to setValue().
    return stored.empty() ? ifNone : std::atoi(stored.c_str());
}
