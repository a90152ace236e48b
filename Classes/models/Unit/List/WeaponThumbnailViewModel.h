/*
 * Holds the state that weapon thumbnails are drawn from: the weapon, a set of display switches
 * and, for the full size, a badge number and extra nodes. The setters only store their value and
 * notify nobody, so whoever draws the thumbnail has to read the model again after a change. The
 * small model is separate and not a base of the full one; it has public fields instead of
 * accessors.
 */
#pragma once

#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/View/ISimpleThumbnail.h"

class WeaponModel;

// What a weapon's thumbnail in a list shows beside the weapon.
class WeaponThumbnailViewModel : public Quorvane::ISimpleThumbnail {
public:
    static WeaponThumbnailViewModel* create(WeaponModel* weapon);
    static engine::Vector<WeaponThumbnailViewModel*> createViewModelsFrom(
        const engine::Vector<WeaponModel*>& weapons);

    WeaponModel* getWeapon() const { return weapon; }
    // The name is empty for each weapon, so the picture has to be chosen through `getWeapon`.
    std::string getFileName() const override { return ""; }

    bool isSelected() const { return selected; }
    void setSelected(bool value) { selected = value; }
    bool isEnabled() const { return enabled; }
    void setEnabled(bool value) { enabled = value; }
    bool isGrayout() const { return grayout; }
    void setGrayout(bool value) { grayout = value; }
    bool isDeepGray() const { return deepGray; }
    void setDeepGray(bool value) { deepGray = value; }
    bool isHighlight() const { return highlight; }
    void setHighlight(bool value) { highlight = value; }
    // Follows from the weapon at first, false if there is none, and can be changed afterwards.
    bool isThumbnailVisible() const { return thumbnailVisible; }
    void setThumbnailVisible(bool value) { thumbnailVisible = value; }
    bool isRarityVisible() const { return rarityVisible; }
    void setRarityVisible(bool value) { rarityVisible = value; }
    bool isBlinkMessage() const { return blinkMessage; }
    void setBlinkMessage(bool value) { blinkMessage = value; }
    bool isLimitVisible() const { return limitVisible; }
    void setLimitVisible(bool value) { limitVisible = value; }
    bool isEquipVisible() const { return equipVisible; }
    void setEquipVisible(bool value) { equipVisible = value; }
    bool isStatusVisible() const { return statusVisible; }
    void setStatusVisible(bool value) { statusVisible = value; }
    bool isSkillVisible() const { return skillVisible; }
    void setSkillVisible(bool value) { skillVisible = value; }
    int getNumber() const { return number; }  // the badge; negative: none
    void setNumber(int value) { number = value; }

    // Nodes that the thumbnail adds.
    engine::Vector<engine::Node*>& getMessages() { return messages; }
    void addMessage(engine::Node* sprite);
    // Makes a label of the text and adds it like any other node.
    void addMessage(const std::string& text);
    void clearMessages();

protected:
    // Protected like the destructor, so that models are made by `create` and go away through their
    // reference count, not by a plain `delete` from outside.
    explicit WeaponThumbnailViewModel(WeaponModel* weapon);
    ~WeaponThumbnailViewModel() override;

private:
    // Holds a reference, so the weapon lives at least as long as this model. May be null.
    engine::RefPtr<WeaponModel> weapon;
    bool selected = false, enabled = true, grayout = false, deepGray = false, highlight = false;
    // These are the values before the constructor runs its list, which replaces
    // `thumbnailVisible`.
    bool thumbnailVisible = true, rarityVisible = true, blinkMessage = true, limitVisible = true;
    // `equipVisible` is the one part that stays hidden until somebody asks for it.
    bool equipVisible = false, statusVisible = true, skillVisible = true;
    int number = -1;
    // Added nodes gather here until `clearMessages`; adding one doesn't replace the one before.
    engine::Vector<engine::Node*> messages;
};

// A weapon in a small thumbnail.
class WeaponThumbnailSmallViewModel : public Quorvane::ISimpleThumbnail {
public:
    // Sets no mark, even where the weapon is null; use `createOf` to tell a locked slot from a
    // merely empty one.
    static WeaponThumbnailSmallViewModel* create(WeaponModel* weapon);
    static WeaponThumbnailSmallViewModel* createOf(UnitModel::WeaponSlot* slot);  // with its mark

    WeaponModel* getWeapon() const { return weapon; }
    void setWeapon(WeaponModel* model);
    std::string getFileName() const override { return ""; }

    // `createOf` sets at most one of `locked` and `invalid`, and neither if there is a weapon.
    bool visible = true, locked = false, invalid = false;
    int thumbStyle = 0;  // its frame

protected:
    WeaponThumbnailSmallViewModel();
    ~WeaponThumbnailSmallViewModel() override;

private:
    // Null stands for an empty slot.
    engine::RefPtr<WeaponModel> weapon;
};
