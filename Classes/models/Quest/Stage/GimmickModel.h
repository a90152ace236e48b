/*
 * Holds one gimmick of a stage: its id, its kind and how much it matters. It is plain data with no
 * checks, so a new object shows the defaults below until the setters are called.
 */
#pragma once

#include "libs/Quorvane/Model/ModelBase.h"

// What makes a stage's board hard.
class GimmickModel : public Quorvane::ModelBase {
public:
    // The numbers follow from the order, and Undefined lies in the middle: it doesn't mark the
    // end.
    enum class GimmickType {
        Damage,
        Jammer,
        Virus,
        Freeze,
        Hacking,
        Dark,
        ColorGainRed,
        ColorGainBlue,
        ColorGainGreen,
        ColorGainYellow,
        Durable,
        Undefined,
        Poison,
        HackingPanel,
        Worm,
        VirusPanel,
        SkillTurnDelay
    };
    enum class GimmickImportance { High, Normal };

    static GimmickModel* create();

    int getGimmickId() const { return id; }
    void setGimmickId(int value) { id = value; }
    GimmickType getGimmickType() const { return type; }
    void setGimmickType(GimmickType value) { type = value; }
    GimmickImportance getGimmickImportance() const { return importance; }
    void setGimmickImportance(GimmickImportance value) { importance = value; }

private:
    // Negative until an id is set.
    int id = -1;
    GimmickType type = GimmickType::Jammer;
    GimmickImportance importance = GimmickImportance::Normal;
};
