// The battle framework's sequence of effects.
#include "Classes/debug/ShowcaseScene.h"
#include "libs/framework/Battle/Effect/EffectTestScene.h"

static ShowcaseScene battleEffects("battle-effects", "A ring of sparks that bursts after two seconds",
                                   Drelm::Framework::Battle::Effect::EffectTestScene::scene);
