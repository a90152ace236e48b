#pragma once

namespace Battle {

// Plays in the player's place.
class AutoPlayLayer {
public:
    static AutoPlayLayer* getInstance() {
        static AutoPlayLayer instance;
        return &instance;
    }
    bool isAuto() const { return false; }
    void setVisible(bool on) {}
    void battleEnd() {}
    void updateAutomaticallyLoop() {}
};

}  // namespace Battle
