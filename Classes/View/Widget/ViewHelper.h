#pragma once

#include "Classes/models/Quest/Stage/StageModel.h"

#include <functional>
#include <string>

namespace engine {
class Label;
class Sprite;
}  // namespace engine

class GiftItemModel;
class Thumbnail;
class WeaponModel;

// What many screens do with texts, and with the pictures of what the player receives.
class ViewHelper {
public:
    // ---- Texts that are too long ----

    // Letters and half-width kana count a half, all else one; -1 for invalid UTF-8.
    static float getStringCount(const std::string& text);
    // A text that counts more is cut and ends with "…".
    static std::string stringShorten(const std::string& text, float most);
    static std::string unitNameShorten(const std::string& name) { return stringShorten(name, 16.5f); }
    static void unitLabelShorten(engine::Label* label, float width);
    static void unitLabelShortenScale(engine::Label* label, float width);  // makes it narrower instead

    // ---- Rewards ----

    // Null for a treasure that is nothing, or that the master data lack. An item may be past its period.
    static GiftItemModel* rewardOf(const StageModel::Treasure& treasure);
    // On the icon, or on the thumbnail if it is a unit; the other one is hidden. Either may be null.
    static void applyThumbnail(GiftItemModel* reward, engine::Sprite* icon, Thumbnail* thumbnail);
    static void applyThumbnail(const StageModel::Treasure& treasure, engine::Sprite* icon,
                               Thumbnail* thumbnail);
    static void applyCount(engine::Sprite* icon, int count);
    // What it is.
    static void showItemDialog(GiftItemModel* reward);
    static void showItemDialog(const StageModel::Treasure& treasure);

    // ---- Weapons: their own picture, else one for their rarity ----

    static void setAccessorIcon(WeaponModel* weapon, engine::Sprite* sprite);
    static void setAccessorIconSmall(WeaponModel* weapon, engine::Sprite* sprite);
    static void showAccessorRarityDialog(WeaponModel* weapon);

    // Lets a sprite be tapped and held. Either function may be empty.
    static void applyTouchEvent(engine::Sprite* sprite, std::function<void()> tap,
                                std::function<void()> longPress);
};
