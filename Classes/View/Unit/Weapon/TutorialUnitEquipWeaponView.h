/*
 * Declares the guided form of three screens: choosing a weapon item, picking a unit and settling
 * that unit's weapons. UnitEquipWeaponView::create() makes the first one while the lesson is due,
 * and the other two are nested classes built on SelectUnitView and SelectEquipWeaponView. They
 * inherit the normal screens and step in through overrides for entering and tapping, while the
 * first screen owns the visit and holds the keeper.
 */
#pragma once

#include "Classes/Keeper/Unit/TutorialWeaponEditKeeper.h"
#include "Classes/View/Guide/LessonVisit.h"
#include "Classes/View/Unit/Weapon/SelectEquipWeaponView.h"
#include "Classes/View/Unit/Weapon/SelectUnitView.h"

#include <memory>

// The lesson on weapons: a lent unit puts on a lent one. Only one tap at a time is let through. Whoever has
// played for long may skip it.
class TutorialUnitEquipWeaponView : public UnitEquipWeaponView, public WeaponEditKeeper::Delegate {
public:
    class TutorialSelectUnitView;
    class TutorialSelectEquipWeaponView;

    // Takes no unit and hides the base's init(UnitModel*), to match the call without arguments in
    // UnitEquipWeaponView::create().
    bool init() override;
    std::string getViewId() const override { return "TutorialUnitEquipWeaponView"; }
    void onEnter() override;
    void thumbnailTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override;
    // The base view treats a long tap as a tap; here it has to do nothing.
    void thumbnailLongTapped(int, Quorvane::ISimpleThumbnail*) override {}

    void successSkipTutorial() override;
    void failSkipTutorial(int code) override;

private:
    void begin();
    void guide();

    std::unique_ptr<LessonVisit> visit;
    RefPtr<TutorialWeaponEditKeeper> keeper;
    std::shared_ptr<void> loading;
    bool hasAnswered = false;
};

class TutorialUnitEquipWeaponView::TutorialSelectUnitView : public SelectUnitView {
public:
    std::string getViewId() const override { return "TutorialUnitEquipWeaponView::TutorialSelectUnitView"; }
    void onEnter() override;
    void sort(UnitGrid::Entries& shown, SortOrder order, bool ascending) override;
    void thumbnailTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override;
    void thumbnailLongTapped(int, Quorvane::ISimpleThumbnail*) override {}

protected:
    UnitGrid::Settings getSettings() const override;
};

class TutorialUnitEquipWeaponView::TutorialSelectEquipWeaponView : public SelectEquipWeaponView {
public:
    std::string getViewId() const override {
        return "TutorialUnitEquipWeaponView::TutorialSelectEquipWeaponView";
    }
    void onEnter() override;
    void tableCellTouched(engine::TableView* table, engine::TableViewCell* cell) override;
    void successEdit() override;

protected:
    void askToSettle(const std::string& question, const DialogLayer::Callback& answered) override;
};
