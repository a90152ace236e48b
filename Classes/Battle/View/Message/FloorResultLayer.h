#pragma once

#include "libs/framework/UI/IUILayerDelegate.h"
#include "platform/engine/Names.h"
#include "platform/engine/base/Color.h"
#include "platform/engine/node/Layer.h"

#include <functional>
#include <string>

namespace Battle {
class ScoreNode;
}
namespace Drelm::Framework::UI {
class UILayer;
}
namespace engine {
class Label;
}

// What a cleared floor is worth, part by part, where floors are scored. The battle goes on after a tap.
class FloorResultLayer : public engine::Layer, public Drelm::Framework::UI::IUILayerDelegate {
public:
    bool init() override;
    void OnEventCallback(Node* layer, const std::string& name) override;
    void onTapped();

protected:
    // The kinds of battle count differently, and each has a layout of its own.
    enum class Part { ClearTurn, Attack, Damage, Total };
    virtual const char* getLayoutFile() const = 0;
    virtual long long getScore(Part part) const = 0;
    virtual std::string getTimeline(const char* step) const { return step; }  // "In", "Stop", "Out"
    virtual bool isCounted(Part part) const { return true; }  // else the layout's own text stands there

    Battle::ScoreNode* score = nullptr;  // null when nobody keeps one: then there are only zeros

private:
    enum State { Entering, Shown, Leaving };

    void findScore(int floor);
    void setScoreColor(const std::string& group, const engine::Color3B& color);
    void countUpLabel(engine::Label* label, long long target, std::function<void()> done);
    void markReachedLimit();
    void endAnimation(const std::string& timeline);
    void onFinishRankingResult();

    State state = Entering;
    Drelm::Framework::UI::UILayer* layout = nullptr;
    Node* counter = nullptr;  // runs the counting
};

// In ranking quests
class FloorRankingResultLayer : public FloorResultLayer {
public:
    static FloorRankingResultLayer* create();

protected:
    const char* getLayoutFile() const override { return "View/Ranking_FieldResult.ccbi"; }
    long long getScore(Part part) const override;
};

// In score-attack stages, where too many turns cost points
class FloorScoreAttackResultLayer : public FloorResultLayer {
public:
    static FloorScoreAttackResultLayer* create();

protected:
    const char* getLayoutFile() const override { return "View/ScoreAttackQuest_fieldresult.ccbi"; }
    long long getScore(Part part) const override;
    std::string getTimeline(const char* step) const override;
    bool isCounted(Part part) const override { return part != Part::ClearTurn || !isInTime(); }

private:
    bool isInTime() const;
};
