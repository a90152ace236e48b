#pragma once

// Keeps the pictures and fonts that every battle needs.
class BattleResourceLoader {
public:
    static BattleResourceLoader& getInstance();

    void startSyncLoad() {}
    void startAsyncLoad() {}
    void forceLoad();  // what isn't there yet, now
};
