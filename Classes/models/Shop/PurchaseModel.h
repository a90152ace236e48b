/*
 * Holds the data of one product together with the lists of what is on offer. The plain values sit
 * in one private State, so that they can be saved and restored by a single walk, while the bonuses
 * are kept beside it. Setters store what they get without checking it, and the total quantity and
 * the remaining purchases are worked out anew at each call. The static methods work on two lists
 * that the whole program shares.
 */
#pragma once

#include "Classes/models/Gift/GiftModel.h"
#include "libs/Quorvane/Model/ModelBase.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/base/Value.h"
#include "platform/engine/base/Vector.h"

#include <string>

namespace Quorvane {

// A product that is bought with real money: what the game's server says of it, what the platform's store
// says, and the texts that the master data have for its page.
class PurchaseModel : public ModelBase {
public:
    // These enums are stored as their numbers by toValueMap, PayLogin as 4 for instance. Inserting
    // or reordering values would change the meaning of maps already stored, so new ones belong at
    // the end.
    enum class ProductType : int { Currency, Limited, Pack, Reward, PayLogin };
    enum class CampaignType : int { None, Display, DelayedDisplay, Once, Periodic };
    // None and PurchaseBonus are not counted; the other five compare the limit with the purchases
    // made. Nothing in this class works out when a day, week or month begins anew: the purchase
    // count is taken as it was set.
    enum class LimitType : int { None, Once, Day, Week, Month, Term, PurchaseBonus };
    // Kept for the callers; no method of this class decides anything by it.
    enum class GroupType : int { Direct, CollectionBanner, CollectionUi };
    using List = engine::Vector<PurchaseModel*>;

    // The defaults set no rank, no limit and no dates, so a new product counts as available until
    // the setters restrict it.
    static PurchaseModel* create();
    // With the texts and the picture of its page; market and id are still to be set.
    static PurchaseModel* create(const std::string& market, const std::string& productId);
    // All but the bonuses, to be stored while a purchase is under way.
    engine::ValueMap toValueMap() const;
    // The bonuses of the result are empty and have to be set again by whoever needs them.
    static PurchaseModel* createFromValueMap(const engine::ValueMap& map);

    // ---- What it is ----
    std::string getMarket() const { return state.market; }
    void setMarket(const std::string& value) { state.market = value; }
    std::string getId() const { return state.identifier; }
    // Lookups by id go through the lists at each call, so a product already listed is found under
    // its new id at once.
    void setId(const std::string& value) { state.identifier = value; }
    ProductType getType() const { return state.type; }
    void setType(ProductType value) { state.type = value; }
    std::string getItemCode() const { return state.itemCode; }
    void setItemCode(const std::string& value) { state.itemCode = value; }
    std::string getName() const { return state.name; }
    void setName(const std::string& value) { state.name = value; }
    int getPaidQuantity() const { return state.paidQuantity; }
    void setPaidQuantity(int value) { state.paidQuantity = value; }
    int getAdditionalQuantity() const { return state.additionalQuantity; }
    void setAdditionalQuantity(int value) { state.additionalQuantity = value; }
    // With 100 paid and 20 additional ones this is 120.
    int getQuantity() const { return state.paidQuantity + state.additionalQuantity; }
    // Returns a copy of the vector, so adding to it or removing from it does not change the
    // product; use setBonuses for that.
    engine::Vector<GiftModel*> getBonuses() const { return bonuses; }
    void setBonuses(const engine::Vector<GiftModel*>& gifts) { bonuses = gifts; }

    // ---- As the platform's store says ----
    std::string getNameInStore() const { return state.nameInStore; }
    void setNameInStore(const std::string& value) { state.nameInStore = value; }
    std::string getDescriptionInStore() const { return state.descriptionInStore; }
    void setDescriptionInStore(const std::string& value) { state.descriptionInStore = value; }
    float getPriceInStore() const { return state.priceInStore; }
    // Leaves the display price and the currency as they are; those are separate texts with their
    // own setters.
    void setPriceInStore(float value) { state.priceInStore = value; }
    std::string getDisplayPrice() const { return state.displayPrice; }
    void setDisplayPrice(const std::string& value) { state.displayPrice = value; }
    std::string getCurrency() const { return state.currency; }
    void setCurrency(const std::string& value) { state.currency = value; }
    std::string getOrderId() const { return state.orderId; }
    void setOrderId(const std::string& value) { state.orderId = value; }

    // ---- How it is offered ----
    CampaignType getCampaignType() const { return state.campaignType; }
    void setCampaignType(CampaignType value) { state.campaignType = value; }
    float getOriginalPrice() const { return state.originalPrice; }
    void setOriginalPrice(float value) { state.originalPrice = value; }
    float getDiscountedPrice() const { return state.discountedPrice; }
    // Independent of the original price: neither is computed from the other, and no order between
    // them is enforced.
    void setDiscountedPrice(float value) { state.discountedPrice = value; }
    std::string getIcon() const { return state.icon; }
    void setIcon(const std::string& value) { state.icon = value; }
    std::string getBanner() const { return state.banner; }
    void setBanner(const std::string& value) { state.banner = value; }
    std::string getPoster() const { return state.poster; }  // for a dialog of its own
    void setPoster(const std::string& value) { state.poster = value; }
    int getPriority() const { return state.priority; }
    // Does not move a product that is already listed. Call sortProductsInPriority afterwards to
    // put the list in order again.
    void setPriority(int value) { state.priority = value; }
    std::string getDescriptionInDetailPage() const { return state.descriptionInDetailPage; }
    // Replaces the text that create may have read from the master data.
    void setDescriptionInDetailPage(const std::string& value) { state.descriptionInDetailPage = value; }
    std::string getBannerInDetailPage() const { return state.bannerInDetailPage; }
    void setBannerInDetailPage(const std::string& value) { state.bannerInDetailPage = value; }

