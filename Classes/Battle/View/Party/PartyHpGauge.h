#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/node/Layer.h"

#include <functional>
#include <string>

namespace Drelm::Framework::UI {
class UILayer;
}
namespace engine {
class Label;
class NineSlice;
class ParticleSystem;
}  // namespace engine

// The party's hit points below its units. It shows damage and heals before they are applied, then counts to
// the new value. It keeps its own copy of the values, which the party's layer sets.
class PartyHpGauge : public engine::Layer {
public:
    using Done = std::function<void()>;
    static constexpr float kAnimationSeconds = 2.0f / 3, kImmediateSeconds = 1.0f / 30;

    bool init() override;

    void setHPData(long long current, long long maximum);
    void setHPDataWhenMaxHpChanged(long long current, long long maximum);

    // What is about to come. -1: none.
    void previewDamaged(long long damage, int color);
    void previewHealed(long long heal, bool flash);
    void updatePanelBreakHpPreview();  // what this turn's taps give so far
    long long getHealPreview() const { return healPreview; }
    void hideHealLabel();
    void hideDamageLabel();

    // Applies the preview. While an animation runs another one is over at once.
    void startDamageAnimation(Done done, float seconds = kAnimationSeconds);
    void startDamageAnimationImmediately(Done done) {
        startDamageAnimation(std::move(done), kImmediateSeconds);
    }
    void startHealAnimation(Done done, bool overHeal);
    void stopAnimation();  // it is over at once
    bool leadsTo(long long hp) const;
    void showHealEffect(bool overHeal);

    void update(float seconds) override;

private:
    struct Bar;

    Node* part(const char* name) const;
    // Between nothing and full; at once, or over a time. The next call ends it.
    void scale(const char* bar, float rate) const;
    void scale(const char* bar, float rate, float seconds, Done next = nullptr) const;
    void show(const char* bar, bool on) const;
    void setText(engine::Label* label, long long value) const;
    void after(const char* timer, float seconds, Done action);
    float overRate(long long hp) const;  // above the maximum
    bool isStayOverHealed() const;

    long long counted(long long hp) const;
    void updateHpRatio();
    void gaugeAnimation();
    void adjustPreviewGauge(long long damage, long long heal);
    void adjustPreviewLabel(long long damage, long long heal, int color);
    void setCurrentHPLabel();
    void setLabelGraceful();
    void startRedAnimation();
    void beginPreview(const char* timeline);
    void sparkle(const char* file);

    Drelm::Framework::UI::UILayer* gaugeLayout = nullptr;  // null without its file
    Drelm::Framework::UI::UILayer* labels = nullptr;
    engine::Label *maxLabel = nullptr, *nowLabel = nullptr, *repairLabel = nullptr, *damageLabel = nullptr;
    engine::ParticleSystem *recoveryParticle = nullptr, *overHealParticle = nullptr;
    Done animationEnded;
    long long currentHp = 0, maxHp = 0;
    long long animationTargetHp = -1, damagePreview = -1, healPreview = -1;
    float elapsed = 0, maxElapsed = 0;
    float hpRatio = 1;
    bool animating = false;
};
