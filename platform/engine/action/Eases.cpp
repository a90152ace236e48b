#include "platform/engine/action/Eases.h"

#include <cmath>
#include <iterator>

namespace engine {

namespace {

constexpr float kOvershoot = 1.70158f;

// Curves that start slowly. The other two forms of each follow by turning them round.
float exponentialIn(float t, float) { return std::exp2(10 * (t - 1)); }
float rateIn(float t, float rate) { return std::pow(t, rate); }
float sineIn(float t, float) { return 1 - std::cos(t * kPi / 2); }
float backIn(float t, float overshoot) { return t * t * ((overshoot + 1) * t - overshoot); }

float bounceOut(float t, float) {
    constexpr float n = 7.5625f, d = 2.75f;
    if (t < 1 / d) return n * t * t;
    if (t < 2 / d) return t -= 1.5f / d, n * t * t + 0.75f;
    if (t < 2.5f / d) return t -= 2.25f / d, n * t * t + 0.9375f;
    return t -= 2.625f / d, n * t * t + 0.984375f;
}
float bounceIn(float t, float) { return 1 - bounceOut(1 - t, 0); }

float elasticOut(float t, float period) {
    return std::exp2(-10 * t) * std::sin((t - period / 4) * 2 * kPi / period) + 1;
}

using Curve = float (*)(float time, float parameter);

float out(Curve in, float t, float parameter) { return 1 - in(1 - t, parameter); }
float inOut(Curve in, float t, float parameter) {
    return t < 0.5f ? in(2 * t, parameter) / 2 : 1 - in(2 - 2 * t, parameter) / 2;
}

struct NamedCurve {
    const char* name;
    EaseCurve curve;
};

constexpr NamedCurve kNames[] = {
    {"linear", EaseCurve::linear},
    {"hold", EaseCurve::hold},
    {"exponentialIn", EaseCurve::exponentialIn},
    {"exponentialOut", EaseCurve::exponentialOut},
    {"exponentialInOut", EaseCurve::exponentialInOut},
    {"elasticOut", EaseCurve::elasticOut},
    {"rateIn", EaseCurve::rateIn},
    {"rateOut", EaseCurve::rateOut},
    {"rateInOut", EaseCurve::rateInOut},
    {"sineIn", EaseCurve::sineIn},
    {"sineOut", EaseCurve::sineOut},
    {"sineInOut", EaseCurve::sineInOut},
    {"backIn", EaseCurve::backIn},
    {"backOut", EaseCurve::backOut},
    {"backInOut", EaseCurve::backInOut},
    {"bounceIn", EaseCurve::bounceIn},
    {"bounceOut", EaseCurve::bounceOut},
    {"bounceInOut", EaseCurve::bounceInOut},
};
static_assert(std::size(kNames) == static_cast<std::size_t>(EaseCurve::bounceInOut) + 1);

}  // namespace

float ease(EaseCurve curve, float t, float parameter) {
    if (t <= 0) return 0;
    if (t >= 1) return 1;
    float rate = parameter > 0 ? parameter : 2;
    switch (curve) {
        case EaseCurve::linear: return t;
        case EaseCurve::hold: return 0;
        case EaseCurve::exponentialIn: return exponentialIn(t, 0);
        case EaseCurve::exponentialOut: return out(exponentialIn, t, 0);
        case EaseCurve::exponentialInOut: return inOut(exponentialIn, t, 0);
        case EaseCurve::elasticOut: return elasticOut(t, parameter > 0 ? parameter : 0.3f);
        case EaseCurve::rateIn: return rateIn(t, rate);
        case EaseCurve::rateOut: return rateIn(t, 1 / rate);
        case EaseCurve::rateInOut: return inOut(rateIn, t, rate);
        case EaseCurve::sineIn: return sineIn(t, 0);
        case EaseCurve::sineOut: return std::sin(t * kPi / 2);
        case EaseCurve::sineInOut: return (1 - std::cos(t * kPi)) / 2;
        case EaseCurve::backIn: return backIn(t, kOvershoot);
        case EaseCurve::backOut: return out(backIn, t, kOvershoot);
        case EaseCurve::backInOut: return inOut(backIn, t, kOvershoot * 1.525f);
        case EaseCurve::bounceIn: return bounceIn(t, 0);
        case EaseCurve::bounceOut: return bounceOut(t, 0);
        case EaseCurve::bounceInOut: return inOut(bounceIn, t, 0);
    }
    return t;
}

EaseCurve easeByName(const std::string& name, bool* known) {
    for (const NamedCurve& named : kNames) {
        if (name == named.name) {
            if (known) *known = true;
            return named.curve;
        }
    }
    if (known) *known = false;
    return EaseCurve::linear;
}

EasedAction* EasedAction::create(TimedAction* inner, EaseCurve curve, float parameter) {
    auto* eased = new EasedAction;
    eased->inner = inner;
    eased->curve = curve;
    eased->parameter = parameter;
    eased->initWithDuration(inner ? inner->getDuration() : 0);
    eased->autorelease();
    return eased;
}

Action* EasedAction::clone() const {
    return create(inner ? static_cast<TimedAction*>(inner->clone()) : nullptr, curve, parameter);
}

void EasedAction::startWithTarget(Node* node) {
    TimedAction::startWithTarget(node);
    if (inner) inner->startWithTarget(node);
}

void EasedAction::stop() {
    if (inner) inner->stop();
    TimedAction::stop();
}

void EasedAction::update(float progress) {
    if (!inner) return;
    float bent = progress < 0 || progress > 1 ? progress : ease(curve, progress, parameter);
    // A swinging curve can pass through 1 on its way, but 1 itself is the end: the calls of a sequence wait for it.
    if (bent == 1 && progress != 1) bent = std::nextafter(1.0f, 2.0f);
    inner->update(bent);
}

std::vector<Action*> EasedAction::innerActions() const {
    if (inner) return {inner.get()};
    return {};
}

}  // namespace engine
