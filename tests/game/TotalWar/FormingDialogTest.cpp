/*
 * Checks the dialog that collects the wishes for automatic forming, and two small controls, a
 * counter and a radio button. The fixture signs in a player and provides a scene; show() opens the
 * dialog, and the answer lands in chosen through a callback that runs on confirming. What a dialog
 * remembers is tested by opening it several times within one test, so the order of these openings
 * matters.
 */
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/TotalWar/Form/TotalWarCommonCountUpDown.h"
#include "Classes/View/TotalWar/Form/TotalWarCommonRadioButton.h"
#include "Classes/View/TotalWar/Form/TotalWarCorpsAutoFormDialog.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/node/Scene.h"
#include "tests/support/WorldBox.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;
using Type = TotalWarAutoFormDialogType;

class FormingDialogTest : public testing::Test {
protected:
    FormingDialogTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.signIn(99);
        app.scene();
    }
    // The options are taken over into chosen, so they can be read after the dialog has gone.
    // Counting the answers tells a closed dialog from a confirmed one.
    void show(Type type, const TotalWarFilterInfo& info = {}) {
        TotalWarCorpsAutoFormDialog::showDialog(type, info, [this](TotalWarFilterOptions* options) {
            ++answers;
            chosen = TotalWarFilterOptions(options);
        });
        app.stepSeconds(1);
    }
    void tap(std::initializer_list<const char*> texts) {
        for (const char* text : texts) app.tapText(text);
    }
    // The reference is to chosen itself, so the next confirmed dialog overwrites it.
    const TotalWarFilterOptions& confirm() {
        app.tap("ok");
        app.stepSeconds(1);
        return chosen;
    }

    WorldBox app;
    TotalWarFilterOptions chosen;
    int answers = 0;
};

TEST_F(FormingDialogTest, TheFirstAbilityCountsMost) {
    show(Type::Corps);
    tap({"Frozen panels", "Jammers", "Worm panels"});
    // Weights stand at the ability's fixed place, and the order of tapping sets their size:
    // Jammers, tapped second, has 100000 at index 2.
    EXPECT_THAT(confirm().abilityWeights, ElementsAre(1000000, 0, 100000, 0, 10000, 0, 0));
    EXPECT_THAT(chosen.abilities, ElementsAre("Frozen panels", "Jammers", "Worm panels"));
    show(Type::Corps);
    // The second tap on "Worm panels" takes it back, and the others move up: Jammers now has
    // 1000000 and "Frozen panels" 100000.
    tap({"Worm panels", "Jammers", "Frozen panels", "Worm panels"});
    EXPECT_THAT(confirm().abilityWeights, ElementsAre(100000, 0, 1000000, 0, 0, 0, 0));

    TotalWarFilterInfo stored;
    // A stored ability that the dialog doesn't offer is missing from the answer. Jammers was
    // chosen before the tap on "Frozen panels" and so outweighs it, though the names are listed in
    // the dialog's order.
    stored.abilities = {"Jammers", "no longer offered"};
    stored.color = UnitColor::Blue;
    stored.save("forming");
    show(Type::Corps, TotalWarFilterInfo::load("forming"));
    tap({"Frozen panels"});
    EXPECT_THAT(confirm().abilityWeights, ElementsAre(1000000, 0, 10000000, 0, 0, 0, 0));
    EXPECT_THAT(chosen.abilities, ElementsAre("Frozen panels", "Jammers"));
    EXPECT_EQ(chosen.color, UnitColor::Blue);
    show(Type::Corps, stored);
    app.tap("reset");
    EXPECT_THAT(confirm().abilities, IsEmpty());
    EXPECT_EQ(chosen.color, UnitColor::Red);
}

TEST_F(FormingDialogTest, EachScreenRemembersWhetherUnitsStay) {
    show(Type::Union);
    // Ticked but closed, so the tick must not be kept: the next opening starts without it.
    app.tap("btnCheckBox");
    app.tap("dialogClose");
    app.stepSeconds(1);
    EXPECT_EQ(answers, 0);
    show(Type::Union);
    EXPECT_FALSE(confirm().keepExisting) << "it was closed without an answer";
    show(Type::Union);
    app.tap("btnCheckBox");
    EXPECT_TRUE(confirm().keepExisting);
    // The tick confirmed for Union must not show up under Slot, nor may the answer for Slot clear
    // it for Union.
    show(Type::Slot);
    EXPECT_FALSE(confirm().keepExisting);
    show(Type::Union);
    EXPECT_TRUE(confirm().keepExisting);
}

TEST_F(FormingDialogTest, ACounterGoesOnWhileItIsHeldAndStopsAtItsLimit) {
    auto* counter = TotalWarCommonCountUpDown::create();
    int count = 0;
    // The counter only reports steps; the owner keeps the number and sets the limit, here by
    // disabling plus at 5.
    counter->onStep = [&](int step) {
        count += step;
        counter->setPlusDisable(count == 5);
    };
    counter->setPosition(300, 500);
    app.scene()->addChild(counter);
    app.tap("btn_minus");
    EXPECT_EQ(count, -1);
    Node* plus = AppBox::find(counter, "btn_plus");
    // Nine calls stand for holding the button. From -1 it takes six to reach 5, and the other
    // three must do nothing, or the count would end at 8.
    for (int i = 0; i < 9; ++i)
        dynamic_cast<Drelm::Framework::UI::IUIInputDelegate*>(counter)->OnPressed(nullptr, plus, i);
    EXPECT_EQ(count, 5);
    counter->setButtonVisible(false);
    EXPECT_FALSE(counter->isVisible());
}

TEST_F(FormingDialogTest, ARadioButtonLooksAsItsLayout) {
    auto* layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
        "TalvekGUI/RadioButton.ccbi");
    layout->setPosition(300, 500);
    app.scene()->addChild(layout);
    // The button works on a layout that is already in the scene: the tap goes to the layout's
    // btnCheck, and the mark is looked up there too.
    auto* button = TotalWarCommonRadioButton::create(layout, nullptr);
    app.scene()->addChild(button);
    bool wasOn = false;
    // The state is read inside the callback, which shows that the button is switched on before it
    // reports the tap.
    button->onTap = [&](auto* tapped) { wasOn = tapped->isOn(); };
    app.tap("btnCheck");
    EXPECT_TRUE(wasOn);
    EXPECT_TRUE(layout->GetUIComponent("checkBox_mark")->isVisible());
}
