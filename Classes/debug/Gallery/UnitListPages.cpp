// Lists of units with their search, filter and order, and the tabs above them.
#include "Classes/View/Filter/SearchSettingDialogLayer.h"
#include "Classes/View/Filter/SortDialogLayer.h"
#include "Classes/View/Widget/Button/UnitTab.h"
#include "Classes/View/Widget/List/ThumbnailTableView.h"
#include "Classes/debug/Gallery/GalleryPage.h"
#include "Classes/debug/Gallery/SampleUnits.h"
#include "Classes/models/Unit/List/ThumbnailViewModel.h"
#include "Classes/models/Unit/List/ThumbnailViewModelComparer.h"
#include "Classes/models/Unit/UnitModel.h"
#include "platform/engine/base/Make.h"

using Say = GalleryPage::Say;

namespace {

// Keeps two vectors of the same entries: all, which stays as init() filled it, and shown, which
// update() makes anew from it. Search text, search settings and the filter dialog each write into
// filter or sort and then call update(), so they act together.
class UnitListPage : public Node, Quorvane::SimpleThumbnailTableViewDelegate {
public:
    bool init(const Say& reported) {
        constexpr int kCount = 3000;
        say = reported;
        for (UnitModel* unit : gallery::makeUnits(kCount)) {
            ThumbnailViewModel* model = ThumbnailViewModel::create(unit);
            model->setRarityVisible(true);
            all.pushBack(model);
        }
        // Has to be filled before makeList(), which hands shown to the list.
        shown = all;
        sort.orders = {SortOrder::Seq,    SortOrder::Color,   SortOrder::Cost,
                       SortOrder::Rarity, SortOrder::Level,   SortOrder::Hp,
                       SortOrder::Attack, SortOrder::DeepLog, SortOrder::Favorite};
        sort.defaultSelected = SortOrder::Seq;
        UnitTab* tab = UnitTab::create();
        tab->setPosition(320, 990);
        // setMode() uses list without a test, so the tab must not report an index before
        // makeList() has run.
        tab->setIndexChanged([this](int index) { setMode(index); });
        addChild(tab);
        makeList(tab->getIndex());
        addChild(gallery::makeButton("Filter", Vec2(120, 110), [this] { showFilter(); }));
        addChild(gallery::makeButton("Search", Vec2(320, 110), [this] { showSearchSettings(); }));
        return true;
    }

private:
    using Mode = ThumbnailTableView::ViewMode;

    void makeList(int mode) {
        // Allows a second call: the former list is taken off the page and the pointer is replaced
        // on the next line, so it isn't used again.
        if (list) list->removeFromParent();
        // The tab's index is cast straight to the view mode, here and in setMode(), so the tabs
        // must stand in the order of the ViewMode values. This is the only place where shown is
        // handed over; update() changes the vector and then calls reloadData().
        list = ThumbnailTableView::createWithSearch(shown, Size(640, 760), 10, 40, static_cast<Mode>(mode));
        list->setPosition(0, 180);
        list->setDelegate(this);
        list->setTextChanged([this](const std::string& text) {
            filter.searchText = text;
            update();
        });
        list->setSearchBoxVisibleChanged(
            [this](bool isOpen) { say(isOpen ? "The search is open" : "The search is closed"); });
        list->setSearchSettingTapped([this] { showSearchSettings(); });
        addChild(list);
    }
    void setMode(int mode) {
        list->setViewMode(static_cast<Mode>(mode));
        list->reloadData();
        // Goes back to offset zero after the reload, since an offset from one view mode means
        // another place in the next.
        list->setGLContentOffset(Vec2());
    }
    void update() {
        // Starts from all, not from shown; otherwise a loosened filter could not bring back units
        // that an earlier one had removed. The result comes in the order of its source, so sorting
        // has to follow each time.
        shown = ThumbnailViewModelComparer::filterByInfo(all, filter);
        ThumbnailViewModelComparer::sort(shown, sort.selected, sort.ascending);
        list->reloadData();
        say(std::to_string(shown.size()) + " units");
    }
    void showFilter() {
        const auto decided = [this](const FilterInfo& newFilter, const SortInfo& newSort) {
            // Replaces the whole filter, search text included. The text survives only because the
            // dialog was given the current filter to start from.
            filter = newFilter;
            sort = newSort;
            update();
        };
        // Counts without touching shown, so the dialog can ask about a filter that isn't decided
        // yet.
        const auto count = [this](const FilterInfo& info) {
            return ThumbnailViewModelComparer::count(all, info);
        };
        SortDialogLayer::showDialog(filter, sort, decided, count, this);
    }
    void showSearchSettings() {
        SearchSettingDialogLayer::showDialog(filter.searchCheck, [this](SearchCheck target) {
            filter.searchCheck = target;
            update();
        });
    }
    void thumbnailTapped(int, Quorvane::ISimpleThumbnail* entry) override {
        // The cast relies on init(), which puts only ThumbnailViewModel into the lists, each made
        // with a unit.
        say("Tapped: " + static_cast<ThumbnailViewModel*>(entry)->getUnit()->getName());
    }
    void thumbnailLongTapped(int, Quorvane::ISimpleThumbnail* entry) override {
        say("Held: " + static_cast<ThumbnailViewModel*>(entry)->getUnit()->getName());
    }

    Say say;
    Vector<Quorvane::ISimpleThumbnail*> all, shown;
    FilterInfo filter;
    SortInfo sort;
    ThumbnailTableView* list = nullptr;
};

// The page is built only when this function is called. Another showcase file also has a units; the
// unnamed namespaces keep the two apart.
GalleryPage units("Unit list", [](const Say& say) { return engine::make<UnitListPage>(say); });

}  // namespace
