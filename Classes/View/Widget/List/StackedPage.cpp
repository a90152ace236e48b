#include "Classes/View/Widget/List/StackedPage.h"

#include "Classes/View/Widget/List/ListPlace.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/List/ScrollView.h"

Node* stackedPage(float width, const std::vector<PageRow>& rows) {
    float height = 0;
    for (const PageRow& row : rows) height += row.height;
    auto* page = Node::create();
    page->setContentSize(Size(width, height));
    for (const PageRow& row : rows) {
        if (row.node) {
            row.node->setPosition(width / 2, height - row.height / 2);
            page->addChild(row.node);
        }
        height -= row.height;
    }
    return page;
}

Quorvane::ScrollView* placePage(Node* room, Size view, Node* page) {
    auto* list = Quorvane::ScrollView::create(view, page);
    list->setDirection(engine::ScrollDirection::vertical);
    list->setGLContentOffset(Vec2());
    placeList(room, list)->setHorizontalScrollBarVisibility(Quorvane::ScrollBarVisibility::Never);
    return list;
}
