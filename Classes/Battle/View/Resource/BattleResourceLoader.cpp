#include "Classes/Battle/View/Resource/BattleResourceLoader.h"

#include "platform/engine/drawing/SpriteFrameCache.h"

BattleResourceLoader& BattleResourceLoader::getInstance() {
    static BattleResourceLoader loader;
    return loader;
}

void BattleResourceLoader::forceLoad() {
    for (const char* sheet :
         {"asset/images/ui/panels.plist", "asset/images/ui/BattleInterface.plist",
          "Battle/seq_Break_Fire.plist", "Battle/seq_Break_Wood.plist", "Battle/seq_Break_Aqua.plist",
          "Battle/seq_Break_Elec.plist", "Battle/seq_Break_Heart.plist"}) {
        engine::SpriteFrameCache::getInstance()->addSpriteFramesWithFile(sheet);
    }
}
