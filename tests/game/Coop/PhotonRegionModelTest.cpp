#include "Classes/models/Coop/PhotonRegionModel.h"
#include "tests/support/Database.h"

namespace {

class PhotonRegionModelTest : public Database {};

}  // namespace

TEST_F(PhotonRegionModelTest, RegionsForCommonBattlesAreFoundByTheirNumber) {
    useSampleMasters();
    ASSERT_EQ(PhotonRegionModel::getRegions().size(), 1u);
    ASSERT_TRUE(db()->exec("INSERT INTO mst.photon_regions VALUES (0, 'west', '10.0.0.2', 'app', 'secret')"));
    EXPECT_EQ(PhotonRegionModel::getRegions().size(), 2u);
    PhotonRegionModel* region = PhotonRegionModel::create(0);
    ASSERT_TRUE(region);
    EXPECT_EQ(region->getRegionName() + region->getHost() + region->getApplicationId() + region->getToken(),
              "west10.0.0.2appsecret");
    EXPECT_FALSE(PhotonRegionModel::create(7));
    EXPECT_FALSE(PhotonRegionModel::create(-1)) << "isn't any region";
    ASSERT_TRUE(db()->exec("DELETE FROM mst.photon_regions"));
    EXPECT_TRUE(PhotonRegionModel::getRegions().empty());
}
