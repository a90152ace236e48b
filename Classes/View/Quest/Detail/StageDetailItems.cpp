// What a stage holds in store, and who would do well there.
#include "Classes/Keeper/Team/TeamFormationKeeper.h"
#include "Classes/View/Quest/Detail/GimmickIcons.h"
#include "Classes/View/Quest/Detail/QuestDetailItems.h"
#include "Classes/models/Enemy/EnemyModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/Thread/Compute.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <iterator>

using Dialog = QuestDetailDialogLayer;
using Options = TeamFormationKeeper::RecommendOptions;
using Type = GimmickModel::GimmickType;
using engine::Sprite;
using Quorvane::String;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("QuestDetailDialogLayer", key);
}

// By type
constexpr const char* kGimmickTexts[] = {"GIMMICK_INFO_DAMAGE_PANNEL",
                                         "GIMMICK_INFO_JAMMER_PANNEL",
                                         "GIMMICK_INFO_VIRUS",
                                         "GIMMICK_INFO_FREEZE",
                                         "GIMMICK_INFO_HACKING",
                                         "GIMMICK_INFO_DARK",
                                         "GIMMICK_INFO_COLOR_GAIN_RED",
                                         "GIMMICK_INFO_COLOR_GAIN_BLUE",
                                         "GIMMICK_INFO_COLOR_GAIN_GREEN",
                                         "GIMMICK_INFO_COLOR_GAIN_YELLOW",
                                         "GIMMICK_INFO_DURABLE_PANNEL",
                                         "GIMMICK_INFO_TIME_BOMB_PANNEL",
                                         "GIMMICK_INFO_POISON_PANNEL",
                                         "GIMMICK_INFO_HACKING_PANNEL",
                                         "GIMMICK_INFO_WORM_PANNEL",
                                         "GIMMICK_INFO_VIRUS_PANEL",
                                         "GIMMICK_INFO_SKILL_TURN_DELAY"};
static_assert(std::size(kGimmickTexts) == std::size(gimmicks::kIcons));

const char* colorText(UnitColor color) {
    switch (color) {
        case UnitColor::Green:
            return "BOSS_INFO_COLOR_GREEN";
        case UnitColor::Blue:
            return "BOSS_INFO_COLOR_BLUE";
        case UnitColor::Yellow:
            return "BOSS_INFO_COLOR_YELLOW";
        default:
            return "BOSS_INFO_COLOR_RED";
    }
}

// In its last form. "" for one that the master data lack.
std::string makeBossDescription(int enemyId) {
    EnemyModel* enemy = EnemyModel::create(enemyId);
    if (!enemy || enemy->getSoulList().empty()) return "";
    const EnemyStateModel* boss = enemy->getSoulList().back();
    std::string tribe = boss->getTribeName();
    if (boss->getSubTribe() != "none" && !boss->getSubTribeName().empty())
        tribe += "/" + boss->getSubTribeName();
    return text(colorText(boss->getColor())) + "\n" + String::format(tribe, text("BOSS_INFO_TRIBE")) + "\n" +
           String::format(boss->getTypeName(), text("BOSS_INFO_TYPE")) + "\n\n";
}

// What hurts its bosses, and what helps against its board.
Options optionsFor(StageModel* stage) {
    static const std::pair<UnitColor, bool Options::*> kColors[] = {{UnitColor::Green, &Options::useRed},
                                                                    {UnitColor::Red, &Options::useBlue},
                                                                    {UnitColor::Yellow, &Options::useGreen},
                                                                    {UnitColor::Blue, &Options::useYellow}};
    static const std::pair<Type, int Options::*> kWeights[] = {
        {Type::Freeze, &Options::protectBreakWeight}, {Type::Damage, &Options::damagePanelBreakWeight},
        {Type::Jammer, &Options::jammerBreakWeight},  {Type::Hacking, &Options::antiHackingWeight},
        {Type::Virus, &Options::antiVirusWeight},     {Type::Poison, &Options::poisonBreakWeight}};
    Options options;
    if (!stage) return options;
    for (const int id : stage->getBossIds()) {
        EnemyModel* boss = EnemyModel::create(id);
        if (!boss || boss->getSoulList().empty()) continue;
        for (const auto& [color, wanted] : kColors)
            if (boss->getSoulList().front()->getColor() == color) options.*wanted = true;
    }
    for (const GimmickModel* gimmick : stage->getGimmicks()) {
        for (const auto& [type, weight] : kWeights)
            if (gimmick->getGimmickType() == type) options.*weight = 1;
    }
    options.areaId = stage->getAreaId();
    options.stageId = stage->getStageId();
    return options;
}

}  // namespace

// ---- The boss ----

bool Dialog::BossDetailItem::init(StageModel* stage) {
    constexpr float kAbove = 57, kBelow = 5, kWidth = 480;
    if (!begin("BOSS_INFO_TITLE")) return false;
    std::string description = stage->getBossInformation();
    if (description.empty()) {
        for (const int id : stage->getBossIds()) description += makeBossDescription(id);
    }
    auto* label = engine::make<Quorvane::MultiColorLabel>();
    label->setHorizontalAlignment(engine::HAlign::center);
    label->setAnchorPoint(Vec2(0.5f, 0));
    label->setDimensions(kWidth, 0);
    label->setLineMargin(7);
    label->setDefaultSize(22);
    label->setDefaultColor({65, 66, 88});
    label->setString(description);
    addChild(label);
    const float height = label->getContentSize().height;
    end(height + kAbove - kBelow);
    layout->setPosition(0, height + kAbove);
    return true;
}

