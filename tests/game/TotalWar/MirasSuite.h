#pragma once

#include "Classes/Launch/CCBIAutoLoader.h"
#include "tests/support/WorldBox.h"

#include <gtest/gtest.h>

// Mira's corps: the first is whole, the second faulty, the third empty. The tests of a suite share them.
class MirasSuite : public testing::Test {
protected:
    static void SetUpTestSuite() {
        app = new WorldBox;
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app->signIn(99);
    }
    static void TearDownTestSuite() { delete app; }

    static inline WorldBox* app = nullptr;
};
