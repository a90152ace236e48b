/*
 * Holds all that an item's thumbnail needs to draw itself: the copied values of the item, a switch
 * for each visible part, and the place of the count label. A view model is made from an item or
 * empty, then adjusted through setters before the thumbnail reads it. The setters store plain
 * values and tell nobody, so a change is seen when the view next reads the model. Just the count
 * label has a flag that marks its place as new.
 */
#pragma once

#include "Classes/models/Item/ItemModel.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "libs/Quorvane/View/ISimpleThumbnail.h"

#include <limits>
#include <string>
#include <vector>

// A declaration is enough for the pointers here, and users of this header need not include the
// weapon's.
class WeaponModel;

// What an item's thumbnail shows: a copy of the item, and which parts are seen.
class ItemThumbnailViewModel : public Quorvane::ISimpleThumbnail {
public:
    static ItemThumbnailViewModel* create();
    // Reads the item at once, so it must not be null.
    static ItemThumbnailViewModel* create(ItemModel* item);
    static Vector<ItemThumbnailViewModel*> createViewModelsFrom(const Vector<ItemModel*>& items);
    // The switches, the badge and the granted weapon stay.
    void setItem(ItemModel* item);

    int getId() const { return id; }
    // This and the setters below change the copy alone; the item keeps its values.
    void setId(int value) { id = value; }
    const std::string& getCode() const { return code; }
    void setCode(const std::string& text) { code = text; }
    std::string getFileName() const override { return fileName; }
    // Takes the path as it is, while setItem passes the item's file name through ImageStore first.
    // The next setItem replaces it.
    void setFileName(const std::string& path) { fileName = path; }
    const std::string& getName() const { return name; }
    void setName(const std::string& text) { name = text; }
    const std::string& getDescription() const { return description; }
    void setDescription(const std::string& text) { description = text; }
    long long getCount() const { return count; }
    void setCount(long long value) { count = value; }
    const Quorvane::DateTime& getLimit() const { return limit; }  // until when it can be used
    void setLimit(const Quorvane::DateTime& date) { limit = date; }
    bool isPassive() const { return passive; }
    void setPassive(bool value) { passive = value; }
    // There is no setter: the rarity changes through setItem, and is 1 before that.
    int getRarity() const { return rarity; }
    int getAbilityCount() const { return abilityCount; }
    void setAbilityCount(int value) { abilityCount = value; }
    ItemModel::AbilityType getAbilityType() const { return abilityType; }
    void setAbilityType(ItemModel::AbilityType value) { abilityType = value; }
    int getNumber() const { return number; }  // the badge; negative: none
    void setNumber(int value) { number = value; }

    // The weapon for which it is traded, and the group in which such items are shown.
    WeaponModel* getGrantWeapon() const { return grantWeapon; }
    // Defined in the .cpp, as assigning to the RefPtr needs the full WeaponModel.
    void setGrantWeapon(WeaponModel* weapon);
    int getGrantWeaponCategoryPriority() const { return grantWeaponCategoryPriority; }
    void setGrantWeaponCategoryPriority(int value) { grantWeaponCategoryPriority = value; }
    const std::string& getGrantWeaponCategoryName() const { return grantWeaponCategoryName; }
    void setGrantWeaponCategoryName(const std::string& text) { grantWeaponCategoryName = text; }

    bool isThumbnailVisible() const { return thumbnailVisible; }
    void setThumbnailVisible(bool value) { thumbnailVisible = value; }
    bool isCountVisible() const { return countVisible; }
    void setCountVisible(bool value) { countVisible = value; }
    // Separate from isLimitVisible: this one is on by default, that one off, and neither looks at
    // whether the limit is unlimited.
    bool isTimerVisible() const { return timerVisible; }  // a mark on what has a limit
    void setTimerVisible(bool value) { timerVisible = value; }
    bool isRarityVisible() const { return rarityVisible; }
    void setRarityVisible(bool value) { rarityVisible = value; }
    bool isGrayoutVisible() const { return grayoutVisible; }
    void setGrayoutVisible(bool value) { grayoutVisible = value; }
    bool isFrameVisible() const { return frameVisible; }
    void setFrameVisible(bool value) { frameVisible = value; }
    bool isCursorVisible() const { return cursorVisible; }
    void setCursorVisible(bool value) { cursorVisible = value; }
    bool isSmallFrameVisible() const { return smallFrameVisible; }
    void setSmallFrameVisible(bool value) { smallFrameVisible = value; }
    bool isSmallCountVisible() const { return smallCountVisible; }
    void setSmallCountVisible(bool value) { smallCountVisible = value; }
    bool isLimitVisible() const { return limitVisible; }  // the time that is left
    void setLimitVisible(bool value) { limitVisible = value; }

    // Where the thumbnail moves its count label at the next refresh, and where that stood before.
    const Vec2& getCountLabelPosition() const { return countLabelPosition; }
    // Raises the flag even if the place is the same as before, so the next refresh moves the label
    // anyway.
    void setCountLabelPosition(const Vec2& place) {
        countLabelPosition = place;
        updateCountLabelPosition = true;
    }
    bool isUpdateCountLabelPosition() const { return updateCountLabelPosition; }
    // With false it takes back the request to move the label, and the stored place stays.
    void setCountLabelPositionUpdate(bool value) { updateCountLabelPosition = value; }
    const Vec2& getCountLabelInitialPosition() const { return countLabelInitialPosition; }
    // Does not raise the flag, so it moves nothing by itself. It returns the model so that calls
    // can be chained after create.
    ItemThumbnailViewModel* setCountLabelInitialPosition(const Vec2& place) {
        countLabelInitialPosition = place;
        return this;
    }

protected:
    // Protected, so that objects come from create, which puts them into the autorelease pool. One
    // on the stack or under a plain delete would clash with the reference count.
    ItemThumbnailViewModel();
    ~ItemThumbnailViewModel() override;

private:
    // The number starts at -1 because 0 would already count as a badge.
    int id = 0, rarity = 1, abilityCount = 0, number = -1;
    std::string code, fileName, name, description;
    long long count = 0;
    // A model without an item has no end; setItem replaces this with the item's own.
    Quorvane::DateTime limit = Quorvane::DateTime::unlimited();
    ItemModel::AbilityType abilityType = ItemModel::AbilityType::None;
    // Holds a reference, so the weapon lives at least as long as this model points to it.
    RefPtr<WeaponModel> grantWeapon;
    // The same default as in ItemModel: without a category it sorts behind all real priorities.
    int grantWeaponCategoryPriority = std::numeric_limits<int>::max();
    std::string grantWeaponCategoryName;
    // By default picture, count, timer mark and frame are seen; the other parts must be switched
    // on.
    bool passive = false, thumbnailVisible = true, countVisible = true, timerVisible = true;
    bool rarityVisible = false, grayoutVisible = false, frameVisible = true, cursorVisible = false;
    bool smallFrameVisible = false, smallCountVisible = false, limitVisible = false;
    bool updateCountLabelPosition = false;
    Vec2 countLabelInitialPosition, countLabelPosition;
};