    // ---- Who may buy it, when and how often ----
    int getNeedRank() const { return state.needRank; }  // 0: any
    void setNeedRank(int value) { state.needRank = value; }
    LimitType getLimitType() const { return state.limitType; }
    // Decides whether isAvailable looks at the limit value and the purchase count at all.
    void setLimitType(LimitType value) { state.limitType = value; }
    DateTime getStart() const { return state.start; }
    void setStart(const DateTime& date) { state.start = date; }
    DateTime getEnd() const { return state.end; }
    // The end itself still belongs to the period in which the product can be bought.
    void setEnd(const DateTime& date) { state.end = date; }
    int getLimitValue() const { return state.limitValue; }
    void setLimitValue(int value) { state.limitValue = value; }
    int getPurchaseCount() const { return state.purchaseCount; }
    // This is the only way the count changes after creation, apart from restoring a stored map. A
    // purchase has to be entered here before isAvailable takes it into account.
    void setPurchaseCount(int value) { state.purchaseCount = value; }
    // A limit of 3 with 1 purchase leaves 2. For products without a limit the number means
    // nothing: with the default limit of 0 and 2 purchases it is -2, which is why isAvailable
    // checks the limit type first.
    int getAvailableTimes() const { return state.limitValue - state.purchaseCount; }
    // Needs all three: purchases left where they are counted, the required rank, and a present
    // time within start and end.
    bool isAvailable() const;
    // Checks rank and dates only. If this is true while isAvailable is false, the purchases are
    // used up.
    bool isAvailableWithoutTimes() const;

    // ---- Its group ----
    int getGroupId() const { return state.groupId; }
    // A group has no object of its own; each product carries the group's id, name, type, pictures
    // and position itself.
    void setGroupId(int value) { state.groupId = value; }
    std::string getGroupName() const { return state.groupName; }
    void setGroupName(const std::string& value) { state.groupName = value; }
    GroupType getGroupType() const { return state.groupType; }
    void setGroupType(GroupType value) { state.groupType = value; }
    std::string getGroupBanner() const { return state.groupBanner; }
    void setGroupBanner(const std::string& value) { state.groupBanner = value; }
    std::string getGroupIcon() const { return state.groupIcon; }
    void setGroupIcon(const std::string& value) { state.groupIcon = value; }
    int getGroupDisplayOrder() const { return state.groupDisplayOrder; }
    // Has no influence on sortProductsInPriority, which goes by the product's own priority.
    void setGroupDisplayOrder(int value) { state.groupDisplayOrder = value; }

    // ---- What the signed-in player is offered: two lists, replaced by each login. Main thread. ----
    static List& getCampaignedProducts();
    // This and the two filters below return new lists, so adding to or clearing a result leaves
    // the shared list alone.
    static List getCampaignedProducts(ProductType type);
    static List getCampaignedProducts(CampaignType type);
    static List getCampaignedProducts(ProductType type, CampaignType campaign);
    // Searches the first list only; null when the id is not in it.
    static PurchaseModel* getCampaignedProduct(const std::string& id);
    static List& getPayLoginProducts();
    static PurchaseModel* getPayLoginProduct(const std::string& id);  // in capitals or not
    // Does not look for duplicates. If an id is added twice, getPayLoginProduct finds the earlier
    // product.
    static void addPayloginProduct(PurchaseModel* product) { getPayLoginProducts().pushBack(product); }
    static void clearPayloginProducts() { getPayLoginProducts().clear(); }  // nobody calls it yet
    // Sorts once, at the time of the call; products added later stay where they were put.
    static void sortProductsInPriority();  // the first list, the highest first

private:
    // Each member here needs its line in each, or it will not survive toValueMap and
    // createFromValueMap.
    struct State {
        std::string market, identifier, itemCode, name;
        ProductType type = ProductType::Currency;
        int paidQuantity = 0, additionalQuantity = 0;
        std::string nameInStore, descriptionInStore, displayPrice, currency, orderId;
        float priceInStore = 0, originalPrice = 0, discountedPrice = 0;
        CampaignType campaignType = CampaignType::None;
        std::string icon, banner, poster;
        int needRank = 0;
        LimitType limitType = LimitType::None;
        // From the earliest to the latest date, so a product whose dates are never set is always
        // within its period.
        DateTime start = DateTime::min(), end = DateTime::max();
        int limitValue = 0, purchaseCount = 0, priority = 0, groupId = 0, groupDisplayOrder = 0;
        std::string groupName, groupBanner, groupIcon;
        GroupType groupType = GroupType::Direct;
        std::string descriptionInDetailPage, bannerInDetailPage;
    };
    // visit("name", member) for each member.
    template <class S, class Visitor>
    static void each(S& state, Visitor visit);

    State state;
    // Outside State because these are objects and not plain values that each could convert.
    engine::Vector<GiftModel*> bonuses;
};

}  // namespace Quorvane
