#pragma once

#include "Classes/Battle/Puzzle/Block/BlockAttribute.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <limits>

// The sums of a battle, each in one place: all players' devices must come to the same last digit. Nothing
// here wraps around; what doesn't fit stops at the limit.
namespace Battle::Arithmetic {

// By the colours of attacker and target, 0 to 4: red beats green beats yellow beats blue beats red.
inline constexpr float kAffinity[5][5] = {{1, 1, 1, 1, 1},
                                          {1, 1, 1.5f, 0.5f, 1},
                                          {1, 0.5f, 1, 1, 1.5f},
                                          {1, 1.5f, 1, 1, 0.5f},
                                          {1, 1, 0.5f, 1.5f, 1}};
inline float affinity(BlockAttribute attacker, BlockAttribute target) {
    auto row = static_cast<std::uint32_t>(attacker), column = static_cast<std::uint32_t>(target);
    return row < 5 && column < 5 ? kAffinity[row][column] : 1;
}

// Towards zero. No number is 0.
template <class Integer = long long>
Integer truncate(double value) {
    using Limits = std::numeric_limits<Integer>;
    constexpr double kEnd = static_cast<double>(Limits::max() / 2 + 1) * 2;  // one beyond the largest
    if (std::isnan(value)) return 0;
    if (value >= kEnd) return Limits::max();
    if (value <= -kEnd) return Limits::min();
    return static_cast<Integer>(value);
}
inline int saturate(long long value) {
    using Limits = std::numeric_limits<int>;
    if (value > Limits::max()) return Limits::max();
    return value < Limits::min() ? Limits::min() : static_cast<int>(value);
}

inline long long add(long long one, long long other) {
    long long sum = 0;
    if (!__builtin_add_overflow(one, other, &sum)) return sum;
    return one < 0 ? std::numeric_limits<long long>::min() : std::numeric_limits<long long>::max();
}

inline long long multiply(long long value, long long factor) {
    long long product = 0;
    if (!__builtin_mul_overflow(value, factor, &product)) return product;
    return (value < 0) == (factor < 0) ? std::numeric_limits<long long>::max()
                                       : std::numeric_limits<long long>::min();
}

// What a skill's level adds to its value, in percent.
inline long long levelUp(double value, int percent) {
    return truncate(value * (percent / 100.0 + 1.0));
}
// A skill's hit: a multiple of one of its performer's values.
inline long long skillAttack(long long figure, float factor, int levelUpPercent) {
    const float attack = static_cast<float>(figure) * factor;
    return std::max(1LL, levelUp(static_cast<double>(attack), levelUpPercent));
}

// One rounding for product and difference; then towards zero.
inline long long multiplySubtract(double value, double factor, double subtrahend) {
    return truncate(std::fma(value, factor, -subtrahend));
}
// The same in single precision with a sum.
inline long long multiplyAdd(float value, float factor, float summand) {
    return truncate(std::fma(value, factor, summand));
}

// Halves away from zero.
inline long long round(double value) {
    return truncate(std::round(value));
}

}  // namespace Battle::Arithmetic
