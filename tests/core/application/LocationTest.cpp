/*
 * Checks whether two coordinates lie within a radius in metres of each other.
 */
#include "libs/Quorvane/Internal/LocationWrapper.h"

#include <gtest/gtest.h>

// One degree is 111,319 m, so 180 degrees make about 20,037 km, just beyond the 20,000 km asked
// for.
TEST(LocationTest, DistancesOnTheEarth) {
    struct {
        Quorvane::Coordinate a, b;
        unsigned radius;
        bool near;
    } const cases[] = {
        {{35.6, 139.7}, {35.6, 139.7}, 0, true},
        {{35, 139}, {36, 139}, 112000, true},  // 111,319 m
        {{35, 139}, {36, 139}, 111000, false},
        {{0, 0}, {0, 180}, 20000000, false},  // the other side of the Earth
        {{20.5, 10}, {-20.5, -170}, 20000000, false},
    };
    for (const auto& c : cases) {
        // Asked in both directions, as the distance must not depend on the order.
        EXPECT_EQ(Quorvane::Internal::LocationWrapper::isRange(c.a, c.b, c.radius), c.near) << c.radius;
        EXPECT_EQ(Quorvane::Internal::LocationWrapper::isRange(c.b, c.a, c.radius), c.near) << c.radius;
    }
}
