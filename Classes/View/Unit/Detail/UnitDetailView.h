#pragma once

#include "Classes/Keeper/Unit/UnitDetailKeeper.h"
#include "Classes/View/Widget/List/PageRing.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/base/Make.h"

#include <functional>
#include <memory>
#include <string>

namespace Quorvane {
class ISimpleThumbnail;
}

// All about one unit, and by swipes about the others of the list from which it was opened.
//
// What it says and does for a unit is its page's matter: UnitDetailLayer.h. What opens from there has headers
// of its own: the dialogs, the large picture, the voices, the family and its materials.
class UnitDetailView : public Quorvane::ViewBase,
                       public UnitDetailKeeper::Delegate,
                       public Quorvane::HierarchicalScene::Delegate,
                       public PageRing::Screen {
public:
    class UnitDetailLayer;
    class AutoEnhanceSettingDialogLayer;
    class DeepLogDialogLayer;
    class EnhanceDialogLayer;
    class HabitatsPanel;
    class MagnifiedView;
    class MaterialsPage;
    class MaterialsView;
    class OperationExplanationDialog;
    class PedigreeTreeView;
    class PotentialAbilityDialogLayer;
    class VoiceReplayView;

    // How it was opened.
    struct Mode {
        bool owned = false;             // the unit stands in the player's folder
        bool transformPreview = false;  // a form that it takes in battle
        bool statusMax = false;         // nobody's, as strong as it can become
        bool rental = false;
        bool hideFavorite = false;
        bool acquireMode = false;       // it has just come
        bool weaponResultMode = false;  // it may carry a battle's weapons
    };

    // `owned`: where it isn't said, the folder number tells. During a lesson these give the lesson's screen,
    // with that unit alone.
    static UnitDetailView* create(UnitModel* unit);
    static UnitDetailView* create(UnitModel* unit, bool owned);
    static UnitDetailView* create(const Vector<UnitModel*>& units, UnitModel* unit);
    static UnitDetailView* create(const Vector<UnitModel*>& units, UnitModel* unit, bool owned);
    // The grid as it is shown; all its entries are unit thumbnails.
    static UnitDetailView* create(const Vector<Quorvane::ISimpleThumbnail*>& thumbnails,
                                  Quorvane::ISimpleThumbnail* selected);
    static UnitDetailView* createStatusMax(int id, int level);
    static UnitDetailView* createStatusMax(UnitModel* unit);
    static UnitDetailView* createRental(UnitModel* unit);
    static UnitDetailView* createForTransform(UnitModel* unit);
    static UnitDetailView* createForTransformInWeaponResult(UnitModel* unit);
    // The function runs once the player has left, whichever way; it may be empty.
    static UnitDetailView* createForWeaponResult(UnitModel* unit, std::function<void()> completion);
    static UnitDetailView* createForAcquire(UnitModel* unit, std::function<void()> completion);

    virtual bool init(const Vector<UnitModel*>& units, UnitModel* unit);
    std::string getViewId() const override;
    void onEnter() override;
    void nodeActivated(bool returned) override;
    void nodeDeactivated(bool pushedOver) override;

    const Mode& getMode() const { return mode; }
    UnitDetailKeeper* getKeeper() const { return keeper; }  // with the unit on display
    void setEnhanceEnabled(bool enabled);                   // whether it leads on to where the unit grows
    bool isStatusOpen() const { return isPanelOpen; }       // the panel over the picture, on each page
    void setStatusOpen(bool open);
    // His units may have changed, also others of the same line: on screens and in dialogs above this one.
    void readAnew();
    void leave();
    void moveNext() { ring->moveNext(); }
    void movePrevious() { ring->movePrevious(); }

    void successSetFavorite() override;
    void failSetFavorite(int code) override;

    Node* createPage() override;
    void fillPage(Node* page, long index) override;
    void onPageChanged() override;

protected:
    virtual UnitDetailLayer* createLayer();
    virtual void setUnit(UnitDetailLayer* page, UnitModel* unit);
    UnitDetailLayer* getPage() const;  // the one on display

    // For screens that derive from it: `Mode` first, then `init`.
    template <class Screen>
    static Screen* make(const Mode& mode, const Vector<UnitModel*>& units, UnitModel* unit) {
        auto screen = RefPtr<Screen>::adopt(new Screen);
        screen->mode = mode;
        return unit && screen->init(units, unit) ? engine::pooled(screen) : nullptr;
    }

    Mode mode;
    RefPtr<UnitDetailKeeper> keeper;
    Vector<UnitModel*> units;
    PageRing* ring = nullptr;

private:
    bool addCarousel();
    UnitModel* readAnew(UnitModel* unit);
    void passOverGone();
    void showFavorite();
    void setFavorites();

    RefPtr<UnitModel> opened;  // may be none of the list
    bool isEnhanceEnabled = true, isPanelOpen = false, hasChanges = false;
    int turnCount = 0;
    std::function<void()> completion;
    std::shared_ptr<void> loading;
};
