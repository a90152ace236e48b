#pragma once

#include "Classes/View/Dialog/DialogLayer.h"

// A common dialog with an animation above its message.
class AnimationDialogLayer : public DialogLayer {
public:
    static AnimationDialogLayer* showDialog(Node* animation, const std::string& message, DialogType type,
                                            const std::string& caption1, const std::string& caption2,
                                            const std::string& caption3, const Callback& callback,
                                            const Size& size, const engine::Color4B& color,
                                            const std::string& title, bool closeButtonVisible,
                                            Node* parent = nullptr);
    // One button, which cancels; it reports OK, the back key Cancel.
    static AnimationDialogLayer* showCancelDialog(Node* animation, const std::string& message,
                                                  const Callback& callback, const Size& size,
                                                  const engine::Color4B& color, const std::string& title,
                                                  bool closeButtonVisible, Node* parent = nullptr);

    bool init(Node* animation, const std::string& message, const Callback& callback);
    void setDialogSize(const Size& size) override;

private:
    Node* animation = nullptr;
};
