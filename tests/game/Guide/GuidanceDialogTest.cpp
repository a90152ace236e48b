/*
 * Checks which guidances open by themselves and which open by the button. read() shows the list,
 * closes one dialog after another and joins the page titles into one text, so a single comparison
 * covers both choice and order. What has been seen is remembered between calls, which is why the
 * three readings in the test depend on their order.
 */
#include "Classes/View/Guide/GuidanceDialogLayer.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Guide/GuidancePageModel.h"
#include "Classes/models/Storage/Tables.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/text/Label.h"
#include "tests/game/Main/MainStage.h"

namespace {

class GuidanceDialogTest : public MainStage {
protected:
    GuidanceDialogTest() {
        Quorvane::SQLiteManager::getInstance()->reopen();
        Tables::createTemporaryStore(Quorvane::SQLiteManager::getInstance());
    }
    ~GuidanceDialogTest() override { Quorvane::SQLiteManager::getInstance()->close(); }

    // A guidance with one page for each title. With no titles it has no pages.
    static GuidanceModel* guidance(int id, int group, bool forced, std::vector<std::string> titles) {
        GuidanceModel* model = GuidanceModel::create();
        model->setGuidanceId(id);
        model->setGuidanceGroupId(group);
        model->setForceDisplay(forced);
        for (const std::string& title : titles) {
            auto* page = GuidanceModel::GuidancePageModel::create();
            page->setTitle(title);
            model->getPageModels().pushBack(page);
        }
        return model;
    }
    // Each page that shows itself until all are closed, by the button that leads on.
    std::string read(bool automatic) {
        std::string titles;
        if (!GuidanceDialogLayer::show(all, automatic, 0, [&] { ++closed; })) return "none";
        // The same button leads to the next page and closes the last one, so the loop runs until
        // no dialog is left. The pauses give each dialog time to appear and to go.
        while (Node* dialog = main->getModalByTag(10000)) {
            app.stepSeconds(0.8f);
            titles += dynamic_cast<engine::Label*>(AppBox::find(dialog, "title"))->getString();
            app.tap("close_button");
            app.stepSeconds(0.8f);
        }
        return titles;
    }

    GuidanceDialogLayer::Guidances all{guidance(1, 1, true, {"a", "A"}), guidance(2, 1, true, {"b"}),
                                       guidance(3, 0, true, {"c"}), guidance(4, 0, false, {"d"}),
                                       guidance(5, 0, true, {})};
    int closed = 0;
};

}  // namespace

TEST_F(GuidanceDialogTest, TheyShowThemselvesOnceAndByTheButtonAlways) {
    // Guidance 2 is left out because 1, of the same group, comes first. 4 is not forced, and 5 has
    // no pages. The callback counts guidances, not pages: three titles, but two closed.
    EXPECT_EQ(read(true), "aAc");
    EXPECT_EQ(closed, 2);
    EXPECT_EQ(read(true), "none");
    EXPECT_EQ(closed, 2);
    // By the button, group, force and earlier showings do not matter. Four guidances have pages,
    // so the count goes from 2 to 6.
    EXPECT_EQ(read(false), "aAbcd");
    EXPECT_EQ(closed, 6);
}
