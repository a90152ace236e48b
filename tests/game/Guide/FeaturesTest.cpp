/*
 * Follows features and guide lessons through their states in the database. A feature goes from
 * locked to pending to unlocked, and a lesson becomes available once the features it needs have
 * left the locked state, after which it runs and is completed. The tests change the state through
 * the models and read it back with getState(). SetUp() clears unlocks, pending unlocks and lesson
 * status, so each test begins with everything locked.
 */
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Guide/UnlockContentsModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "tests/game/Quest/QuestRows.h"

namespace {

using Feature = UnlockContentsModel::Function;
using State = UnlockContentsModel::State;
using Lesson = TutorialModel::Function;

class FeaturesTest : public QuestRows {
protected:
    void SetUp() override {
        QuestRows::SetUp();
        UnlockContentsModel::clearUnlock();
        run("DELETE FROM usr.pending_unlock_contents");
        TutorialModel::deleteStatus();
    }
    // The unlocking calls take content ids, so a feature is first turned into its model to get
    // that id.
    static int idOf(Feature feature) { return UnlockContentsModel::createFrom(feature)->getContentId(); }
};

}  // namespace

TEST_F(FeaturesTest, AFeatureIsLockedUntilItsStageIsCleared) {
    EXPECT_EQ(UnlockContentsModel::getState(Feature::Event), State::Locked);
    UnlockContentsModel::makePendingUnlock({idOf(Feature::Event)});
    EXPECT_EQ(UnlockContentsModel::getState(Feature::Event), State::Locked);  // not told as open
    // Unlocking leads to Pending and not straight to Unlocked. The last step is taken by setting
    // the state on the model and saving it.
    UnlockContentsModel::makeUnlock({idOf(Feature::Event)});
    EXPECT_EQ(UnlockContentsModel::getState(Feature::Event), State::Pending);
    UnlockContentsModel* event = UnlockContentsModel::createFrom(Feature::Event);
    event->setState(State::Unlocked);
    event->save();
    EXPECT_EQ(UnlockContentsModel::getState(Feature::Event), State::Unlocked);
    event->setState(State::Locked);
    event->save();
    EXPECT_EQ(UnlockContentsModel::getState(Feature::Event), State::Locked);

    EXPECT_EQ(UnlockContentsModel::getState(Feature::None), State::Unlocked);
    // The switch overrules the stored state, which was saved as Locked just before, both in the
    // static query and in a newly created model.
    TemporaryStoreModel::setBoolForKey("IGNORE_UNLOCK_CONTENTS", true);
    EXPECT_EQ(UnlockContentsModel::getState(Feature::Event), State::Unlocked);
    EXPECT_EQ(UnlockContentsModel::createFrom(Feature::Event)->getState(), State::Unlocked);
    // SetUp() does not remove this key, so a switch left on would open every feature for the tests
    // that follow.
    TemporaryStoreModel::deleteFromDB("IGNORE_UNLOCK_CONTENTS");
}

TEST_F(FeaturesTest, ALockedFeatureSaysWhatOpensIt) {
    // The condition can be a level of the guide or a stage to clear, and the text is built
    // differently for each.
    EXPECT_EQ(UnlockContentsModel::createFrom(Feature::Traversal)->getUnlockCriteriaText(),
              "Finish the guide's level 3 first.");
    EXPECT_EQ(UnlockContentsModel::createFrom(Feature::Lock)->getUnlockCriteriaText(),
              "Clear \"The Wall That Walks\" first.");
}

TEST_F(FeaturesTest, ALessonWaitsForItsFeaturesAndIsDoneOnce) {
    EXPECT_EQ(TutorialModel::getState(Lesson::LockQuest), TutorialModel::State::Locked);
    // Both features are merely pending after this call, and that is already enough for the lesson.
    UnlockContentsModel::makeUnlock({idOf(Feature::Lock), idOf(Feature::Special)});
    EXPECT_EQ(TutorialModel::getState(Lesson::LockQuest), TutorialModel::State::Available);
    TutorialModel::run(Lesson::LockQuest);
    EXPECT_EQ(TutorialModel::getState(Lesson::LockQuest), TutorialModel::State::Running);
    // Completing another lesson must not end the one that is running.
    TutorialModel::complete(Lesson::Awake);
    EXPECT_EQ(TutorialModel::getRunningFunction(), Lesson::LockQuest);
    TutorialModel::complete(Lesson::LockQuest);
    EXPECT_EQ(TutorialModel::getState(Lesson::LockQuest), TutorialModel::State::Completed);

    // The server's word replaces all of it.
    TutorialModel::deleteStatus();
    // False means not yet done. The lesson is then available and not locked, because its features
    // are still unlocked from before.
    TutorialModel::updateStatus({{"lock_quest", Value(false)}, {"awake", Value(true)}});
    EXPECT_EQ(TutorialModel::getState(Lesson::LockQuest), TutorialModel::State::Available);
    EXPECT_EQ(TutorialModel::getState(Lesson::Awake), TutorialModel::State::Completed);
}
