#include "Classes/Battle/Common/Resource/EffectResourceManager.h"

#include <gtest/gtest.h>

TEST(EffectResourceManagerTest, FindsFilesAndWhatFollows) {
    const EffectResourceManager& effects = *EffectResourceManager::getInstance();
    EXPECT_EQ(effects.getSkillFileName("damage_one_red02"), "SKL_single_red02/SKL_single_red02.lwf");
    EXPECT_EQ(effects.getSkillFileName("sleep_effect"), "asset/interface/effect/skl_sleep_status.ccbi");
    EXPECT_EQ(effects.getSkillFileName("unknown"), "");
    EXPECT_EQ(effects.getEffectPlace("cure01"), SkillEffectPlace::HpGauge);

    using Ids = std::vector<std::string>;
    EXPECT_EQ(effects.getConnectAnimationIdList("heal04"), (Ids{"heal04", "heal04_unit01", "heal04_unit02"}));
    EXPECT_EQ(effects.getConnectAnimationIdList("enemy_spread"), (Ids{"enemy_spread", "enemy_spread_unit01"}))
        << "the second follows itself";
    EXPECT_EQ(effects.getLastAnimationId("unknown"), "unknown");
}
