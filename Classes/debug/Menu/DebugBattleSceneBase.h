#pragma once

#include "Classes/Battle/View/Resource/UILayerPool.h"
#include "Classes/debug/DebugSetting.h"
#include "Classes/debug/Menu/DebugOverlay.h"
#include "Classes/debug/Menu/IDebugBattleSceneBase.h"

#include <memory>
#include <type_traits>

class BattleInformationModel;

namespace Battle {

class BattleModel;

// A battle scene T with the developers' tools over it. Only the debug creator makes these.
template <class T>
class DebugBattleSceneBase : public T, public IDebugBattleSceneBase {
public:
    DebugBattleSceneBase() {
        UILayerPool::startAllPooling();
        DebugSetting::getInstance()->deleteBackup();  // the last battle's
    }
    ~DebugBattleSceneBase() override {
        // The next battle may have begun its own list already.
        if (BattleSceneBase::getInstance() == this) UILayerPool::destroyPoolingList();
    }

    void update(float seconds) override {
        T::update(seconds);
        if (!overlay) initDebugLayers();
        overlay->update();
    }

    DebugAttackLogLayer* getDebugAttackLogLayer() override {
        return overlay ? overlay->getAttackLog() : nullptr;
    }
    virtual void initDebugLayers() { overlay = std::make_unique<DebugOverlay>(*this, *this); }
    void showMainDebugLayer() override {
        if (overlay) overlay->showMainDebugLayer();
    }
    void enableDebugButton() override {
        if (overlay) overlay->enableDebugButton();
    }

private:
    std::unique_ptr<DebugOverlay> overlay;  // from the first frame on
};

// A battle of several players: a turn need not end.
template <class T>
class MultiDebugSceneBase : public DebugBattleSceneBase<T> {
protected:
    void updateInputTimeLimit(float seconds) override {
        if (DebugSetting::getInstance()->loadFlagData("InvalidationCountDown"))
            this->resetInputTimeLimit();
        else
            T::updateInputTimeLimit(seconds);
    }
};

}  // namespace Battle
