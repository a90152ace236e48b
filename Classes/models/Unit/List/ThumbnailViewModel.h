/*
 * Holds the display state of one thumbnail: its unit, the choice of two labels, the flags for
 * icons and shading, and extra nodes. It is mostly passive, as setters only store a value and tell
 * nobody of the change. File name and newness are worked out from the unit at each call. The unit
 * is given at creation and has no setter, so showing another unit takes another model.
 */
#pragma once

#include "libs/Quorvane/View/ISimpleThumbnail.h"

class UnitModel;

// What a unit's thumbnail in a list shows beside the unit.
class ThumbnailViewModel : public Quorvane::ISimpleThumbnail {
public:
    // What the main label says. Stored with the player's choice; so are the next ones.
    enum class IndicateStatuses {
        // Stored values are only as good as this order. Hp is 3 today; a value put in before
        // Number would make a stored 3 mean Number, so new ones belong at the end.
        None,
        Level,
        Number,
        Hp,
        Attack,
        Heal,
        Defense,
        Bug,
        Potentials,
        DeepLog,
        Cost,
        Rarity,
        Type,
        Tribe,
        Count,
        LevelTraversal,
        DefragBonus
    };
    // What the second label says.
    enum class SubIndicateStatuses {
        // Counts on its own: Level is 2 here but 1 in IndicateStatuses, so a number of one enum
        // must not be read as the other.
        None,
        Limit,
        Level,
        Bug,
        PotentialAbility,
        DeepLog,
        Cost,
        Attack,
        Heal,
        Defense,
        Hp,
        Ability,
        Access,
        // withBugs in ThumbnailStatusOf.h leads from the four plain figures to these four.
        AttackWithBug,
        HealWithBug,
        DefenseWithBug,
        HpWithBug,
        DefragBonus
    };
    // The order counts here too, with Left as 0.
    enum class AbilityIconPosition { Left, Right };

    // The unit may be null, for a place without one.
    static ThumbnailViewModel* create(UnitModel* unit);
    static engine::Vector<ThumbnailViewModel*> createViewModelsFrom(const engine::Vector<UnitModel*>& units);

    // Null for an empty place, so check before use. The model holds the unit, which therefore
    // lives at least as long as the model.
    UnitModel* getUnit() const { return unit; }
    std::string getFileName() const override;
    // Searches the latest captures at each call and compares by number, not by pointer, so another
    // object for the same unit matches too. It doesn't touch newIconVisible: whoever wants the
    // icon has to set that flag.
    bool isNew() const;  // among those that the player caught last

    // Enabled, grayout, deepGray, ban and highlight are independent here: setting one leaves the
    // others as they were.
    bool isEnabled() const { return enabled; }
    void setEnabled(bool value) { enabled = value; }
    bool isGrayout() const { return grayout; }
    void setGrayout(bool value) { grayout = value; }
    bool isDeepGray() const { return deepGray; }
    void setDeepGray(bool value) { deepGray = value; }
    bool isBan() const { return ban; }
    void setBan(bool value) { ban = value; }
    bool isHighlight() const { return highlight; }
    void setHighlight(bool value) { highlight = value; }
    bool isNewIconVisible() const { return newIconVisible; }
    void setNewIconVisible(bool value) { newIconVisible = value; }
    // Starts as true only if there is a unit; the setter can still hide the picture of a unit that
    // is there.
    bool isThumbnailVisible() const { return thumbnailVisible; }
    void setThumbnailVisible(bool value) { thumbnailVisible = value; }
    bool isRarityVisible() const { return rarityVisible; }
    void setRarityVisible(bool value) { rarityVisible = value; }
    bool isBugIconVisible() const { return bugIconVisible; }
    void setBugIconVisible(bool value) { bugIconVisible = value; }
    bool isBugMaxedVisible() const { return bugMaxedVisible; }
    void setBugMaxedVisible(bool value) { bugMaxedVisible = value; }
    bool isDeepLogIconVisible() const { return deepLogIconVisible; }
    void setDeepLogIconVisible(bool value) { deepLogIconVisible = value; }
    bool isPotentialIconVisible() const { return potentialIconVisible; }
    void setPotentialIconVisible(bool value) { potentialIconVisible = value; }
    bool isBlinkMessage() const { return blinkMessage; }
    void setBlinkMessage(bool value) { blinkMessage = value; }
    bool isAutoEnhanceIconVisible() const { return autoEnhanceIconVisible; }
    void setAutoEnhanceIconVisible(bool value) { autoEnhanceIconVisible = value; }
    bool isLeaderSkillIconVisible() const { return leaderSkillIconVisible; }
    void setLeaderSkillIconVisible(bool value) { leaderSkillIconVisible = value; }
    bool isMultiSkillIconVisible() const { return multiSkillIconVisible; }
    void setMultiSkillIconVisible(bool value) { multiSkillIconVisible = value; }

    IndicateStatuses getStatus() const { return status; }
    void setStatus(IndicateStatuses value) { status = value; }
    SubIndicateStatuses getSubStatus() const { return subStatus; }
    void setSubStatus(SubIndicateStatuses value) { subStatus = value; }
    AbilityIconPosition getAbilityIconPosition() const { return abilityIconPosition; }
    void setAbilityIconPosition(AbilityIconPosition value) { abilityIconPosition = value; }
    int getNumber() const { return number; }  // the badge; negative: none
    void setNumber(int value) { number = value; }
    int getSelectedCount() const { return selectedCount; }
    void setSelectedCount(int value) { selectedCount = value; }

    // Nodes that the thumbnail adds.
    engine::Vector<engine::Node*>& getMessages() { return messages; }
    void addMessage(engine::Node* sprite);
    // Makes a label from the text and adds it like any other node, so both kinds keep the order in
    // which they were added.
    void addMessage(const std::string& text);
    // Empties only this list; it doesn't take the nodes out of a parent to which they were added.
    void clearMessages();

    // Set and read directly from outside; nothing in this class acts on it.
    bool duplicateId = false;  // marks a unit that stands in the party already

protected:
    // Protected, so that outside code goes through create, which also hands the new model to the
    // autorelease pool.
    explicit ThumbnailViewModel(UnitModel* unit);
    ~ThumbnailViewModel() override;

private:
    engine::RefPtr<UnitModel> unit;
    bool enabled = true, grayout = false, deepGray = false, ban = false, highlight = false;
    // The constructor replaces the true of thumbnailVisible by whether there is a unit.
    bool newIconVisible = false, thumbnailVisible = true, rarityVisible = false, bugIconVisible = false;
    bool bugMaxedVisible = false, deepLogIconVisible = false, potentialIconVisible = false;
    bool blinkMessage = false, autoEnhanceIconVisible = false, leaderSkillIconVisible = false;
    bool multiSkillIconVisible = false;
    // A new model says level and limit, not None, although None is the value 0 of both enums.
    IndicateStatuses status = IndicateStatuses::Level;
    SubIndicateStatuses subStatus = SubIndicateStatuses::Limit;
    AbilityIconPosition abilityIconPosition = AbilityIconPosition::Left;
    // The badge starts at -1 because 0 would already count as a number to show.
    int number = -1, selectedCount = 0;
    engine::Vector<engine::Node*> messages;
};
