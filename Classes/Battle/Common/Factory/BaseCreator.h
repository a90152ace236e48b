#pragma once

namespace Battle {

// Decides which classes a battle is made of. Whoever makes its scene or one of its layers asks for the kind.
class BaseCreator {
public:
    enum Kind { Release = 0, Debug = 1 };

    virtual ~BaseCreator() = default;
    // Tells the framework's director which node belongs to which model. Once in a process: see BattleFactory.
    virtual void initNodeFactories();

    const int kind;

protected:
    explicit BaseCreator(int kind) : kind(kind) {}
};

}  // namespace Battle
