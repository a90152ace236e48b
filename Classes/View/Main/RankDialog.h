#pragma once

#include "Classes/View/Main/Header.h"

// The bubble beside the finger that rests on the header: the rank, and what is missing for the next.
class Header::RankDialog : public Node {
public:
    // In world coordinates. Nothing while there is one.
    static void show(Vec2 finger);
    static void hide();

    ~RankDialog() override;

private:
    bool init(Vec2 finger);

    static RankDialog* instance;
    Drelm::Framework::UI::UILayer* layout = nullptr;
};
