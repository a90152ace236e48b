/*
 * Bends progress along named curves. One table in enum order serves both `ease`, which indexes it,
 * and `easeByName`, which searches it; many of its rows are built by turning a slow-starting curve
 * round. EasedAction starts and stops its inner action along with itself and drives it through
 * `update` with the bent progress.
 */
#include "platform/engine/action/Eases.h"

#include <algorithm>
#include <cmath>
#include <iterator>

namespace engine {

namespace {

using Curve = float (*)(float time, float parameter);

// Curves that start slowly. The other forms follow by turning them round.
float exponential(float t, float) {
    // Gives about 0.001 at 0, not 0; `ease` answers both ends itself and never asks a curve there.
    return std::exp2(10 * (t - 1));
}
float rate(float t, float parameter) {
    return std::pow(t, parameter > 0 ? parameter : 2);
}
float sine(float t, float) {
    return 1 - std::cos(t * kPi / 2);
}
float back(float t, float) {
    // Dips below 0 before it rises: about -0.088 at 0.5.
    return t * t * (2.70158f * t - 1.70158f);
}
float widerBack(float t, float) {
    return t * t * (3.5949095f * t - 2.5949095f);
}
float bounce(float t, float) {
    // Four arcs of 1/2.75, 1, 1/2 and 1/4 of that length, seen from the end.
    float rest = (1 - t) * 2.75f;
    // Each height lifts its parabola so that neighbouring arcs meet at 0: for a rest of 1, both 1
    // * 1 + 0 and 0.5 * 0.5 + 0.75 make 1.
    auto arc = [](float middle, float height) { return 1 - (middle * middle + height); };
    if (rest < 1) return arc(rest, 0);
    if (rest < 2) return arc(rest - 1.5f, 0.75f);
    if (rest < 2.5f) return arc(rest - 2.25f, 0.9375f);
    return arc(rest - 2.625f, 0.984375f);
}

template <Curve in>
float out(float t, float parameter) {
    // The curve turned by half a circle, so a dip at the start becomes an overshoot at the end:
    // `back` turned round gives about 1.088 at 0.5.
    return 1 - in(1 - t, parameter);
}
template <Curve in>
float inOut(float t, float parameter) {
    // Two copies of half size that meet at 0.5. For a rate of 2, 0.25 gives 0.125 and 0.75 gives
    // 0.875.
    return t < 0.5f ? in(2 * t, parameter) / 2 : 1 - in(2 - 2 * t, parameter) / 2;
}

float linear(float t, float) {
    return t;
}
float hold(float, float) {
    return 0;
}
float rateOut(float t, float parameter) {
    // The inverse power, not `rate` turned round: 0.25 gives 0.5 here, where `out` would give
    // 0.4375.
    return std::pow(t, parameter > 0 ? 1 / parameter : 0.5f);
}
float elasticOut(float t, float parameter) {
    float period = parameter > 0 ? parameter : 0.3f;
    // The shift by a quarter period makes the sine -1 at time 0, so the curve sets out from 0.
    return std::exp2(-10 * t) * std::sin((t - period / 4) * 2 * kPi / period) + 1;
}

struct Row {
    const char* name;
    Curve at;
};

// In the order of EaseCurve.
constexpr Row kCurves[] = {
    {"linear", linear},
    {"hold", hold},
    {"exponentialIn", exponential},
    {"exponentialOut", out<exponential>},
    {"exponentialInOut", inOut<exponential>},
    {"elasticOut", elasticOut},
    {"rateIn", rate},
    {"rateOut", rateOut},
    {"rateInOut", inOut<rate>},
    {"sineIn", sine},
    {"sineOut", out<sine>},
    {"sineInOut", inOut<sine>},
    {"backIn", back},
    {"backOut", out<back>},
    {"backInOut", inOut<widerBack>},
    {"bounceIn", bounce},
    {"bounceOut", out<bounce>},
    {"bounceInOut", inOut<bounce>},
};
// Checks the count alone. A new curve needs its row at the same place as in the enum.
static_assert(std::size(kCurves) == static_cast<std::size_t>(EaseCurve::bounceInOut) + 1);

}  // namespace

float ease(EaseCurve curve, float t, float parameter) {
    if (t <= 0) return 0;
    if (t >= 1) return 1;
    return kCurves[static_cast<std::size_t>(curve)].at(t, parameter);
}

EaseCurve easeByName(const std::string& name, bool* known) {
    auto isNamed = [&](const Row& row) { return name == row.name; };
    auto found = std::find_if(std::begin(kCurves), std::end(kCurves), isNamed);
    if (known) *known = found != std::end(kCurves);
    // The index of the row is the value of the enum.
    return found == std::end(kCurves) ? EaseCurve::linear : static_cast<EaseCurve>(found - kCurves);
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
    // Progress outside the range can come from an ease around this one. It passes unbent, since
    // `ease` would cut it to 0 or 1 and lose the overshoot.
    float bent = progress < 0 || progress > 1 ? progress : ease(curve, progress, parameter);
    // A swinging curve can pass through 1 on its way, but 1 itself is the end, for which calls wait.
    if (bent == 1 && progress != 1) bent = std::nextafter(1.0f, 2.0f);
    inner->update(bent);
}

std::vector<Action*> EasedAction::innerActions() const {
    if (inner) return {inner.get()};
    return {};
}

}  // namespace engine
