// Changes between two nodes of one container. They end by running the caller's action. Nothing uses them yet.
#pragma once

#include "platform/engine/Names.h"

namespace engine {
class Action;
}

namespace Quorvane {

class TransitionBase : public Ref {
public:
    ~TransitionBase() override;

    void transit(Node* container, Node* outgoing, Node* incoming, engine::Action* done);

protected:
    virtual void transit() = 0;
    void hideOutShowIn();

    RefPtr<Node> container, outgoing, incoming;
    RefPtr<engine::Action> done;
};

// A colour closes over the outgoing node and uncovers the incoming one.
class TransitionFade : public TransitionBase {
public:
    static TransitionFade* create(float duration, const engine::Color4B& color = engine::Color4B::black);

protected:
    void transit() override;

private:
    float duration = 0;
    engine::Color4B color;
};

// One half of a TransitionSeparated.
class TransitionPart : public Ref {
public:
    virtual void transit(Node* node, engine::Action* done) = 0;
};

// First the outgoing node goes, then the incoming one comes.
class TransitionSeparated : public TransitionBase {
public:
    static TransitionSeparated* create(TransitionPart* exitPart, TransitionPart* enterPart);

protected:
    void transit() override;

private:
    RefPtr<TransitionPart> exitPart, enterPart;
};

enum class TransitionSlideDirection : int { Left, Right };  // that of the movement

class TransitionSlideIn : public TransitionPart {
public:
    static TransitionSlideIn* create(float duration,
                                     TransitionSlideDirection direction = TransitionSlideDirection::Left);
    void transit(Node* node, engine::Action* done) override;

private:
    float duration = 0;
    TransitionSlideDirection direction = TransitionSlideDirection::Left;
};

class TransitionSlideOut : public TransitionPart {
public:
    static TransitionSlideOut* create(float duration,
                                      TransitionSlideDirection direction = TransitionSlideDirection::Left);
    void transit(Node* node, engine::Action* done) override;

private:
    float duration = 0;
    TransitionSlideDirection direction = TransitionSlideDirection::Left;
};

class TransitionZoom : public TransitionPart {
public:
    static TransitionZoom* create(float duration, float from = 1, float to = 2);
    void transit(Node* node, engine::Action* done) override;

private:
    float duration = 0, from = 1, to = 2;
};

// Leaves it to an object, which runs the action when it is ready.
class TransitionCallFunc : public TransitionPart {
public:
    using Selector = void (Ref::*)(engine::Action* done);

    static TransitionCallFunc* create(Ref* target, Selector selector);
    void transit(Node* node, engine::Action* done) override;

private:
    RefPtr<Ref> target;
    Selector selector = nullptr;
};

}  // namespace Quorvane
