#pragma once

#include "Classes/Keeper/Unit/WeaponEditKeeper.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/models/Unit/UnitColor.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/node/Layer.h"

#include <memory>
#include <vector>

class AbilityModel;

namespace engine {
class CustomEventListener;
class TouchListener;
}  // namespace engine
namespace Quorvane {
class ScrollBar;
class ScrollView;
}  // namespace Quorvane

// A page of the detail: one unit with its picture, its name plate, its switches, and a panel of all that it
// can do. One page shows many units: what `setUnit` shows for one, it hides for the next. A tap beside the
// buttons leaves the screen, a long press shows the picture large.
//
// The files: UnitDetailLayer.cpp the page and its switches, DetailActions.cpp what they do, DetailEffects.cpp
// the ripples, the picture's resolution and the points that a new unit brings, DetailPanel.cpp the panel with
// figures and tags. Its further parts: DetailSkills.cpp, DetailAbilities.cpp, DetailWeapons.cpp.
class UnitDetailView::UnitDetailLayer : public engine::Layer,
                                        public UnitDetailKeeper::Delegate,
                                        public WeaponEditKeeper::Delegate,
                                        public Drelm::Framework::UI::IUIInputDelegate {
public:
    static UnitDetailLayer* create(UnitDetailView* view);  // at a newcomer's lesson: the lesson
    UnitDetailLayer();
    ~UnitDetailLayer() override;
    virtual bool init(UnitDetailView* view);
    void onEnter() override;

    void setUnit(UnitModel* unit, bool statusMax, bool rental);
    UnitModel* getUnit() const { return unit; }
    // The same unit has changed: who reads on keeps his place.
    void refresh() { refresh(unit); }
    void refresh(UnitModel* changed);
    void setEnhanceEnabled(bool enabled);
    void updateUnitSkinButton();
    void updateAutoEnhanceButton();
    void resetStatusLayerLayout();  // DetailPanel.cpp
    Node* getPanel() const;         // the same panel, as high as it is now
    void playDeepLogAnimation();    // DetailEffects.cpp

    // Whether its skill turns it into another unit, and which ones that can be.
    static bool isTransforming(UnitModel* unit);
    static std::vector<int> transformsOf(UnitModel* unit);

    void OnTouchEnded(Touch* touch, Node* node) override;
    void successInquirePotentials() override;
    void failInquirePotentials(int code) override;
    void successUnlock() override;  // DetailWeapons.cpp, as the next one
    void failUnlock(int code) override;

protected:
    using UILayer = Drelm::Framework::UI::UILayer;

    // ---- DetailPanel.cpp ----
    void createStatusLayer();
    void openStatusLayer() { view->setStatusOpen(true); }
    void closeStatusLayer() { view->setStatusOpen(false); }  // nobody calls it yet
    Node* createBaseStatusContent();
    Node* createTagContents();
    void scrollTo(float fromTop, bool animated);  // within the panel's content

    // ---- The panel's further parts: each a node as high as its content size ----
    Node* createLeaderSkillContent();
    Node* createSkillCSkillContent();          // with the stages in which the skill grows
    Node* createSkillCSkillContentMultiple();  // of several skills
    Node* createAbilitiesContent();
    void slideToAbility(int rows);
    Node* createWeaponAbilitiesContent();
    void updateWeaponIcons();
    void weaponButtonTouched(int place);
    void slideToWeaponAbility();

    RefPtr<UnitModel> unit;
    UnitDetailView* view = nullptr;  // our parent's parent
    UILayer* layout = nullptr;
    Vector<Node*> statusContents;  // from the top: figures, tags, leader skill, skills, abilities, weapons
    Quorvane::ScrollView* statusScrollView = nullptr;
    Node* statusContainer = nullptr;
    UILayer* baseStatusLayer = nullptr;
    UILayer* weaponPanel = nullptr;  // in there
    Node* tagContainer = nullptr;
    UILayer* skillContent = nullptr;
    Vector<Node*> abilityRows, weaponRows;  // from the lowest
    bool statusMax = false, rental = false;

private:
    UILayer* readSkills(const char* file);
    static Node* createStage(const Vector<Node*>& rows, bool hasPicture);
    UILayer* createAbilityRow(const AbilityModel& ability, int number) const;
    UILayer* createWeaponRow(int place);
    void askToUnlock(int place);

    // ---- UnitDetailLayer.cpp ----
    void listen();
    void showPicture();
    void showSwitches();
    void showButton(const char* name, bool on);
    void showPotentialSwitch(bool on);
    void setVoicePlaybackButton();
    void showVoices();
    bool canSpeak();
    void showPlates();
    void showFamily();
    void showIcons();

    // ---- DetailActions.cpp ----
    void askForPotentials();
    void showSkins();
    void showTransformed();
    void showTree();
    void showMaterials(UnitModel* unit);
    void onPressed();
    bool touchBegan(const Touch* touch);

    // ---- DetailEffects.cpp ----
    UILayer* createWaveAnimation(int rarity, UnitColor color) const;
    void showResolution();
    void resetImageResolution();
    void fetchResolution(bool high);
    void showTransition(bool high);
    void takeResolution(bool high);
    void endDeepLogAnimation();

    // ---- DetailPanel.cpp ----
    void showPanelFrame();
    float topLimit() const;
    void showExperience();
    void setStatusMaxUI();
    void setRentalUI();

    Quorvane::ScrollBar* statusScrollBar = nullptr;
    float voiceMarkX = 0;  // beside that for home lines; alone it takes its place
    bool isEnhanceEnabled = true, isTouchCancelled = false;
    RefPtr<engine::CustomEventListener> cancelListener;
    RefPtr<UnitDetailKeeper> potentials;  // asks for them
    RefPtr<WeaponEditKeeper> weaponKeeper;
    int openingPlace = 0;
    std::shared_ptr<void> loading, touches;
    RefPtr<engine::TouchListener> skipListener;
};
