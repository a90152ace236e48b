#pragma once

#include "libs/Quorvane/View/Dialog/ModalHost.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"

#include <map>
#include <string>

class CaptionBar;
class Footer;
class Header;
namespace engine {
class KeyListener;
class Layer;
class TouchListener;
enum class KeyCode : int;
}  // namespace engine

// The scene of all screens outside battles: their stack, the overlays above them, the three bars around them,
// and the dialogs over everything. Screens come and go through `DefaultTransition` alone.
class MainScene : public Quorvane::HierarchicalScene, public Quorvane::ModalHost {
public:
    class TouchEffectLayer;  // TouchEffectLayer.h

    // A new scene with bars that shows a finished screen, for the caller to run. Further screens may be
    // pushed onto it before it runs, without animation: each is complete within the call, and only the top
    // one enters.
    static MainScene* scene(engine::Layer* first, bool = true);

    // The newest main scene, from its construction to its end, whether it runs yet or not; null before the
    // first one and in battles. The same holds for its bars, but while a main scene leaves the stage or ends,
    // its screens get its own.
    static MainScene* currentScene();
    static Header* getHeader();
    static Footer* getFooter();
    static CaptionBar* getCaptionBar();

    ~MainScene() override;
    bool init() override;
    void onExit() override;
    void cleanup() override;

    // New bars in place of the old ones, hidden.
    static void createCommonUi();
    // A fresh bar, once texts or master data were loaded anew.
    static void resetHeader(MainScene* scene);
    static void resetFooter(MainScene* scene);
    static void resetCaptionBar(MainScene* scene);

    // ---- Background: a layout that one screen shows, else what the calendar says ----
    static std::string getCurrentBackground();
    void setBackGround(const std::string& name);
    void setNormalBackGround();
    // What the calendar puts in their place comes in its time, while the scene is shown.
    void scheduleUpdateBackground();
    void scheduleUpdateBgm();

    // ---- Dialogs: the top one gets the back key ----
    void showModal(engine::Layer* layer) override;
    // On behalf of a screen: the dialog leaves, returns and ends with it.
    void showModal(engine::Layer* layer, Node* owner) override;
    void closeModal(engine::Layer* layer) override;
    void closeAllModals();
    // Before something else than the screen itself leads away from it. Its own dialogs go and come back with
    // it, for it waits for their answers, and so do those above them, for which they may wait themselves.
    // Where the player can't go back, all do.
    void closeForeignModals();
    engine::Layer* topDialog();  // also one that belongs to the screen; null without any
    void cleanModalStack();      // forgets those that have left by themselves
    engine::Layer* getModalByName(const std::string& name) const;  // nobody calls it yet
    engine::Layer* getModalByTag(int tag) const;

    // ---- Touches and keys ----
    // Hears of every touch, and takes none. It has all four functions.
    void addSwipeListener(engine::TouchListener* listener);
    void removeSwipeListener(engine::TouchListener* listener);
    void registerEventListenerKeyboard();
    virtual void onKeyPressed(engine::KeyCode key, Event* event);
    virtual void onKeyReleased(engine::KeyCode key, Event* event);

protected:
    void removeLayer() override;
    void addLayer() override;
    void screenGone(Node* screen) override;
    void onOverlayBegin() override;
    void onOverlayEnd(bool byLayerChange) override;

private:
    MainScene();
    static MainScene* speaking();  // whose bars are meant
    void addBars(bool visible);
    void addBackground();
    void fadeBgm();
    void clearCallbacks();
    void hearTitles();
    void hearSwipes();
    void forgetOwned(engine::Layer* layer);
    void goBack();

    Header* header = nullptr;
    Footer* footer = nullptr;
    CaptionBar* caption = nullptr;
    Node* shownBackground = nullptr;
    Vector<engine::Layer*> modals;                  // those on display, the lowest first
    std::map<Node*, Vector<engine::Layer*>> owned;  // by screen, also while it is covered
    Vector<engine::TouchListener*> swipeListeners;
    RefPtr<engine::KeyListener> keys;
};