// ---- The board ----

Dialog::GimmickDetailItem* Dialog::GimmickDetailItem::create(StageModel* stage) {
    return engine::make<GimmickDetailItem>(nullptr, stage);
}

Dialog::GimmickDetailItem* Dialog::GimmickDetailItem::create(AreaModel* area) {
    return engine::make<GimmickDetailItem>(area, nullptr);
}

// Two in a row. After the worst ones the others begin a row of their own.
bool Dialog::GimmickDetailItem::init(AreaModel* area, StageModel* stage) {
    constexpr float kLeft = -175, kColumn = 230, kFirstRow = -76, kRow = 58, kBelow = 41;
    if (!begin("GIMMICK_INFO_TITLE")) return false;
    engine::SpriteFrameCache::getInstance()->addSpriteFramesWithFile(gimmicks::kSheet);
    const Vector<GimmickModel*> all = area ? area->getGimmicks() : stage->getGimmicks();
    std::vector<GimmickModel*> list(all.begin(), all.end());
    auto isMain = [](const GimmickModel* gimmick) {
        return gimmick->getGimmickImportance() == GimmickModel::GimmickImportance::High;
    };
    const auto others = std::stable_partition(list.begin(), list.end(), isMain);
    if (list.empty()) return endEmpty(text("GIMMICK_INFO_NONE"));
    int place = 0;
    for (auto gimmick = list.begin(); gimmick != list.end(); ++gimmick, ++place) {
        if (gimmick == others) place += place % 2;
        addGimmick(static_cast<std::size_t>((*gimmick)->getGimmickType()), isMain(*gimmick),
                   {kLeft + kColumn * static_cast<float>(place % 2),
                    kFirstRow - kRow * static_cast<float>(place / 2)});
    }
    const auto lastRow = static_cast<float>((place - 1) / 2);
    return end(kBelow - kFirstRow + kRow * lastRow);
}

void Dialog::GimmickDetailItem::addGimmick(std::size_t type, bool isMain, Vec2 place) {
    constexpr Size kCell(44, 38);
    const bool isKnown = type < std::size(gimmicks::kIcons);
    Node* cell = Node::create();
    cell->setContentSize(kCell);
    cell->setAnchorPoint(Vec2(1, 0.5f));
    cell->setPosition(place);
    const Vec2 middle = Vec2(kCell / 2);
    auto put = [&](Sprite* sprite, Vec2 at, float scale) {
        if (!sprite) return;
        sprite->setPosition(at);
        sprite->setScale(scale);
        cell->addChild(sprite);
    };
    put(Sprite::createWithSpriteFrameName("bgi_Skillicon_Red_Infinite.png"), middle, 1);
    put(Sprite::createWithSpriteFrameName(isKnown ? gimmicks::kIcons[type] : "ico_Kari.png"), middle, 0.8f);
    if (isMain) {
        put(Sprite::create("05_quest/Dialog_QuestInfo/ico_mane_gimmick.png"), middle + Vec2(19.2f, 16.6f), 1);
        cell->setScale(1.3f);
    }
    layout->addChild(cell);
    addText(isKnown ? text(kGimmickTexts[type]) : "", place + Vec2(87.5f, 0), Vec2(0.5f, 0.5f), 168);
}

// ---- Words ----

bool Dialog::SpecialRuleDetailItem::init(StageModel* stage) {
    constexpr float kFirst = -68, kStep = 40;
    constexpr Size kBar(430, 28);
    if (!begin("SPECIAL_RULE_INFO_TITLE")) return false;
    const std::vector<std::string> rules = stage->getRules();
    if (rules.empty()) return endEmpty(text("SPECIAL_RULE_INFO_NONE"));
    float y = kFirst;
    for (const std::string& rule : rules) {
        auto* bar = engine::ColorLayer::create(engine::Color4B(232, 245, 254, 255), kBar.width, kBar.height);
        bar->setPosition(-kBar.width / 2, y - kBar.height / 2);
        layout->addChild(bar);
        addText(rule, Vec2(0, y));
        y -= kStep;
    }
    return end(-y);
}

bool Dialog::IntroductionDetailItem::init(AreaModel* area) {
    constexpr float kWidth = 469, kTitle = 57;
    const bool isLocked = area->getType() == QuestType::Lock;
    if (!begin(isLocked ? "INTRODUCTION_INFO_TITLE_LOCK" : "INTRODUCTION_INFO_TITLE")) return false;
    const Node* anchor = layout->GetUIComponent("contentsAnchor");
    const Node* words =
        addText(area->getIntroduction(), anchor ? anchor->getPosition() : Vec2(), Vec2(0.5f, 1), kWidth);
    return end(words->getContentSize().height + kTitle);
}

// ---- Who would do well ----

void Dialog::RecommendUnitDetailItem::getRecommendedUnit(StageModel* stage, const Done& done) {
    Quorvane::computeThen(
        "QuestDetailDialogLayer::getRecommendedUnit",
        [units = My::folder(), options = optionsFor(stage)] {
            return TeamFormationKeeper::getRecommendedUnits(units, options);
        },
        done);
}

bool Dialog::RecommendUnitDetailItem::init(const Vector<UnitModel*>& units) {
    if (!begin("RECOMMEND_UNIT_INFO_TITLE")) return false;
    for (UnitModel* unit : units) {
        unit->setCount(1);
        addUnit(unit, false);
    }
    return endGrid();
}
