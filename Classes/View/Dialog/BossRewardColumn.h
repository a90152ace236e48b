#pragma once

#include "platform/engine/base/RefPtr.h"
#include "platform/engine/base/Vector.h"
#include "platform/engine/node/Node.h"

#include <string>

namespace Drelm::Framework::UI {
class UILayer;
}
class ItemModel;

// What a fight against a boss has brought, from the top down: the points, all that was received, then for
// what. Lines lie one above the other: a reason, and what it brought.
class BossRewardColumn {
public:
    // The layouts of a line, one timeline for each kind, and of an item's tile.
    BossRewardColumn(const char* lineFile, const char* tileFile);

    void addSum(long long points, int chips, const engine::Vector<ItemModel*>& items);
    // Nothing for nothing.
    void addRewards(const char* reason, int chips, const engine::Vector<ItemModel*>& items);
    void addPoints(const char* reason, long long count);

    // One by one: a reason, then what it brought.
    void addReason(const char* reason, bool hasIcon = true);
    void addExperience(const std::string& text);
    void addReceived(int chips, const engine::Vector<ItemModel*>& items);

    Node* finish();  // the column, as high as it has become

private:
    using UILayer = Drelm::Framework::UI::UILayer;

    UILayer* add(const char* file, const char* part, float x, float y);
    UILayer* addLine(const char* part, float y);
    void addTitle(const char* title, float y);
    float addTiles(int chips, const engine::Vector<ItemModel*>& items);  // the last row's height
    UILayer* addReward(const char* picture, long long count);

    const char *const lineFile, *const tileFile;
    const engine::RefPtr<Node> list;
    float cursor = 0;
};
