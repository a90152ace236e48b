/*
 * Puts an animation from a layout file on a node of fixed size and shows it in a dialog with a
 * cancel button. The dialog is returned so that the caller can change its message or close it.
 */
#include "Classes/View/Coop/RoomConnection.h"

#include "Classes/View/Dialog/AnimationDialogLayer.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"

AnimationDialogLayer* showRoomConnection(const std::string& message, Node* screen,
                                         const std::function<void()>& cancelled) {
    constexpr Size kAnimation(450, 180), kDialog(528, 530);
    constexpr engine::Color4B kVeil(255, 255, 255, 204);
    Node* place = Node::create();
    place->setContentSize(kAnimation);
    auto* walker = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
        "asset/interface/ui/duv_RoomCharaAnime.ccbi");
    // Without the animation the dialog still appears, with an empty place of the same size, and
    // can be cancelled as usual.
    if (walker) {
        walker->setPosition(Vec2(kAnimation) * 0.5f);
        place->addChild(walker);
    }
    return AnimationDialogLayer::showCancelDialog(
        place, message, engine::whileAlive(screen, [cancelled](auto*, auto) { cancelled(); }), kDialog, kVeil,
        "ZUZEV SYSTEM", false, screen);
}
