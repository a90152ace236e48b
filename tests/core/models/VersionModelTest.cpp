/*
 * Compares every pair of six versions in ascending order, so that compareTo and the operators have
 * to agree with the order of the indices.
 */
#include "libs/Quorvane/Model/VersionModel.h"

#include <gtest/gtest.h>

using Quorvane::VersionModel;

TEST(VersionModelTest, ComparesPartsFromTheLeft) {
    // Each earlier than the next.
    const VersionModel versions[] = {{1, 0, 0, -1},   {1, 0, 0, 1}, {1, 0, 1, 0},
                                     {1, 99, 99, 99}, {7, 9, 9, 9}, {7, 10, 0, 0}};
    for (int i = 0; i < 6; ++i) {
        for (int k = 0; k < 6; ++k) {
            const VersionModel &a = versions[i], &b = versions[k];
            EXPECT_EQ(a.compareTo(b), (i > k) - (i < k));
            EXPECT_EQ(a < b, i < k);
            EXPECT_EQ(a >= b, i >= k);
            EXPECT_EQ(a != b, i != k);
        }
    }
    EXPECT_EQ(versions[5].description(), "7.10.0.0");
    EXPECT_EQ(versions[0].description(), "1.0.0.-1");
}
