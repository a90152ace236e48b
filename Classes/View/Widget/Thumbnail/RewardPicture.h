#pragma once

#include <string>

namespace Drelm::Framework::UI {
class UILayer;
}
namespace engine {
class Sprite;
}
class GiftItemModel;
class Thumbnail;

// The file that shows what it is; "" for units and weapons.
std::string getRewardPicture(const GiftItemModel& reward);

// Whether a stack of materials says how many they are.
enum class StackCount { Hidden, Shown };

// Shows what a reward is in a layout that has a sprite "icon", or one for items and others for currencies
// ("item", "polygon", "bit", "link", "ghost", "customtitle", "raid_chip"), and a thumbnail, "thumbnail" or
// "thumb", for units. All others of these nodes are hidden.
void showReward(Drelm::Framework::UI::UILayer* layout, const GiftItemModel& reward,
                StackCount count = StackCount::Hidden);
// The same on a sprite and a thumbnail; either may be null.
void showRewardPicture(const GiftItemModel& reward, engine::Sprite* icon, Thumbnail* thumbnail,
                       StackCount count = StackCount::Hidden);
// The same, but currencies have the large sign that fills an item's place.
void showLargeReward(const GiftItemModel& reward, engine::Sprite* icon, Thumbnail* thumbnail);
