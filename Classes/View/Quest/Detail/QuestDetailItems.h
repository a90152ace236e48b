#pragma once

#include "Classes/View/Quest/Detail/QuestDetailDialogLayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/node/Layer.h"

#include <functional>
#include <map>

class GiftItemModel;
class Thumbnail;
class UnitModel;
namespace engine {
class Sprite;
}

// A part of the dialog: a title and what stands below it, around x = 0. Its origin is its lower edge.
class QuestDetailDialogLayer::QuestDetailItemBase : public engine::Layer {
public:
    Size getItemSize() const { return size; }

protected:
    bool begin(const char* titleKey);
    bool end(float height);  // true
    bool endEmpty(const std::string& words);
    Node* addText(const std::string& text, Vec2 place, Vec2 anchor = Vec2(0.5f, 0.5f), float width = 0);

    // Rows of four
    Thumbnail* addCell();
    void addUnit(UnitModel* unit, bool canBeEnhanced = true);
    engine::Sprite* addReward(GiftItemModel* reward);  // its picture; null for a unit
    bool endGrid();

    // What a thumbnail shows, and what it tells when it is held
    static void showUnit(Thumbnail* thumbnail, UnitModel* unit, bool canBeEnhanced = true);
    static engine::Sprite* showPicture(Thumbnail* thumbnail, GiftItemModel* reward);
    Thumbnail* addThumbnail(Vec2 place);

    Drelm::Framework::UI::UILayer* layout = nullptr;

private:
    Size size;
    int cells = 0;
};

// ---- What is met ----

// The stage's own words about its boss, else colour, tribe and type of each.
class QuestDetailDialogLayer::BossDetailItem : public QuestDetailItemBase {
public:
    static BossDetailItem* create(StageModel* stage) { return engine::make<BossDetailItem>(stage); }
    bool init(StageModel* stage);
};

// What makes the board hard; the worst first, and larger.
class QuestDetailDialogLayer::GimmickDetailItem : public QuestDetailItemBase {
public:
    static GimmickDetailItem* create(StageModel* stage);
    static GimmickDetailItem* create(AreaModel* area);
    bool init(AreaModel* area, StageModel* stage);

private:
    void addGimmick(std::size_t type, bool isMain, Vec2 place);
};

class QuestDetailDialogLayer::SpecialRuleDetailItem : public QuestDetailItemBase {
public:
    static SpecialRuleDetailItem* create(StageModel* stage) {
        return engine::make<SpecialRuleDetailItem>(stage);
    }
    bool init(StageModel* stage);
};

class QuestDetailDialogLayer::IntroductionDetailItem : public QuestDetailItemBase {
public:
    static IntroductionDetailItem* create(AreaModel* area) {
        return engine::make<IntroductionDetailItem>(area);
    }
    bool init(AreaModel* area);
};

// The player's own units that would do well there.
class QuestDetailDialogLayer::RecommendUnitDetailItem : public QuestDetailItemBase {
public:
    // Goes through the whole folder on another thread. `done` runs on the main thread.
    using Done = std::function<void(const Vector<UnitModel*>& units)>;
    static void getRecommendedUnit(StageModel* stage, const Done& done);

    static RecommendUnitDetailItem* create(const Vector<UnitModel*>& units) {
        return engine::make<RecommendUnitDetailItem>(units);
    }
    bool init(const Vector<UnitModel*>& units);
};

// ---- What is won ----

// What a clear always gives, a row each.
class QuestDetailDialogLayer::TreasureDetailItem : public QuestDetailItemBase {
public:
    static TreasureDetailItem* create(StageModel* stage) { return engine::make<TreasureDetailItem>(stage); }
    bool init(StageModel* stage);
};

// Which units and items its enemies may drop, each once.
class QuestDetailDialogLayer::DropDetailItem : public QuestDetailItemBase {
public:
    static DropDetailItem* create(StageModel* stage) { return engine::make<DropDetailItem>(stage); }
    bool init(StageModel* stage);
};

// The rewards of one kind, each once.
class QuestDetailDialogLayer::BonuseDetailItem : public QuestDetailItemBase {
public:
    static BonuseDetailItem* create(StageModel* stage, BonuseType type) {
        return engine::make<BonuseDetailItem>(stage, type);
    }
    bool init(StageModel* stage, BonuseType type);
};

class QuestDetailDialogLayer::FormationBonusUnitDetailItem : public QuestDetailItemBase {
public:
    static FormationBonusUnitDetailItem* create(StageModel* stage) {
        return engine::make<FormationBonusUnitDetailItem>(stage);
    }
    bool init(StageModel* stage);
};
