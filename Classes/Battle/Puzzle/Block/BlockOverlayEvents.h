/*
 * Turns timeline events of breaking ice and virus layers into effects and sound for a panel. Each
 * helper points back to its core without owning it, while the core creates and keeps the helper.
 */
#pragma once

#include "Classes/Battle/Puzzle/Block/BlockCoreBase.h"
#include "libs/framework/UI/IUILayerDelegate.h"

// What the overlays of ice and virus report while they break.
class BlockCoreBase::FrozenCallBackHelper : public Drelm::Framework::UI::IUILayerDelegate {
public:
    explicit FrozenCallBackHelper(BlockCoreBase* core) : core(core) {}
    void OnEventCallback(Node* layer, const std::string& name) override;

private:
    BlockCoreBase* core;
};

class BlockCoreBase::VirusCallBackHelper : public Drelm::Framework::UI::IUILayerDelegate {
public:
    explicit VirusCallBackHelper(BlockCoreBase* core) : core(core) {}
    void OnEventCallback(Node* layer, const std::string& name) override;

private:
    BlockCoreBase* core;
};
