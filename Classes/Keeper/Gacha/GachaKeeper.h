#pragma once

#include "Classes/models/Gacha/GachaModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/RefPtr.h"

class GiftModel;

// Draws from one gacha, and keeps what came of it for the show. What a draw may cost, and how it is asked
// for, is its subclasses' affair: `RareGachaKeeper`, `LinkGachaKeeper`, `PaidGachaKeeper`. Without a gacha it
// can only ask for the list of them, `My::gachas()`.
//
// Each list that arrives makes all elements anew, also the one that comes with a draw: who keeps an element
// looks for its pattern afterwards.
class GachaKeeper : public Quorvane::KeeperBase {
public:
    using Element = GachaModel::Element;
    // In headers of their own
    class DrawResult;
    class FormationBonusModel;

    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successInquire() {}
        virtual void failInquire(int code) {}
        virtual void successInquireNominateList() {}
        virtual void failInquireNominateList(int code) {}
        virtual void successSetNominateUnits() {}
        virtual void failSetNominateUnits(int code) {}
        virtual void successInquirePickupSelectList() {}
        virtual void failInquirePickupSelectList(int code) {}
        virtual void successSetPickupSelectUnits() {}
        virtual void failSetPickupSelectUnits(int code) {}
        virtual void successGetFormationBonus() {}
        virtual void failGetFormationBonus(int code) {}
        virtual void successDraw() {}
        virtual void failDraw(int code) {}
    };

    void setDelegate(Delegate* screen) { delegate = screen; }
    Delegate* getDelegate() const { return delegate; }
    GachaModel* getModel() const { return model; }

    // ---- The list ----

    void inquire();
    // Makes `My::gachas()` anew from the list that logins and draws answer, and announces
    // "NOTIFY_GACHA_UPDATED". A draw that was listed before stays the same object, with new elements.
    // Compares prices with what the player has.
    static void parseGachaList(const Fields& gachas);
    // Leaves one draw of each display group: that with the highest priority, in the place of the first.
    static engine::Vector<GachaModel*> mergeDisplayGroup(const engine::Vector<GachaModel*>& gachas);
    // Those that are used up come last.
    static engine::Vector<GachaModel*> sort(const engine::Vector<GachaModel*>& gachas);

    // ---- Units that the player chooses: whom he names, or who comes more often ----

    void inquireNominateList();
    void inquirePickupSelectList();
    const engine::Vector<UnitModel*>& getNominateList() const { return nominate.all; }
    const engine::Vector<UnitModel*>& getRecommendList() const { return nominate.recommended; }
    const engine::Vector<UnitModel*>& getPickupSelectList() const { return pickupSelect.all; }
    const engine::Vector<UnitModel*>& getRecommendPickupList() const { return pickupSelect.recommended; }
    // For the element that is then drawn.
    void setNominateUnits(const engine::Vector<UnitModel*>& units, Element* element);
    void setPickupSelectUnits(const engine::Vector<UnitModel*>& units, Element* element);

    void getFormationBonus();
    FormationBonusModel* getFormationBonusModel() const {
        return formationBonus;
    }  // null before the first answer

    // ---- Drawing ----

    // 0, or why not: 3000 too poor, 2003 no room for units.
    virtual int canDraw(Element* element) const = 0;
    // Ends in `successDraw` or `failDraw`; a refusal may come at once.
    virtual void draw(Element* element) = 0;

    // ---- Of the last draw; empty while one is on its way ----

    Element* getSelectedElement() const { return selectedElement; }
    engine::Vector<DrawResult*>& getDrawResults() { return drawResults; }  // in the order drawn
    engine::Vector<GiftModel*>& getBonuses() { return bonuses; }

    // ---- How the show brings it ----

    bool shouldShowZozorodozAnnounce() const { return showZozorodozAnnounce; }
    bool shouldPlayChanceVoice() const { return playChanceVoice; }
    bool shouldPromotionRoulette() const { return promotionRoulette; }
    bool shouldPlayDiamondEggSE() const { return playDiamondEggSE; }
    int getRouletteRarity() const { return rouletteRarity; }  // shown first
    int getPromotionRarity() const { return promotionRarity; }

protected:
    GachaKeeper();
    ~GachaKeeper() override;
    bool init(GachaModel* gacha);

    using Failure = void (Delegate::*)(int code);
    Failed failed(Failure failure);

    static constexpr int kSpareUnits = 100;  // that the folder may have too many for a rare draw
    // What `canDraw` answers for somebody who has so much of what the element takes.
    static int refusalOf(long long held, const Element& element, int spareUnits);
    // Sends a draw of this element, and forgets the last one. Nothing that `canDraw` refuses.
    void sendDraw(const std::string& path, Element* element, engine::ValueMap more = {});
    // Before the screen hears of it.
    virtual void drawn(const Fields& answer) {}
    // Fills the values above, and the eggs of `drawResults`.
    void decidePromotionEffect();
    // For the kit that counts installations, after the screen has heard of it.
    virtual void track(int cost);
    static void trackPolygons(int cost);

    Quorvane::DelegatePtr<Delegate> delegate;
    engine::RefPtr<GachaModel> model;
    engine::RefPtr<Element> selectedElement;
    engine::Vector<DrawResult*> drawResults;
    engine::Vector<GiftModel*> bonuses;

private:
    struct Candidates {
        engine::Vector<UnitModel*> all, recommended;
    };
    using Success = void (Delegate::*)();
    void readCandidates(const std::vector<Fields>& gachas, const char* units, std::size_t most,
                        Candidates& candidates) const;
    void sendChoice(const std::string& path, const char* name, const engine::Vector<UnitModel*>& units,
                    const Element* element, Success success, Failure failure);

    void applyDraw(const Fields& answer);  // all of it or nothing
    // Finds the gacha and the element again among those just listed.
    void refreshAssociatedModels();

    Candidates nominate, pickupSelect;
    engine::RefPtr<FormationBonusModel> formationBonus;
    bool showZozorodozAnnounce = false, playChanceVoice = false, promotionRoulette = false,
         playDiamondEggSE = false;
    int rouletteRarity = 1, promotionRarity = 1;
};
