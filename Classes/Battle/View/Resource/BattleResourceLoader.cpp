#include "Classes/Battle/View/Resource/BattleResourceLoader.h"

BattleResourceLoader& BattleResourceLoader::getInstance() {
    static BattleResourceLoader loader;
    return loader;
}
