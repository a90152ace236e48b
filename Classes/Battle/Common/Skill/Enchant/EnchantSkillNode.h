#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// Puts a lasting effect on units, enemies, the party or the field: what makes stronger or weaker, barriers
// and regeneration (EnhancementMakers.cpp), and the abnormal states (AbnormalMakers.cpp). Its texts are
// checked and told by EnchantSchema.cpp and EnchantDescription.cpp.
class EnchantSkillNode : public EnchantSkillNodeBase {
public:
    static constexpr const char* kWords[] = {"enhance_unit",
                                             "field_enhance",
                                             "degrade_unit",
                                             "attack_break",
                                             "guard_break",
                                             "reduction",
                                             "field_reduction",
                                             "field_reduction_ostrel",
                                             "regenerate",
                                             "field_regenerate",
                                             "sleep",
                                             "hacking",
                                             "hungup",
                                             "hungup_fever",
                                             "virus",
                                             "field_virus",
                                             "poison",
                                             "virus_compiler",
                                             "change_panel_ratio",
                                             "extra_damage"};

    explicit EnchantSkillNode(const char* type = "EnchantSkillNode") : EnchantSkillNodeBase(type) {}

    void invoke(CharacterNode* performer) override;
    bool canInvokeSkill(CharacterNode* performer) override;
    int getSkillInvokeType() const override { return text("status") == "action" ? 1 : 2; }

    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;

    virtual void makeRegenerate();
    virtual void makeSleep();
    virtual void makeHacking();
    virtual void makeHungup();
    virtual void makeHungupFever();
    virtual void makeVirus();
    virtual void makePoison();
    virtual void makeVirusCompiler();
    virtual void makeEnhance(std::string status);  // of that value
    virtual void makeBarrier();
    virtual void makeHurry();
    virtual void makeDelay();
    virtual void makeChangePanelRatio();
    virtual void makeExtraDamage();

protected:
    // So that a unit's skill that reaches nobody still ends.
    void sendDummyEffectToEnemy();

private:
    class Chance;
    void makePartySleep(CharacterNode* performer);
    void makeEnemySleep(CharacterNode* performer);
    void makePartyHacking(CharacterNode* performer) { makePartySleep(performer); }
    void makeEnemyHacking(CharacterNode* performer);
    // Some targets may get off. The message's type is that for units; one on enemies is always the same.
    void giveByChance(Nodes targets, int messageTypeForUnits, bool isByUnit);
    void makeWeaker(const std::string& status);
};

}  // namespace Battle
