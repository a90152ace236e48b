#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "platform/engine/node/Scene.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

// Somebody may be waiting for it, whichever way the player leaves: 2003, a full folder, has a dialog of its
// own.
TEST(FailureDialogTest, WhoWaitsIsToldOnce) {
    for (int code : {2001, 2003}) {
        for (bool byBackKey : {false, true}) {
            SCOPED_TRACE(std::to_string(code) + (byBackKey ? " back" : " tap"));
            AppBox app;
            Drelm::Framework::CCBI::CCBIAutoLoader::Init();
            app.scene();
            int told = 0;
            showFailure(code, [&] { ++told; });
            app.stepSeconds(1);
            EXPECT_EQ(told, 0);
            if (byBackKey)
                app.scene()->getChildByTag<DialogLayer*>(DialogLayer::zOrder)->cancelDialog();
            else
                app.tap(code == 2003 ? "btnLeft3" : "btnCenter1");
            app.stepSeconds(1);
            EXPECT_EQ(told, 1);
        }
    }
}
