/*
 * Builds layouts from JSON text and records what the engine reports about them. read() writes the
 * text to a file and runs a new LayoutReader on it; show() also connects each TestLayer to its
 * animation manager and puts the root into the scene. A TestLayer receives named members, timeline
 * events and timeline ends, and turns each into a note that tests compare in order.
 */
#pragma once

#include "platform/engine/base/TextObject.h"
#include "platform/engine/layout/AnimationManager.h"
#include "platform/engine/layout/LayoutHooks.h"
#include "platform/engine/layout/LayoutReader.h"
#include "platform/engine/layout/NodeLoader.h"
#include "platform/engine/node/Layer.h"
#include "platform/engine/node/Scene.h"
#include "tests/support/AppBox.h"

// A layout root that writes down what the reader and the timelines tell it, as "kind name".
class TestLayer : public engine::Layer,
                  public engine::LayoutMemberAssigner,
                  public engine::LayoutSelectorResolver,
                  public engine::AnimationDelegate {
public:
    static TestLayer* create() {
        auto layer = new TestLayer;
        layer->init();
        layer->autorelease();
        return layer;
    }
    ~TestLayer() override {
        // The manager may outlive the layer if a test holds it, so its pointer to the root is
        // cleared here.
        if (manager) manager->setRootNode(nullptr);
    }
    // Starts no timeline: it only keeps the manager and makes this layer its delegate.
    void play(engine::AnimationManager* value) {
        manager = value;
        manager->setDelegate(this);
    }

    bool assignMember(Ref* target, const char* name, Node* node) override {
        EXPECT_EQ(target, this);
        // Goes straight into notes, so onNote hears only events and ends. A null node is noted as
        // "missing".
        notes.push_back((node ? "member " : "missing ") + std::string(name));
        members.emplace(name, node);
        return false;
    }
    engine::CallHandler resolveMenuItem(Ref*, const char*) override { return nullptr; }
    engine::ControlHandler resolveControl(Ref*, const char*) override { return nullptr; }
    // Gives the same handler for every name; onEvent reads the event's name from the sender, which
    // has to be a TextObject.
    engine::CallHandler resolveCall(Ref*, const char*) override {
        return static_cast<engine::CallHandler>(&TestLayer::onEvent);
    }
    void onEvent(Ref* sender) { note("event " + dynamic_cast<engine::TextObject*>(sender)->getString()); }
    void timelineCompleted(const char* name) override { note("end " + std::string(name)); }

    Node* operator[](const std::string& name) const {
        auto found = members.find(name);
        return found == members.end() ? nullptr : found->second;
    }
    std::vector<std::string> takeNotes() { return std::exchange(notes, {}); }

    std::vector<std::string> notes;
    std::multimap<std::string, Node*> members;
    std::function<void(const std::string&)> onNote;
    RefPtr<engine::AnimationManager> manager;

private:
    void note(const std::string& text) {
        // The text is stored before onNote runs and nothing is touched after it, because the
        // handler may start a timeline or remove this layer.
        notes.push_back(text);
        if (onNote) onNote(text);
    }
};

template <class T>
class TestLoader : public engine::NodeLoader {
public:
    Node* makeNode(Node*, engine::LayoutReader*) override { return T::create(); }
};

// Reads layouts given as text; "TestLayer" is their class for roots.
class LayoutTest : public testing::Test {
protected:
    LayoutTest() { registerClass<TestLayer>("TestLayer"); }
    // The loader table is shared between tests. Only this name is taken out, so a test that
    // registers another class has to unregister it.
    ~LayoutTest() override { engine::LoaderTable::getInstance()->unregisterLoader("TestLayer"); }

    template <class T>
    void registerClass(const char* name) {
        engine::LoaderTable::getInstance()->registerLoader(
            name, RefPtr<engine::NodeLoader>::adopt(new TestLoader<T>));
    }
    Node* read(const std::string& json, Size parentSize = Size(640, 1136)) {
        // The running number gives each layout its own path, so a second read in a test doesn't
        // meet the first one's file.
        std::string path = app.write("layout" + std::to_string(++files) + ".ccbi", json);
        reader = RefPtr<engine::LayoutReader>::adopt(new engine::LayoutReader);
        return reader->readFile(path, parentSize);
    }
    // Reads a layout whose root is a TestLayer and puts it into the scene.
    TestLayer* show(const std::string& json) {
        auto layer = dynamic_cast<TestLayer*>(read(json));
        EXPECT_NE(layer, nullptr);
        // Nested TestLayers are connected too, each to the manager of its own layout.
        for (auto& entry : *reader->animationManagers()) {
            if (auto each = dynamic_cast<TestLayer*>(entry.first)) each->play(entry.second);
        }
        app.scene()->addChild(layer);
        // Drops the "member" notes from reading, so that tests see only what timelines report.
        layer->notes.clear();
        return layer;
    }

    AppBox app;
    RefPtr<engine::LayoutReader> reader;
    int files = 0;
};
