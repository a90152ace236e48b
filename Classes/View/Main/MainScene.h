#pragma once

#include "libs/Quorvane/View/Dialog/ModalHost.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"

#include <string>

class CaptionBar;
class Footer;
class Header;
namespace engine {
class Layer;
}

// The scene of all screens outside battles: their stack, the overlays above them, the three bars around them, and the
// dialogs over everything. Screens come and go through `DefaultTransition` alone.
class MainScene : public Quorvane::HierarchicalScene, public Quorvane::ModalHost {
public:
    // A new scene with bars that shows a finished screen, for the caller to run. Further screens may be pushed onto it
    // before it runs, without animation: each is complete within the call, and only the top one enters.
    static MainScene* scene(engine::Layer* first, bool = true);

    // The newest main scene, from its construction to its end, whether it runs yet or not; null before the first one
    // and in battles. The same holds for its bars.
    static MainScene* currentScene();
    static Header* getHeader();
    static Footer* getFooter();
    static CaptionBar* getCaptionBar();

    ~MainScene() override;
    bool init() override;

    // New bars in place of the old ones, hidden.
    static void createCommonUi();
    // A fresh bar, once texts or master data were loaded anew.
    static void resetHeader(MainScene* scene);
    static void resetFooter(MainScene* scene);
    static void resetCaptionBar(MainScene* scene);

    // ---- Dialogs ----
    void showModal(engine::Layer* layer) override;
    // On behalf of a screen: the dialog leaves and comes back with it.
    void showModal(engine::Layer* layer, Node* owner) override;
    void closeModal(engine::Layer* layer) override;
    void closeAllModals();
    engine::Layer* getModalByName(const std::string& name) const;
    engine::Layer* getModalByTag(int tag) const;

private:
    MainScene();
    void addBars(bool visible);

    Header* header = nullptr;
    Footer* footer = nullptr;
    CaptionBar* caption = nullptr;
    Vector<engine::Layer*> modals;  // the lowest first
};
