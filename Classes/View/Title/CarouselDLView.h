#pragma once

#include "platform/engine/base/Value.h"
#include "platform/engine/node/Layer.h"

#include <string>
#include <vector>

class RareStars;
namespace Drelm::Framework::UI {
class UILayer;
}
namespace engine {
class Label;
class NineSlice;
class ProgressTimer;
class Sprite;
}  // namespace engine
namespace TalvekGUI {
class CarouselPanel;
}

// What the packaged lists say of the units that introduce themselves before there are master data.
class CarouselDLViewHelper {
public:
    enum Key { Name, Attribute, Introduction, Rarity };

    // "wait_time", "max_count", "max_fixed_count"
    static engine::ValueMap getPanelConfigInfo(const std::string& path);
    static float plist2panelTime(const std::string& path);  // seconds
    static std::vector<engine::ValueMap> plist2introdata(const std::string& path);
    static std::vector<int> plist2paneldata(const std::string& path) {
        return getPanelDataFromPlist(path, "image_path");
    }
    static std::vector<int> getPanelDataFromPlist(const std::string& path, const std::string& name);
    static std::vector<int> getFixedUnitIndexList(const std::string& path, int count);  // from 0
    static std::string getUnitInfo(Key key, const engine::ValueMap& row);
};

// Shows on the title screen how far a download is, and meanwhile the game's units.
class CarouselDLView : public engine::Layer {
public:
    using Rows = std::vector<engine::ValueMap>;

    static CarouselDLView* create();
    static CarouselDLView* createWithDB();  // null without rows that have pictures
    static CarouselDLView* createWithPlist(std::vector<int> ids, Rows rows, float panelTime);
    bool init(std::vector<int> ids, Rows rows);
    void onEnter() override;
    void onExit() override;

    void setProgress(float percent);
    void setMessages(const std::string& status, const std::string& ratio, const std::string& speed);
    void stopDragging();

    bool showsPolyCells = false;  // the second row of lights, for newcomers

private:
    void wrapInfoBar();
    void adjustBottomPosition();
    void initIntros(const std::vector<int>& ids);
    void updateIntro(int index);
    void changeUnitInfoAnim(int index);
    void showUnit(int index);
    std::string infoOf(int index, CarouselDLViewHelper::Key key) const;

    Drelm::Framework::UI::UILayer* carouselLayer = nullptr;
    engine::RefPtr<TalvekGUI::CarouselPanel> carouselPanel;  // without units in no scene
    RareStars* rarityStars = nullptr;
    Rows unitRows;  // in the carousel's order
    engine::Label *nameLabel = nullptr, *introductionLabel = nullptr, *statusLabel = nullptr,
                  *percentLabel = nullptr, *ratioLabel = nullptr, *speedLabel = nullptr;
    std::vector<Drelm::Framework::UI::UILayer*> progressCells, polyCells;
    std::size_t progressCellsSet = 0, polyCellsSet = 0;
    engine::ProgressTimer* unitInfoBar = nullptr;
    engine::NineSlice* introductionFrame = nullptr;
};
