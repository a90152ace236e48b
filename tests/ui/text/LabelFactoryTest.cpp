#include "libs/Quorvane/View/LabelFactory.h"
#include "tests/support/AppBox.h"

using Quorvane::LabelFactory;

TEST(LabelFactoryTest, MakesLabelsInThePlayersFont) {
    AppBox app;
    engine::Label* label = LabelFactory::create("", 24);
    EXPECT_EQ(label->getSystemFontSize(), 22);
    EXPECT_EQ(label->getSystemFontName(), "Droid Sans Fallback");

    label = LabelFactory::create("outlined", 22);
    const float width = label->getContentSize().width;
    LabelFactory::enableOutline(label, engine::Color4B::black, 2);
    EXPECT_EQ(label->getOutlineSize(), 2);
    EXPECT_FLOAT_EQ(label->getAdditionalKerning(), -2);
    EXPECT_FLOAT_EQ(label->getLineHeight(), 20);
    EXPECT_LT(label->getContentSize().width, width);

    EXPECT_GT(LabelFactory::createWithBMFont("8")->getContentSize().height, 0);
    EXPECT_FALSE(AppBox::logged("fnt_CodeBold"));
}
