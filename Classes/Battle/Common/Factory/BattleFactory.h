#pragma once

#include <memory>

namespace Battle {

class BaseCreator;

// Holds the creator of everything in a battle. One for the process.
class BattleFactory {
public:
    static BattleFactory* getInstance();

    const BaseCreator& getCreator() const { return *creator; }
    // In place of the release creator: before the first battle.
    void setCreator(std::unique_ptr<BaseCreator> newCreator);
    // Before the first battle model is made, or read from a backup. Later calls do nothing.
    void initNodeFactories();

private:
    BattleFactory();

    static BattleFactory* instance;
    std::unique_ptr<BaseCreator> creator;
    bool nodeFactoriesRegistered = false;
};

}  // namespace Battle
