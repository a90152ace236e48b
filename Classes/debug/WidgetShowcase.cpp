// The widgets of the engine layer side by side, to try them with mouse, wheel and keys.
#include "Classes/debug/ShowcaseScene.h"
#include "platform/engine/Names.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/node/Layer.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"
#include "platform/engine/widget/EditBox.h"
#include "platform/engine/widget/Menu.h"
#include "platform/engine/widget/Slider.h"
#include "platform/engine/widget/TableView.h"

using engine::Color3B;
using engine::Color4B;
using engine::ColorLayer;
using engine::EditBox;
using engine::Label;
using engine::Menu;
using engine::MenuItemLabel;
using engine::NineSlice;
using engine::Slider;
using engine::TableView;
using engine::TableViewCell;

namespace {

// The list, its rows and the edit box share this width, so their edges line up.
constexpr float kWidth = 560, kRowHeight = 90;
const Color3B kInk(65, 66, 88);

Label* makeLabel(const std::string& text, float size, const Color3B& color = Color3B::white) {
    Label* label = Label::createWithSystemFont(text, "", size);
    label->setColor(color);
    return label;
}

// One layer feeds the list and also hears the edit box, the slider and the menu. Whatever they
// report ends up in the one note at the top, so a glance there shows whether a widget answered.
class WidgetLayer : public ColorLayer, public engine::TableViewDataSource, public engine::EditBoxDelegate {
public:
    static WidgetLayer* create() {
        auto* layer = new WidgetLayer;
        // This must come before fill, which places the widgets by the layer's content size. After
        // autorelease the caller has to add the layer to a parent to keep it.
        layer->initWithColor(Color4B(40, 44, 60, 255));
        layer->fill();
        layer->autorelease();
        return layer;
    }

    Size cellSizeForTable(TableView*) override { return Size(kWidth, kRowHeight); }
    long numberOfCellsInTableView(TableView*) override { return 1000; }
    TableViewCell* tableCellAtIndex(TableView* table, long index) override {
        // A cell that scrolled out of sight is used again if there is one, so the 1,000 rows need
        // only a few cells. Whatever is the same in all rows is built once in the block below;
        // what depends on the index must be set after it, or a reused cell would show its former
        // row.
        TableViewCell* cell = table->dequeueCell();
        if (!cell) {
            cell = TableViewCell::create();
            // White, so that the colour set for each row shows unchanged. Four less than the row's
            // height leaves a gap between stripes. The tags 1 and 2 are how the parts are found
            // again later.
            auto* stripe = ColorLayer::create(Color4B(255, 255, 255, 255), kWidth, kRowHeight - 4);
            cell->addChild(stripe, 0, 1);
            Label* text = makeLabel("", 30, kInk);
            text->setAnchorPoint(Vec2(0, 0.5f));
            text->setPosition(24, kRowHeight / 2);
            cell->addChild(text, 1, 2);
        }
        cell->getChildByTag(1)->setColor(index % 2 ? Color3B(232, 236, 248) : Color3B(208, 216, 240));
        cell->getChildByTag<Label*>(2)->setString("Row " + std::to_string(index + 1));
        return cell;
    }

    void editBoxEditingDidEnd(EditBox* box) override { note->setString("Typed: " + box->getText()); }

private:
    void fill() {
        Size size = getContentSize();
        float middle = size.width / 2;
        // Made before the other widgets, because their handlers write to it without a test.
        note = makeLabel("Scroll, type, drag and tap", 28);
        note->setPosition(middle, size.height - 50);
        addChild(note);

        TableView* table = TableView::create(this, Size(kWidth, 560));
        table->setVerticalFillOrder(engine::FillOrder::topDown);
        // Placed by its lower left corner: it reaches from 440 up to 1000 and shows about six rows
        // of 90 at a time.
        table->setPosition(middle - kWidth / 2, 440);
        addChild(table);

        EditBox* box = EditBox::create(Size(kWidth, 64), NineSlice::create("00_common/bgi_BasicForm.png"));
        box->setFont("", 30);
        box->setFontColor(kInk);
        box->setPlaceholderFont("", 30);
        box->setPlaceHolder("Tap to write");
        box->setPosition(middle, 380);
        box->setDelegate(this);
        addChild(box);

        Slider* slider = Slider::create("extensions/sliderTrack.png", "extensions/sliderProgress.png",
                                        "extensions/sliderThumb.png");
        slider->setPosition(middle, 280);
        // The cast turns a method of this class into the general handler type; that holds because
        // the target passed with it is a WidgetLayer.
        slider->addTarget(this, static_cast<engine::ControlHandler>(&WidgetLayer::sliderMoved),
                          engine::ControlEvent::valueChanged);
        addChild(slider);
        // Set after the target is added, so a change event raised here already reaches
        // sliderMoved.
        slider->setValue(0.4f);

        Menu* menu = Menu::create();
        for (const char* text : {"One", "Two", "Three"}) {
            auto* item = MenuItemLabel::create(
                makeLabel(text, 40), [this, text](Ref*) { note->setString(std::string("Chosen: ") + text); });
            // The item is not yet in the menu, so the count is 0, 1 and 2 in turn, and the items
            // stand 160 left of the middle, on it and 160 right of it. The count must be signed
            // for the first one.
            item->setPosition(middle + 160 * static_cast<float>(menu->getChildrenCount() - 1), 160);
            menu->addChild(item);
        }
        addChild(menu);
    }

    void sliderMoved(Ref* sender, engine::ControlEvent) {
        // The fraction is cut, not rounded: 0.4 shows as 40, and 0.999 as 99.
        int percent = static_cast<int>(static_cast<Slider*>(sender)->getValue() * 100);
        note->setString("Slider: " + std::to_string(percent) + " %");
    }

    // The layer holds the label as its child; this pointer is only for reaching it.
    Label* note = nullptr;
};

ShowcaseScene widgets("widgets", "A list of 1,000 rows, an edit box, a slider and a menu", [] {
    Scene* scene = Scene::create();
    scene->addChild(WidgetLayer::create());
    return scene;
});

}  // namespace
