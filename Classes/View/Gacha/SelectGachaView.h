#pragma once

#include "Classes/Keeper/Gacha/GachaKeeper.h"
#include "Classes/View/Unit/List/UnitGrid.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"

#include <memory>
#include <set>

// The player chooses some of the units that a gacha has. With the last one he is asked whether these are the
// ones; who says no begins anew. What follows is the subclass's affair, as are the texts: the section bears
// its view id.
class SelectGachaView : public Quorvane::ViewBase,
                        public GachaKeeper::Delegate,
                        public Quorvane::HierarchicalScene::Delegate,
                        protected UnitGrid::Screen {
public:
    class ConfirmDialog;

    void onEnter() override;
    void transitEnter(Node* from, Node* to, engine::Action* done) override;

protected:
    bool init(GachaModel* gacha, GachaKeeper* keeper, int count);
    void candidatesArrived();
    void candidatesFailed(int code);

    virtual const Vector<UnitModel*>& getCandidates() const = 0;
    virtual void showButtons() { grid->showButtons(); }
    virtual std::string lastWords() const = 0;  // of the question
    virtual void decided() = 0;

    void confirm(const std::string& message);
    void startAnew();
    bool isOver();  // the gacha has closed: the player is told, and leaves
    std::string text(const char* key) const;

    RefPtr<GachaModel> gacha;
    RefPtr<GachaKeeper> keeper;
    UnitGrid* grid = nullptr;   // once the candidates are there
    Vector<UnitModel*> chosen;  // in the order of choice
    std::shared_ptr<void> loading;

private:
    UnitGrid::Entries makeEntries() override;
    ThumbnailViewModel::IndicateStatuses statusOf(SortOrder order) override;
    void thumbnailTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override;
    void thumbnailLongTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override;
    void mark();

    Drelm::Framework::UI::UILayer* layout = nullptr;
    std::size_t wanted = 0;
    std::set<int> ownedLines;  // read once: the whole folder stands behind it
};
