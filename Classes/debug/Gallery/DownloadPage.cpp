// What players see while a screen waits for its files.
#include "Classes/View/Widget/ResourceDownloadingLayer.h"
#include "Classes/debug/Gallery/GalleryPage.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"

namespace {

constexpr int kFiles = 8;

void show(Node* page) {
    for (int i = 0; i < kFiles; ++i) {
        const std::string file = "picture " + std::to_string(i);
        // All eight are shown at once; the name is the key by which each is hidden again below.
        ResourceDownloadingLayer::show(file, 400000);
        // The waits grow by half a second, so the files finish one after the other, from 0.5 to 4
        // seconds.
        page->runAction(engine::Sequence::create(
            engine::DelayTime::create(0.5f * static_cast<float>(i + 1)),
            engine::CallFunc::create([=] { ResourceDownloadingLayer::hide(file); })));
    }
}

GalleryPage downloads("Downloads", [](const GalleryPage::Say&) {
    Node* page = Node::create();
    page->addChild(gallery::makeButton("Eight files", Vec2(320, 600), [page] { show(page); }));
    return page;
});

}  // namespace
