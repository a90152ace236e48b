/*
 * Keeps four numbers that can't change after construction and derives isEqual and the operators
 * from compareTo, so that they can't disagree with each other.
 */
#pragma once

#include "libs/Quorvane/Model/ModelBase.h"

#include <string>

namespace Quorvane {

// A version of four numbers, compared from the left: 7.10.0.0 is later than 7.9.9.9.
class VersionModel : public ModelBase {
public:
    VersionModel(int major, int minor, int revision, int build) : parts{major, minor, revision, build} {}
    static VersionModel* create(int major, int minor, int revision, int build);

    int getMajor() const { return parts[0]; }
    int getMinor() const { return parts[1]; }
    int getRevision() const { return parts[2]; }
    int getBuild() const { return parts[3]; }
    std::string description() const;  // "7.10.0.0"

    // Both give -1, 0 or 1.
    int compareTo(const VersionModel& other) const;
    // Compares instead of subtracting, because the difference of two ints far apart can overflow.
    // For 9 and 10 it is 0 - 1 = -1.
    int compareValue(int first, int second) const { return (first > second) - (first < second); }

    bool isEqual(const VersionModel& other) const { return compareTo(other) == 0; }
    bool operator==(const VersionModel& other) const { return compareTo(other) == 0; }
    bool operator!=(const VersionModel& other) const { return compareTo(other) != 0; }
    bool operator<(const VersionModel& other) const { return compareTo(other) < 0; }
    bool operator>(const VersionModel& other) const { return compareTo(other) > 0; }
    bool operator<=(const VersionModel& other) const { return compareTo(other) <= 0; }
    bool operator>=(const VersionModel& other) const { return compareTo(other) >= 0; }

private:
    // The weightiest number comes first, since compareTo goes by index. Being const, the parts
    // also rule out assigning one model to another.
    const int parts[4];
};

}  // namespace Quorvane
