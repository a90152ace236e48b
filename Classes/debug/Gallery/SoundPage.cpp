// Everything that the game can play.
#include "Classes/debug/Gallery/GalleryPage.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/View/List/TableView.h"
#include "platform/engine/base/Make.h"

using engine::TableViewCell;
using Quorvane::AudioManager;

namespace {

constexpr float kWidth = 270, kRowHeight = 56;

class NameList : public Node, engine::TableViewDataSource, engine::TableViewDelegate {
public:
    using Choose = std::function<void(const std::string& name)>;

    bool init(const std::vector<std::string>& wanted, const Choose& callback) {
        // The list is copied, so the caller's may go away. Names and callback are set before the
        // table is created, because the table asks this node for its rows.
        names = wanted;
        choose = callback;
        auto* list = Quorvane::TableView::create(this, Size(kWidth, 860), nullptr, 10, 10);
        // Puts index 0 at the top.
        list->setVerticalFillOrder(engine::FillOrder::topDown);
        list->setDelegate(this);
        addChild(list);
        return true;
    }

private:
    Size cellSizeForTable(engine::TableView*) override { return Size(kWidth, kRowHeight); }
    long numberOfCellsInTableView(engine::TableView*) override { return static_cast<long>(names.size()); }
    // Builds a new cell on every call and reuses none. The index must be below the number of
    // names, which is what numberOfCellsInTableView reports.
    TableViewCell* tableCellAtIndex(engine::TableView*, long index) override {
        auto row = static_cast<std::size_t>(index);
        TableViewCell* cell = TableViewCell::create();
        // The plate is 260 by 50 in a row of 270 by 56, which leaves a gap of 5 at the sides and 3
        // above and below.
        Node* plate = gallery::makePlate("", Size(kWidth - 10, kRowHeight - 6), row);
        plate->addChild(gallery::makeText(names[row], 20, Vec2(plate->getContentSize()) / 2));
        plate->setPosition(kWidth / 2, kRowHeight / 2);
        cell->addChild(plate);
        return cell;
    }
    void tableCellTouched(engine::TableView*, TableViewCell* cell) override {
        // The cell knows only its index, so the name is looked up again here. The names must
        // therefore keep their order once the table is made.
        choose(names[static_cast<std::size_t>(cell->getIndex())]);
    }

    std::vector<std::string> names;
    Choose choose;
};

GalleryPage page("Sounds", [](const GalleryPage::Say& say) {
    AudioManager* audio = AudioManager::getInstance();
    // The banks are loaded before the manager is asked for its effects and before anything is
    // played.
    AudioManager::loadBanks();
    Node* effects = engine::make<NameList>(audio->getEffectSEList(), [=](const std::string& name) {
        audio->playEffect(name.c_str());
        say(name);
    });
    const std::vector<std::string> tunes = {"BGM/00_System",
                                            "BGM/BattleNormal0001",
                                            "BGM/BattleNormal0002",
                                            "BGM/BattleBoss0001",
                                            "BGM/BattleBossLast0001",
                                            "BGM/BattleBossLast0002",
                                            "silence"};
    Node* music = engine::make<NameList>(tunes, [=](const std::string& name) {
        // "silence" is a word for the list only and is swapped here, so it never reaches the
        // manager as a tune's name.
        audio->playBackgroundMusic(name == "silence" ? "" : name.c_str(), true);
        // Reports what the manager says it is playing after the call, not the name that was
        // tapped, so the two can be compared.
        say(audio->getPlayingBGMName());
    });
    Node* both = Node::create();
    // With lists 270 wide, the effects span 40 to 310 and the music 330 to 600, with 20 between
    // them.
    effects->setPosition(40, 140);
    music->setPosition(330, 140);
    both->addChild(effects);
    both->addChild(music);
    return both;
});

}  // namespace
