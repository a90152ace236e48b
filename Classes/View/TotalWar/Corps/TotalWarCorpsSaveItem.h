#pragma once

#include "Classes/Keeper/TotalWar/TotalWarCorpsFormKeeper.h"
#include "Classes/Keeper/TotalWar/TotalWarCorpsGetKeeper.h"

#include <functional>
#include <memory>
#include <string>

class StageModel;
namespace Drelm::Framework::UI {
class UILayer;
namespace Component {
class UISpriteButton;
}
}  // namespace Drelm::Framework::UI
namespace Quorvane {
class ViewBase;
}

// "Save", in the caption bar of the screens that change the player's corps. It is lit while there is
// something to save. Each of them owns one:
//
//     saveItem = TotalWarCorpsSaveItem::create(this, nullptr);                       // in `init`
//     saveItem->showBars(Localized::textOf("TotalWar", "CAPTION_TEAM_FORM"), stage);  // in `onEnter`
//     saveItem->markChanged(corps->corpsNo);                                         // after each change
class TotalWarCorpsSaveItem : public TotalWarCorpsFormKeeper::Delegate,
                              public TotalWarCorpsGetKeeper::Delegate {
public:
    // `callback` hears of each save that has ended: 0, or the failure's code. Without one the player is told,
    // and may go on or leave.
    static std::unique_ptr<TotalWarCorpsSaveItem> create(Quorvane::ViewBase* owner,
                                                         std::function<void(int)> callback);
    ~TotalWarCorpsSaveItem() override;

    // The bars of such a screen: no footer, and the header only on wish. With a stage the way to what awaits
    // the player there stands beside the button.
    void showBars(const std::string& caption, StageModel* stage, bool hasHeader = false);
    void markChanged(int corpsNo);
    void update();  // lit or not

    void setCorpsListModel(TotalWarCorpsListModel* list) { corpsList = list; }
    void setButtonState(bool enabled);
    float getButtonWidthSize() const;
    // Back to the previous screen. Changes that nobody has saved are given up for that, if the player agrees.
    void showDiscardConfirmDialog();

    void successCorpsFormSave() override;
    void failCorpsFormSave(int code) override;
    void successGetCorps() override;
    void failGetCorps(int code) override;

private:
    explicit TotalWarCorpsSaveItem(Quorvane::ViewBase* owner);
    void init();
    void save();
    void discard();

    Quorvane::ViewBase* const owner;
    RefPtr<Drelm::Framework::UI::UILayer> layer;
    Drelm::Framework::UI::Component::UISpriteButton* button = nullptr;  // null without its layout
    RefPtr<Node> stageInfo;
    RefPtr<TotalWarCorpsFormKeeper> keeper;
    RefPtr<TotalWarCorpsGetKeeper> getKeeper;
    RefPtr<TotalWarCorpsListModel> corpsList;
    std::function<void(int)> callback;
    std::shared_ptr<void> loading;
};

// Nothing is left to save.
void initExistsChange();
