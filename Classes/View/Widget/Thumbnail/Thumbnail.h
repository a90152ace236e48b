#pragma once

#include "Classes/models/Unit/List/ThumbnailViewModel.h"
#include "Classes/models/Unit/UnitColor.h"
#include "libs/Quorvane/View/List/ThumbnailSprite.h"

#include <string>
#include <vector>

namespace Drelm::Framework::UI {
class UILayer;
}
namespace engine {
class Label;
}
class Badge;
class UnitModel;
class WeaponThumbnailSmall;

// The picture of a unit that nearly every screen shows, with its frame, stars, values and marks.
//
// The view-model is what counts: each entry fills the thumbnail again, so what a screen sets on it directly
// is gone then. It is 100 x 100 about its middle; other sizes come from the scale, in layouts, too.
//
// The files: Thumbnail.cpp its parts and how they are filled, ThumbnailStatus.cpp the values,
// ThumbnailIcons.cpp the icons that take turns.
class Thumbnail : public Quorvane::ThumbnailSprite {
public:
    static Thumbnail* create(float width, float height);
    static Thumbnail* create() { return create(100, 100); }
    Thumbnail();
    ~Thumbnail() override;
    bool init(float width, float height) override;
    void onEnter() override;

    void set(ThumbnailViewModel* model);
    ThumbnailViewModel* getViewModel() const { return viewModel; }
    virtual void reset();  // from the view-model; without one nothing changes
    virtual void clear();  // drops it, too

    bool isEnabled() const { return enabled; }
    void setEnabled(bool on);
    void setGrayout(bool on);
    void setDeepGray(bool on);  // darker still; off leaves the grey as it is
    void setHighlight(bool on);
    void setBackWhite(bool on);
    void setFavorite(bool on);
    void setFrame(UnitColor color, bool exAwake);
    void setFrame(const std::string& file, const std::string& highlightFile);
    bool setImageFromFile(const std::string& file) override;

    // ---- The values ----

    void resetStatus();
    void setText(const std::string& text);
    void setStatus(const std::string& text);
    void setSubStatus(const std::string& text);
    void setStatusIcon(const std::string& file);  // empty: none
    void setUnitId(const std::string& text);      // empty: none
    void setUnitIdIcon(bool on);
    void setPlus(int plus, bool isMax);  // 0: none

    // ---- On the upper edge ----

    void setNumber(int number);  // a badge; negative: none
    void clearNumber();
    // A copy of a sprite, or of what a label shows. Several of them take turns.
    void addMessage(Node* node);
    void clearMessages();
    void resetAction();
    void setBlinkMessage(bool on) { blinkMessage = on; }  // a single one comes and goes, too

    // ---- Icons that take turns: what the unit breaks or withstands, and its weapons ----

    void setAbilityIconAlwaysVisible(bool on) { abilityIconAlwaysVisible = on; }
    void setAblitiyIconPosition(ThumbnailViewModel::AbilityIconPosition value) {
        abilityIconPosition = value;
    }
    void showAbilityIcon();
    void hideAbilityIcon();
    void playAbilityIconAnimation();
    void nextIcon();
    void playWeaponIconAnimation();
    void nextWeaponIcon();
    void hideWeaponIcon();

protected:
    using UILayer = Drelm::Framework::UI::UILayer;

    // The parts of the layout; the grey lies in another one where units are stacked.
    void takeParts(UILayer* thumbnail, UILayer* greys);

    UILayer* layout = nullptr;

private:
    struct Values;

    UnitModel* unit() const { return viewModel ? viewModel->getUnit() : nullptr; }
    void empty();
    void showMarks(UnitModel& unit);
    void showStars(UnitModel& unit);
    void showSkillEffects(UnitModel& unit);
    void stopSkillEffects();
    void showStatus(UnitModel& unit);
    void showSubStatus(UnitModel& unit);
    void setLevel(UnitModel& unit);
    void setValue(long long value);
    // Layouts that few thumbnails need are read when they first show.
    UILayer* overlay(int tag, const char* file, bool wanted);
    UILayer* effect(UILayer*& kept, const char* file);
    UILayer* abilityIcon(bool right) const;

    UILayer *greys = nullptr, *leaderSkillEffect = nullptr, *multiSkillEffect = nullptr;
    WeaponThumbnailSmall* weaponSlot = nullptr;
    Badge* numberBadge = nullptr;
    Vector<Node*> messages;
    RefPtr<ThumbnailViewModel> viewModel;
    unsigned long filledFrame = 0;
    bool enabled = true, blinkMessage = false, abilityIconAlwaysVisible = false;
    ThumbnailViewModel::AbilityIconPosition abilityIconPosition =
        ThumbnailViewModel::AbilityIconPosition::Left;
    std::vector<std::string> abilityIcons;
    std::size_t abilityIconIndex = 0, weaponIconIndex = 0;
};
