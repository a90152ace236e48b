#pragma once

namespace Battle {

class CharacterNode;

// How skills and their effects are set off. An effect takes part only in the kinds whose interface it has.

class ISkillNode {  // the active skill of a unit or an enemy
public:
    virtual ~ISkillNode() = default;
    virtual void invoke(CharacterNode* performer) = 0;
};

class ICrashSkillNode {  // a crash panel has broken; its size
public:
    virtual ~ICrashSkillNode() = default;
    virtual void invokeCrash(CharacterNode* performer, int panels) = 0;
};

class IFeverSkillNode {  // the crash skill at the end of a fever; units: how many the performer's player
                         // leads
public:
    virtual ~IFeverSkillNode() = default;
    virtual void invokeFever(CharacterNode* performer, int panels, int players, int units) = 0;
};

class IAbilitySkillNode {
public:
    virtual ~IAbilitySkillNode() = default;
    virtual void invokeAbility(CharacterNode* performer) = 0;
};

}  // namespace Battle
