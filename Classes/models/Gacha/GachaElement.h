/*
 * Describes a single offer within a gacha: the resource and price, the number of units, the limit
 * on repeats and the campaign label. It is a plain record that others fill through the setters.
 * GachaModel keeps such elements in two lists, one of them for purchased polygons, and finds them
 * again by draw count or by pattern.
 */
#pragma once

#include "Classes/models/Gacha/GachaModel.h"

// One way to draw: for how much of what, and how many units.
class GachaModel::Element : public Quorvane::ModelBase {
public:
    // The numbers are written out and leave 3 to 5 unused, so they must stay as they are when a
    // name is added, and code that turns a number into this type has to expect values without a
    // name.
    enum class DrawResourceType { Polygon = 0, PurchasePolygon = 1, Link = 2, Item = 6 };
    enum class LimitType { None, Day, Week, Month, All, Term };
    enum class CampaignTextColor { Base, Red, Blue, Green, Yellow };

    static Element* create();
    // Text that is not among the known colours gives Base.
    static CampaignTextColor toCampaignTextColor(const std::string& text);

    // GachaModel::getSameElement recognises an element by this text alone, so it has to differ
    // between the elements of one gacha.
    const std::string& getPattern() const { return pattern; }  // sent with each draw
    void setPattern(const std::string& text) { pattern = text; }
    GachaType getType() const { return type; }
    void setType(GachaType value) { type = value; }
    DrawResourceType getDrawResourceType() const { return drawResourceType; }
    void setDrawResourceType(DrawResourceType value) { drawResourceType = value; }
    // what it costs: a currency's word, or the item's code
    const std::string& getItemCode() const { return itemCode; }
    void setItemCode(const std::string& text) { itemCode = text; }
    int getCost() const { return cost; }
    void setCost(int value) { cost = value; }
    // Lookups by count compare for equality: asking for 10 does not find an element of 11.
    int getDrawCount() const { return drawCount; }  // units in a draw
    void setDrawCount(int value) { drawCount = value; }
    int getDrawTime() const { return drawTime; }
    void setDrawTime(int value) { drawTime = value; }
    LimitType getLimitType() const { return limitType; }
    void setLimitType(LimitType value) { limitType = value; }
    // Look at the limit type first: a fresh element has 0 here together with LimitType::None,
    // which does not mean that its draws are used up.
    int getDrawableTime() const { return drawableTime; }  // draws that are left where they are limited
    void setDrawableTime(int value) { drawableTime = value; }
    int getMinRarity() const { return minRarity; }
    void setMinRarity(int value) { minRarity = value; }
    const std::string& getCampaignImage() const { return campaignImage; }
    void setCampaignImage(const std::string& text) { campaignImage = text; }
    const std::string& getCampaignText() const { return campaignText; }
    void setCampaignText(const std::string& text) { campaignText = text; }
    CampaignTextColor getCampaignTextColor() const { return campaignTextColor; }
    void setCampaignTextColor(CampaignTextColor value) { campaignTextColor = value; }

private:
    std::string pattern;
    GachaType type = GachaType::Rare;
    DrawResourceType drawResourceType = DrawResourceType::Polygon;
    std::string itemCode;
    int cost = 0;
    int drawCount = 0;
    int drawTime = 0;
    LimitType limitType = LimitType::None;
    int drawableTime = 0;
    int minRarity = 0;
    std::string campaignImage;
    std::string campaignText;
    CampaignTextColor campaignTextColor = CampaignTextColor::Base;
};
