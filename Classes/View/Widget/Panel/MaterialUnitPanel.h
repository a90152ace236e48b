#pragma once

#include "Classes/models/Unit/List/ThumbnailViewModel.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/base/WeakPtr.h"
#include "platform/engine/node/Layer.h"

#include <functional>
#include <string>
#include <vector>

namespace Drelm::Framework::UI {
class UILayer;
}
class Thumbnail;

// The five materials of an awakening, and what it costs. A filled place can be tapped and held like an empty
// one.
class MaterialUnitPanel : public engine::Layer, public Drelm::Framework::UI::IUIInputDelegate {
public:
    using Units = Vector<ThumbnailViewModel*>;

    static MaterialUnitPanel* create();
    bool init() override;
    void onEnter() override;

    // Places without a unit show their button, if asked for.
    virtual void setUnits(const Units& units, bool showEmptyButtons);
    void setUnits(const Units& units, const std::vector<int>& bugs, bool showEmptyButtons);
    void setUnits(const Vector<UnitModel*>& units, bool showEmptyButtons);
    void setUnits(const Vector<UnitModel*>& units, const std::vector<int>& bugs, bool showEmptyButtons);
    void setReservi(const Units& units);  // whether the player is told when a quest opens that has them
    void setUnitAttributes(const Units& units);
    void setCost(int cost);

    // Both get the place, from 0 on. The target isn't held.
    template <class T>
    void setTarget(T* target, void (T::*tap)(int), void (T::*press)(int)) {
        tapped = call(target, tap);
        pressed = call(target, press);
    }

    void OnTouchEnded(Touch* touch, Node* node) override;
    void OnPressed(Touch* touch, Node* node, int count) override;

protected:
    bool readLayout(const std::string& file);
    // The thumbnail lies on the button, whose face it replaces.
    static void fillSlot(Node* button, Node* face, Thumbnail* thumbnail, ThumbnailViewModel* unit,
                         bool showEmptyButton);
    static void tell(const std::function<void(int)>& handler, int place) {
        if (handler) handler(place);
    }

    Drelm::Framework::UI::UILayer* layout = nullptr;
    std::function<void(int)> tapped, pressed;

private:
    template <class T>
    static std::function<void(int)> call(T* target, void (T::*member)(int)) {
        if (!target || !member) return nullptr;
        return [alive = engine::WeakPtr<T>(target), member](int place) {
            if (alive) (alive.get()->*member)(place);
        };
    }
    void showBugs(const std::vector<int>& bugs);
};
