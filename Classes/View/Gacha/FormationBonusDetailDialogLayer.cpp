/*
 * Asks the server for a gacha's formation bonus and shows the answer as a dialog of three
 * sections: units, gifts and event banners. A Question node is hung on the owner, holds the keeper
 * and the loading layer while it waits, and takes itself away on success or failure alike. Each
 * section lays its rows downwards from the top, where y is negative, and hands its height to
 * end(), or a line of text to endEmpty() when it has no row.
 */
#include "Classes/View/Gacha/FormationBonusDetailDialogLayer.h"

#include "Classes/Keeper/Gacha/FormationBonusModel.h"
#include "Classes/Keeper/Gacha/RareGachaKeeper.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Quest/Detail/QuestDetailItems.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Shop/PackContents.h"
#include "Classes/View/Widget/Button/ResponsiveUINodeButton.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Quest/Area/EventAreaModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"

using Bonus = GachaKeeper::FormationBonusModel;
using Dialog = FormationBonusDetailDialogLayer;
using Drelm::Framework::UI::UILayer;

namespace {

constexpr float kFirstRow = -89.2f, kBelow = 45;

std::string text(const char* key) {
    return Quorvane::Localized::textOf("FormationBonusDetailDialogLayer", key);
}

// Waits on the screen for the answer, and goes with it.
class Question : public Node, public GachaKeeper::Delegate {
public:
    bool init(GachaModel* gacha) {
        keeper = RareGachaKeeper::create(gacha);
        keeper->setDelegate(this);
        return true;
    }
    void ask() {
        loading = LoadingLayer::hold(this);
        keeper->getFormationBonus();
    }
    void successGetFormationBonus() override {
        // The dialog hangs on the parent and not on this node, so it outlives the question. The
        // parent has to be read before removeFromParent() lets go of it.
        if (auto* dialog = Dialog::create(*keeper->getFormationBonusModel()))
            dialog->show(nullptr, getParent());
        removeFromParent();
    }
    void failGetFormationBonus(int code) override {
        showFailure(code);
        removeFromParent();
    }

private:
    RefPtr<GachaKeeper> keeper;
    // Not reset in either answer: the hold ends when this node is destroyed.
    std::shared_ptr<void> loading;
};

}  // namespace

class Dialog::PickUpUnitDetailItem : public QuestDetailItemBase {
public:
    bool init(const Bonus& bonus) {
        constexpr float kThumbnail = -154, kText = -94, kWidth = 300, kPitch = 97;
        if (!begin("")) return false;
        layout->setText("titleLbl", text("UNIT_INFO_TITLE"));
        float y = kFirstRow;
        for (const auto& [line, count] : bonus.unitBonusFrameCounts) {
            // One base id can stand for several units. Each gets a row of its own, with the same
            // count.
            for (UnitModel* unit : UnitModel::getUnitsFromBaseId(line)) {
                showUnit(addThumbnail(Vec2(kThumbnail, y)), unit);
                addText(Quorvane::Number::format(count, text("PICKUP_UNIT_LABEL")), Vec2(kText, y),
                        Vec2(0, 0.5f), kWidth);
                y -= kPitch;
            }
        }
        // An untouched y means that no row was added, so the exact comparison of floats holds.
        // With two units y goes from -89.2 to -283.2, and the height is 283.2 - 45 = 238.2.
        return y == kFirstRow ? endEmpty(text("INFO_NONE")) : end(-(y + kBelow));
    }
};

class Dialog::BonusDetailItem : public QuestDetailItemBase {
public:
    bool init(const Bonus& bonus) {
        constexpr float kLeft = -154, kTop = -99.2f, kStep = 100, kRowHeight = 120, kBesideRows = 54.2f;
        constexpr int kColumns = 4;
        if (!begin("")) return false;
        layout->setText("titleLbl", text("BONUS_INFO_TITLE"));
        int count = 0;
        for (GiftItemModel* reward : bonus.bonusItems) {
            Node* gift = createGift(reward);
            // Four in a row, filled from the left: the fifth gift (count 4) has column 0 and row
            // 1, so it sits at x -154, y -219.2.
            gift->setPosition(kLeft + kStep * static_cast<float>(count % kColumns),
                              kTop - kRowHeight * static_cast<float>(count / kColumns));
            layout->addChild(gift);
            ++count;
        }
        if (count == 0) return endEmpty(text("INFO_NONE"));
        // Rounds up to whole rows: five gifts give (5 + 3) / 4 = 2 rows and a height of 54.2 + 240
        // = 294.2, while four give one row and 174.2.
        return end(kBesideRows + kRowHeight * static_cast<float>((count + kColumns - 1) / kColumns));
    }
};

// Banners that lead to the event, as long as it runs.
class Dialog::QuestDetailItem : public QuestDetailItemBase {
public:
    bool init(const Bonus& bonus) {
        constexpr float kPitch = 135;
        if (!begin("")) return false;
        layout->setText("titleLbl", text("QUEST_INFO_TITLE"));
        float y = kFirstRow - 10;
        for (const int id : bonus.questIds) {
            auto* event = dynamic_cast<EventAreaModel*>(AreaModel::create(id));
            // An id that isn't an event area, or has no picture, is passed over before y moves, so
            // it leaves no gap. If all are passed over, y keeps its first value and the section
            // counts as empty.
            if (!event || event->getImageFilename().empty()) continue;
            addBanner(event, y);
            y -= kPitch;
        }
        return y == kFirstRow - 10 ? endEmpty(text("INFO_NONE")) : end(-(y + kBelow));
    }

private:
    void addBanner(EventAreaModel* event, float y) {
        constexpr Size kSize(390, 120);
        auto* banner = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
            "View/Gacha_formationBonus_Dialog_banner.ccbi");
        if (!banner) return;
        banner->setPicture("tmp_Banner_center", ImageStore::getImage(event->getImageFilename()));
        // Children are placed from the lower left corner of the button, so half its size, (195,
        // 60), is the middle.
        banner->setPosition(Vec2(kSize) * 0.5f);
        auto* button = ResponsiveUINodeButton::Create();
        button->setContentSize(kSize);
        button->setAnchorPoint(Vec2(0.5f, 0.5f));
        button->setPosition(0, y);
        button->setSwallowsTouches(false);  // a finger that moves scrolls
        button->addChild(banner);
        // The button keeps its own reference to the event, since the tap comes long after init()
        // is over. The period is compared at the tap and not when the banner is made, because the
        // event may end while the dialog is open. The start belongs to the period, the end
        // doesn't.
        button->AddTouchEndDelegate([event = RefPtr<AreaModel>(event)] {
            const auto now = Quorvane::DateTime::now(true);
            if (event->getStart() <= now && now < event->getEnd())
                DefaultTransition::transitTo(event, nullptr);
        });
        layout->addChild(button);
    }
};

void Dialog::showDialog(GachaModel* gacha, Node* owner) {
    auto* question = engine::make<Question>(gacha);
    // Added before it asks: the answer looks for the question's parent to put the dialog on.
    owner->addChild(question);
    question->ask();
}

Dialog* Dialog::create(const Bonus& bonus) {
    auto* dialog = engine::make<FormationBonusDetailDialogLayer>();
    // The caller has to expect null; the question then shows nothing and just goes.
    if (!dialog) return nullptr;
    dialog->layout->setText("headerLabel", text("TITLE"));
    dialog->add(engine::make<PickUpUnitDetailItem>(bonus));
    dialog->add(engine::make<BonusDetailItem>(bonus));
    dialog->add(engine::make<QuestDetailItem>(bonus));
    dialog->settingLayout();
    return dialog;
}
