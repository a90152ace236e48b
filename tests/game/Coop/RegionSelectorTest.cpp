#include "Classes/Keeper/Coop/RegionSelector.h"
#include "Classes/models/Storage/Tables.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/node/Node.h"
#include "platform/kits/realtime/Service.h"
#include "tests/support/Database.h"

using engine::realtime::Service;

namespace {

class RegionSelectorTest : public Database {
protected:
    struct Title : Node, RegionSelectDelegate {
        void onDecidedBestRegion(const std::string& token) override { heard += token + " "; }
        void onFailedSelectRegion() override { heard += "none "; }
        std::string heard;
    };
    std::string ask(const std::vector<std::string>& offered) {
        Service::shared().setRegions(offered);
        RefPtr<Title> title = engine::make<Title>();
        RegionSelector::getInstance()->startMeasure(title);
        EXPECT_EQ(title->heard, "") << "it comes later";
        app->stepSeconds(2);
        return title->heard;
    }
};

}  // namespace

TEST_F(RegionSelectorTest, OneAnswerComesOfAllRegions) {
    ASSERT_TRUE(Tables::createUserTables() && Tables::createCacheTables());
    useSampleMasters();
    db()->exec("DELETE FROM mst.photon_regions");
    EXPECT_EQ(ask({"usw"}), "none ") << "there are no regions";
    db()->exec(
        "INSERT INTO mst.photon_regions (id, region, host, application_id, token) VALUES (1, 'East', '', "
        "'app', "
        "'eu'), (2, 'West', '', 'app', 'usw')");
    EXPECT_EQ(ask({"eu", "usw"}), "eu ");
    EXPECT_EQ(RegionSelector::getInstance()->getBestRegionToken(), "eu");
    EXPECT_EQ(ask({"usw"}), "usw ");
    EXPECT_EQ(ask({"jp"}), "none ");
    EXPECT_EQ(RegionSelector::getInstance()->getBestRegionToken(), "");
    Service::shared().setReachable(false);
    EXPECT_EQ(ask({"usw"}), "none ");
}
