#pragma once

#include "platform/engine/action/Action.h"
#include "platform/engine/base/Geometry.h"
#include "platform/engine/base/RefPtr.h"

#include <string>

namespace engine {

// clang-format off
enum class EaseCurve {
    linear, hold,
    exponentialIn, exponentialOut, exponentialInOut,
    elasticOut,                  // parameter: the period, 0.3 by default
    rateIn, rateOut, rateInOut,  // parameter: the rate, 2 by default
    sineIn, sineOut, sineInOut,
    backIn, backOut, backInOut,
    bounceIn, bounceOut, bounceInOut,
};
// clang-format on

// The bent time. Exactly 0 at 0 and 1 at 1; some curves leave that range in between.
float ease(EaseCurve curve, float time, float parameter = 0);
// By the name that layout files use ("exponentialOut"); linear for an unknown one, which sets `known` to
// false.
EaseCurve easeByName(const std::string& name, bool* known = nullptr);

// Bends the time of a whole action, sequences with calls and placings included.
class EasedAction : public TimedAction {
public:
    static EasedAction* create(TimedAction* inner, EaseCurve curve, float parameter = 0);
    Action* clone() const override;
    void startWithTarget(Node* node) override;
    void stop() override;
    void update(float progress) override;
    std::vector<Action*> innerActions() const override;

private:
    RefPtr<TimedAction> inner;
    EaseCurve curve = EaseCurve::linear;
    float parameter = 0;
};

// The names that screens use.
template <EaseCurve curve>
struct Ease {
    static EasedAction* create(TimedAction* inner) { return EasedAction::create(inner, curve); }
    static EasedAction* create(TimedAction* inner, float parameter) {
        return EasedAction::create(inner, curve, parameter);
    }
};
using EaseExponentialIn = Ease<EaseCurve::exponentialIn>;
using EaseExponentialOut = Ease<EaseCurve::exponentialOut>;
using EaseExponentialInOut = Ease<EaseCurve::exponentialInOut>;
using EaseElasticOut = Ease<EaseCurve::elasticOut>;
using EaseIn = Ease<EaseCurve::rateIn>;
using EaseOut = Ease<EaseCurve::rateOut>;
using EaseInOut = Ease<EaseCurve::rateInOut>;
using EaseSineIn = Ease<EaseCurve::sineIn>;
using EaseSineOut = Ease<EaseCurve::sineOut>;
using EaseSineInOut = Ease<EaseCurve::sineInOut>;
using EaseBackIn = Ease<EaseCurve::backIn>;
using EaseBackOut = Ease<EaseCurve::backOut>;
using EaseBackInOut = Ease<EaseCurve::backInOut>;
using EaseBounceOut = Ease<EaseCurve::bounceOut>;
using EaseBounceInOut = Ease<EaseCurve::bounceInOut>;

}  // namespace engine
