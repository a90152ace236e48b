/*
 * Builds a scene that compares effects as a grid, with a row for each id and a column for each
 * moment. It first picks the ids, then gives each cell a delayed action that starts the effect
 * there. The delays differ from column to column, so that one second in, the same effect is seen
 * at six ages.
 */
#include "Classes/debug/EffectSheet.h"

#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/View/Effect/EffectLayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/node/Layer.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

engine::Scene* makeEffectSheet(const std::string& beginning) {
    constexpr std::size_t kMostRows = 8;
    constexpr int kMoments = 6;
    constexpr float kFirst = 0.14f, kBetween = 0.15f, kShown = 1;  // seconds
    auto* effects = EffectResourceManager::getInstance();
    std::vector<std::string> ids;
    for (const auto& [id, file] : effects->getDefinedList()) {
        // The ids are taken in the list's order, and those after the eighth match are dropped
        // without notice.
        if (id.compare(0, beginning.size(), beginning) == 0 && ids.size() < kMostRows) ids.push_back(id);
    }
    if (ids.empty()) {
        engine::log(engine::LogPriority::error, "EffectSheet", "no effect begins with %s", beginning.c_str());
        return nullptr;
    }
    const Size window = engine::Director::getInstance()->getWinSize();
    // Heights are shared out among at least four rows: two effects get a quarter of the window
    // each, eight get an eighth.
    const Size cell(window.width / kMoments,
                    window.height / static_cast<float>(std::max<std::size_t>(4, ids.size())));
    Scene* scene = Scene::create();
    scene->addChild(engine::ColorLayer::create(engine::Color4B(70, 95, 85, 255)));
    for (std::size_t row = 0; row < ids.size(); ++row) {
        const float y = window.height - cell.height * (static_cast<float>(row) + 0.5f);
        for (int i = 0; i < kMoments; ++i) {
            // The age to be seen in this column: 0.14 seconds in the first, 0.89 in the last. The
            // first therefore starts after 0.86 seconds and the last after 0.11.
            const float moment = kFirst + kBetween * static_cast<float>(i);
            const Vec2 place(cell.width * (static_cast<float>(i) + 0.5f), y);
            scene->runAction(engine::Sequence::create(
                engine::DelayTime::create(kShown - moment), engine::CallFunc::create([=] {
                    // Runs after this function has returned, so the lambda holds copies of the ids
                    // and the place. An effect that can't be made leaves its cell empty.
                    EffectLayer* effect = effects->createEffectLayer(ids[row]);
                    if (!effect) return;
                    const bool isWide = effect->effectPlace != SkillEffectPlace::Usual &&
                                        effect->effectPlace != SkillEffectPlace::Unit &&
                                        effect->effectPlace != SkillEffectPlace::Enemy;
                    // Wide effects are fitted by a width of 640, the others by 340: in a cell 160
                    // wide that gives 0.25 and about 0.47.
                    effect->setScale(cell.width / (isWide ? 640.0f : 340.0f));
                    effect->setPosition(place);
                    scene->addChild(effect);
                })));
        }
        auto* name = engine::Label::createWithSystemFont(ids[row], "", 16);
        // Hung by its upper left corner, just inside the cell's top, and one level above the
        // effects so that they don't cover it.
        name->setAnchorPoint({0, 1});
        name->setPosition(8, y + cell.height / 2 - 4);
        scene->addChild(name, 1);
    }
    return scene;
}
