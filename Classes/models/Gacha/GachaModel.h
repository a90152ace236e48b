#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/base/Vector.h"

#include <map>
#include <string>
#include <utility>
#include <vector>

class UnitModel;

// What a draw is for the screens.
enum class GachaType { Link, Rare, Paid, Ticket };

// A draw that brings units. The server draws; what is asked here only shapes the show before the result.
class GachaModel : public Quorvane::ModelBase {
public:
    class Element;  // a way to draw and to pay: GachaElement.h
    // Pictures of the character that hatches the eggs.
    enum class HumptyImageType { BodySingle, BodyMultiple, MouthWait, MouthClose, MouthOpen };
    using ResourceGroups = std::vector<std::pair<std::string, int>>;  // with their priority

    static GachaModel* create();

    int getId() const { return id; }
    // Reads its period, too.
    void setId(int value);
    void setGachaScheduleBasedByID();

    // The lists themselves. Those for purchased polygons are apart.
    engine::Vector<Element*>& getElements() { return elements; }
    const engine::Vector<Element*>& getElements() const { return elements; }
    engine::Vector<Element*>& getPaidElements() { return paidElements; }
    engine::Vector<UnitModel*>& getRecommendUnits() { return recommendUnits; }
    engine::Vector<UnitModel*>& getPickupUnits() { return pickupUnits; }
    // The first of so many units a draw, or null; or all of them.
    Element* getElementOfCount(int count) const;
    Element* getElementPaidOfCount(int count) const;  // nobody calls it yet
    engine::Vector<Element*> getElementsOfCount(int count) const;
    // Its kind is that of the gacha: the first for all, else the first for purchased polygons. Null when
    // there is none.
    Element* getFirstElement() const;
    // Lists make all elements anew: the same one of now, or null.
    Element* getSameElement(const Element& old) const;

    bool isFormationBonus() const;  // some of its units bring more home now
    std::string getValidBackgroundMusic() const;
    std::map<HumptyImageType, std::string> getHumptyImage() const;  // empty: the usual ones
    bool shouldShowDetail() const { return !detailUrl.empty(); }
    void setShowDetail(bool value) { showDetail = value; }

    // The rarity that is shown before the real one.
    static int getFakeRarity(int rarity);
    // How the show goes on after a step: one of the outcomes "step-1", "step-2" by their rates. Empty when
    // there is none.
    static std::string decideRarityBump(const std::string& category);
    static int getGachaIdFrom(int itemId);  // the draw that the item pays; 0 when there is none

    const ResourceGroups& getResourceGroups() const { return resourceGroups; }
    void setResourceGroups(const ResourceGroups& value) { resourceGroups = value; }
    const std::string& getBanner() const { return banner; }
    void setBanner(const std::string& text) { banner = text; }
    const std::string& getSmallBanner() const { return smallBanner; }
    void setSmallBanner(const std::string& text) { smallBanner = text; }
    const std::string& getDescription() const { return description; }
    void setDescription(const std::string& text) { description = text; }
    // those of one group are one in the list
    const std::string& getDisplayGroupCode() const { return displayGroupCode; }
    void setDisplayGroupCode(const std::string& text) { displayGroupCode = text; }
    int getDisplayGroupPriority() const { return displayGroupPriority; }
    void setDisplayGroupPriority(int value) { displayGroupPriority = value; }
    const std::string& getDetailUrl() const { return detailUrl; }
    void setDetailUrl(const std::string& text) { detailUrl = text; }
    int getScheduleId() const { return scheduleId; }
    void setScheduleId(int value) { scheduleId = value; }
    const Quorvane::DateTime& getStartDate() const { return startDate; }
    void setStartDate(const Quorvane::DateTime& date) { startDate = date; }
    const Quorvane::DateTime& getEndDate() const { return endDate; }
    void setEndDate(const Quorvane::DateTime& date) { endDate = date; }
    bool isNominateGacha() const { return nominateGacha; }  // the player names units that may come
    void setNominateGacha(bool value) { nominateGacha = value; }
    int getNominateCount() const { return nominateCount; }
    void setNominateCount(int value) { nominateCount = value; }
    // the player chooses units that come more often
    bool isPickupSelectGacha() const { return pickupSelectGacha; }
    void setPickupSelectGacha(bool value) { pickupSelectGacha = value; }
    int getPickupSelectCount() const { return pickupSelectCount; }
    void setPickupSelectCount(int value) { pickupSelectCount = value; }
    bool isPickupFixed() const { return pickupFixed; }  // and has done so
    void setPickupFixed(bool value) { pickupFixed = value; }
    const std::string& getFrameType() const { return frameType; }
    void setFrameType(const std::string& text) { frameType = text; }
    const std::string& getBannerRule() const { return bannerRule; }
    void setBannerRule(const std::string& text) { bannerRule = text; }
    int getStoreId() const { return storeId; }  // of the store that belongs to it
    void setStoreId(int value) { storeId = value; }
    const std::string& getStoreIcon() const { return storeIcon; }
    void setStoreIcon(const std::string& text) { storeIcon = text; }

    GachaType gachaType = GachaType::Rare;

protected:
    GachaModel();
    ~GachaModel() override;

private:
    int id = 0;
    bool showDetail = false;
    std::string banner;
    std::string smallBanner;
    std::string description;
    std::string displayGroupCode;
    int displayGroupPriority = 0;
    std::string detailUrl;
    int scheduleId = 0;
    Quorvane::DateTime startDate = Quorvane::DateTime::unlimited();
    Quorvane::DateTime endDate = Quorvane::DateTime::unlimited();
    bool nominateGacha = false;
    int nominateCount = 0;
    bool pickupSelectGacha = false;
    int pickupSelectCount = 0;
    bool pickupFixed = false;
    std::string frameType;
    std::string bannerRule;
    int storeId = -1;
    std::string storeIcon;
    engine::Vector<Element*> elements, paidElements;
    engine::Vector<UnitModel*> recommendUnits, pickupUnits;
    ResourceGroups resourceGroups;
};
