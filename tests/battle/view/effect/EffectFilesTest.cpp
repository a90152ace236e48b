// Each effect that skills, statuses and enemies may name
#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/View/Effect/EffectLayer.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "platform/engine/node/Scene.h"
#include "tests/support/AppBox.h"

#include <gmock/gmock.h>

#include <set>

using testing::IsEmpty;

TEST(EffectFilesTest, EachEffectHasWhatOthersWaitForAndEnds) {
    constexpr float kLongest = 4;
    AppBox app;
    Drelm::Framework::CCBI::CCBIAutoLoader::Init();
    auto* effects = EffectResourceManager::getInstance();
    const auto list = effects->getDefinedList();
    ASSERT_FALSE(list.empty()) << "nothing would be checked";
    // Others play these themselves: the board on each panel that changes, units and enemies for as long as it
    // takes.
    const std::set<std::string> played{"change_block",
                                       "change_range_block",
                                       "change_range_block_blackNirra",
                                       "change_range_block_whiteNirra",
                                       "sleep_effect",
                                       "bind_effect",
                                       "action_effect"};
    std::vector<std::string> missing, silent, endless;
    std::vector<std::pair<std::string, RefPtr<EffectLayer>>> playing;
    for (const auto& [id, file] : list) {
        EffectLayer* effect = effects->createEffectLayer(id);
        if (!effect) {
            if (played.count(id) == 0) missing.push_back(id);
            continue;
        }
        const std::string event = !effect->connectEffectId.empty()                ? "CONNECT"
                                  : id.compare(0, 7, "damage_") == 0              ? "DAMAGE"
                                  : effect->effectPlace == SkillEffectPlace::Unit ? "END"
                                                                                  : "";
        const bool isEnd = event == "END" && effect->getEffectType() == 2;  // movies have it by themselves
        if (!event.empty() && !isEnd && effect->getEventFirstOcurrenceTime(event) < 0)
            silent.push_back(id + " " + event);
        effect->setRemoveByComplete(true);
        app.scene()->addChild(effect);
        playing.emplace_back(id, effect);
    }
    app.stepSeconds(kLongest);
    for (const auto& [id, effect] : playing) {
        if (effect->getParent()) endless.push_back(id);
    }
    EXPECT_THAT(missing, IsEmpty());
    EXPECT_THAT(silent, IsEmpty());
    EXPECT_THAT(endless, IsEmpty());
}
