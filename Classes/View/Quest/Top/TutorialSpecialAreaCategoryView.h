#pragma once

#include "Classes/View/Quest/Top/SpecialAreaCategoryView.h"

// The special quests in the first lesson: only the exam, to be chosen.
class TutorialSpecialAreaCategoryView : public SpecialAreaCategoryView {
protected:
    void listCategories() override;
    void actionTransit() override;

    void listOnly(QuestType type, UnlockContentsModel::Function feature, const std::string& banner,
                  AreaModel* area = nullptr);

private:
    void point();
};

// The same in the lesson about weapons,
class TutorialWeaponSpecialAreaCategoryView : public TutorialSpecialAreaCategoryView {
protected:
    void listCategories() override;
};

// and in that about locked quests.
class TutorialLockQuestSpecialAreaCategoryView : public TutorialSpecialAreaCategoryView {
protected:
    void listCategories() override;
};
