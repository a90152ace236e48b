#include "Classes/models/TotalWar/TotalWarAutoFormLogic.h"
#include "Classes/models/TotalWar/TotalWarCorpsModel.h"
#include "tests/game/Quest/QuestRows.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using Slot = TotalWarUnionSlotType;

namespace {

// Characters 1, 2 (both red), 3, who carries a weapon, 6 and 8.
class TotalWarFormingTest : public QuestRows {
protected:
    void SetUp() override {
        QuestRows::SetUp();
        run("DELETE FROM usr.folders");
        run("DELETE FROM usr.unit_accessors");
        int seq = 0;
        for (int character : {1, 2, 3, 6, 8}) {
            run("INSERT INTO usr.folders VALUES (" + std::to_string(++seq) + ", " +
                std::to_string(character) + ", 10, 0, 1, 0, 0, 0, 0, 99, 1, 0, 0, 0, 0)");
        }
        insert("usr.unit_accessors (unit_accessor_id, accessor_id, folder_unit_no, slot)", "1, 1, 3, 0");
    }
    // In the order of the places.
    std::vector<int> unitsOf(int unionNo) {
        std::vector<int> units;
        for (int i = 0; i < static_cast<int>(Slot::ALL); ++i)
            units.push_back(
                corps->getUnionUnitModelFromUninNo(unionNo)->getUnitSeqNoFromSlotType(static_cast<Slot>(i)));
        return units;
    }

    RefPtr<TotalWarCorpsModel> corps = TotalWarCorpsModel::create();
    TotalWarFilterOptions options;
};

}  // namespace

TEST_F(TotalWarFormingTest, NobodyStandsInTwoPlaces) {
    corps->autoCorpsForm(options, -1, 1, Slot::ALL);
    EXPECT_THAT(unitsOf(1), ElementsAre(1, 2, 4, 5, 0, 0, 0, 0, 0, 3));
    EXPECT_EQ(corps->getUnionUnitModelFromUninNo(1)->isValid(), 0);
    corps->autoCorpsForm(options, -1, 2, Slot::ALL);
    EXPECT_THAT(unitsOf(2), ElementsAre(0, 0, 0, 0, 0, 0, 0, 0, 0, 0));

    options.keepExisting = true;
    run("DELETE FROM usr.folders WHERE folder_unit_no = 2");
    corps->autoCorpsForm(options);
    EXPECT_EQ(unitsOf(1)[1], 0) << "sold, and nobody is left";
    EXPECT_EQ(unitsOf(1)[0], 1);

    options.keepExisting = false;
    corps->autoCorpsForm(options, 1, 1, Slot::SKILL);
    EXPECT_EQ(unitsOf(1)[0], 0) << "one place is wanted, yet the others are emptied";
    EXPECT_EQ(unitsOf(1)[1], 1);
}

TEST_F(TotalWarFormingTest, MainUnitsAreOfTheWantedKind) {
    options.color = UnitColor::Blue;
    corps->autoCorpsForm(options, -1, 1, Slot::MAIN);
    EXPECT_EQ(unitsOf(1)[0], 3);
    options.color = UnitColor::Red;
    options.types = {"no such type"};
    corps->autoCorpsForm(options, -1, 1, Slot::MAIN);
    EXPECT_NE(unitsOf(1)[0], 0) << "then one of another colour";
    EXPECT_GT(unitsOf(1)[0], 2);

    TotalWarAutoFormLogic::UnitsByColor same, others;
    UnitModel *red = UnitModel::createFromSeq(1), *blue = UnitModel::createFromSeq(3);
    TotalWarAutoFormLogic::setUnitListByAttribute({red, blue}, same, others);
    EXPECT_THAT(others[UnitColor::Green], ElementsAre(red, blue));
    EXPECT_THAT(others[UnitColor::Red], ElementsAre(blue));
    EXPECT_TRUE(same[UnitColor::Yellow].empty());
}
