#include "Classes/View/Widget/List/ListPlace.h"

#include "libs/Quorvane/View/List/ScrollBar.h"

Quorvane::ScrollBar* placeList(Node* room, engine::ScrollView* list) {
    auto* bar = Quorvane::ScrollBar::create(list);
    bar->setVerticalScrollBarVisibility(Quorvane::ScrollBarVisibility::Auto);
    bar->setMargin(Vec2(-15, 0));
    room->addChild(bar);
    return bar;
}
