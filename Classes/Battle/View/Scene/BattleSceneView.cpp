// What a battle shows, and where.
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/View/Chat/BattleChat.h"
#include "Classes/Battle/View/Dialog/SettingLayer.h"
#include "Classes/Battle/View/Effect/BattleEffectLayer.h"
#include "Classes/Battle/View/Enemy/AreaLayer.h"
#include "Classes/Battle/View/Enemy/GroundLayer.h"
#include "Classes/Battle/View/Message/AnimationLayer.h"
#include "Classes/Battle/View/Message/PuzzleSkillCutinLayer.h"
#include "Classes/Battle/View/Party/BattleFooterLayer.h"
#include "Classes/Battle/View/Party/BattleHeaderLayer.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Scene/BattleLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/drawing/ClippingNode.h"
#include "platform/engine/drawing/Sprite.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Quorvane::Internal::DeviceWrapper;

namespace Battle {
namespace {

// Measures of the battle column in layout units. Board and footer together take 483 + 70 = 553
// above the bottom margin; the column is 640 wide and centred in wider windows.
constexpr float kBoardHeight = 483, kFooterHeight = 70, kBattleWidth = 640;

engine::ColorLayer* colorLayer(const engine::Color4B& color, Size size) {
    return engine::ColorLayer::create(color, size.width, size.height);
}

// Gives the x that leaves equal space on both sides of a node placed by its left edge: a node 640
// wide in a window of 768 gets 64. A node wider than the window gets a negative x and sticks out
// equally on both sides.
float centered(float width, Node* node) {
    return (width - node->getContentSize().width) / 2;
}

}  // namespace

// Creates the layers first and places them at the end. The z values decide what covers what, not
// the order of the calls. The progress steps 0 to 6 are reported between the pieces of work, all
// under the same loadingPhase.
void BattleSceneBase::initBattleView() {
    Size window = getContentSize();
    addChild(colorLayer({255, 255, 255, 255}, window), 0);
    battleLayer = BattleLayer::create(battleManager.get(), BattleNode::getInstance());
    addChild(battleLayer, 300);
    // The party layer belongs to the battle layer; the scene just keeps a pointer to it, so the
    // battle layer has to exist first.
    partyLayer = battleLayer->getPartyLayer();
    partyLayer->setSkipTapCallback([this] { requestSkip(); });
    headerLayer = engine::make<BattleHeaderLayer>();
    addChild(headerLayer, 400);
    onLoadingProgress(loadingPhase, 0);
    effectLayer = BattleEffectLayer::create();
    addChild(effectLayer, 600);
    onLoadingProgress(loadingPhase, 1);
    cutinLayer = engine::make<PuzzleSkillCutinLayer>();
    // The cut-in layer may be missing, and layoutBattleView tests for that too.
    if (cutinLayer) addChild(cutinLayer, 750);
    onLoadingProgress(loadingPhase, 2);
    animationLayer = AnimationLayer::create();
    addChild(animationLayer, 1200);
    setMessageSkipButtonLayer();
    initPuzzleLayer();
    onLoadingProgress(loadingPhase, 3);

    expansionLayer = addButtons("asset/interface/ui/duv_PuzzleLayer_Expansion_Button.ccbi",
                                {"PuzzleLayerExpansionButton"}, 850);
    // Starts out of sight and in its closed state. The layer is null if its layout couldn't be
    // read.
    if (expansionLayer) {
        expansionLayer->setVisible(false);
        expansionLayer->playTimeline("close");
    }
    setPuzzleLayerExpansionVisible(false);
    settingsLayer = addButtons("asset/interface/ui/duv_Setting_Cooperation_Button.ccbi",
                               {"SettingButton", "CooperationButton"}, 850);
    SettingLayer::setAvailable(true);
    // The speed button exists only in battles that aren't cooperative, and once the tutorial is
    // done. Without a stored speed the battle runs at 1.
    if (!BattleNode::getInstance()->isCooperative() && My::player()->isTutorialCompleted()) {
        speedLayer = addButtons("View/AutoPlay_2x_speed.ccbi", {"btn_BattleSpeed"}, 850);
        setBattleSpeed(false, engine::SettingsStore::getFloat("BATTLE_SPEED", 1));
    }
    attributeChart = engine::Sprite::create("Battle/ico_AttributeGraphics.png");
    addChild(attributeChart, 850);
    logButtonLayer = addButtons("asset/interface/ui/duv_MessageLogButton.ccbi", {"LogButton"}, 1150);
    initCooperationButton();
    initFooterLayer();
    // Fills the strip under the footer, which layoutBattleView lifts by the same margin. Without a
    // margin there is nothing to fill.
    if (float margin = DeviceWrapper::getMarginBottom(); margin > 0) {
        addChild(colorLayer({31, 31, 31, 255}, Size(window.width, margin)), 400);
    }
    onLoadingProgress(loadingPhase, 4);
    // Has to come after all the creation above: it uses the board, its cover, the footer, the
    // header, the chart and the message skip layer without testing them for null.
    layoutBattleView();
    onLoadingProgress(loadingPhase, 5);
    chat = std::make_unique<BattleChat>(*this);
    chat->setChatItems();
    chat->setStampChatItems();
    chatButtonDeactivate();
    onLoadingProgress(loadingPhase, 6);
    refreshHiddenObjects();
}

// Returns null if the layout can't be read, and then adds nothing to the scene. Whoever keeps the
// result has to test it before use. The scene itself becomes the delegate of the layer and of each
// named button.
UILayer* BattleSceneBase::addButtons(const char* layout, std::initializer_list<const char*> buttons, int z) {
    auto* layer = CCBManager::getInstance()->readFile<UILayer>(layout);
    if (!layer) return nullptr;  // logged
    for (const char* button : buttons) layer->AddInputDelegate(button, this);
    layer->AddDelegate(this);
    addChild(layer, z);
    return layer;
}

void BattleSceneBase::initPuzzleLayer() {
    Size window = getContentSize();
    float top = kBoardHeight + kFooterHeight + DeviceWrapper::getMarginBottom();
    // What rises above the footer and the board isn't drawn: with a bottom margin of 34 the cut is
    // at 587. Sideways the clip leaves room, from -640 to 1280.
    boardClip = engine::ClippingRectangleNode::create(Rect(-kBattleWidth, 0, 3 * kBattleWidth, top));
    puzzleLayer = createBoard();
    // The board takes no touches until it is switched on elsewhere.
    puzzleLayer->setTouchEnabled(false);
    // While a finger is on the board the skip button is off. Lifting it brings the button back,
    // unless the board is bursting; enableSkipButton checks that.
    puzzleLayer->setTouchBeganCallback([this] { disableSkipButton(); });
    puzzleLayer->setTouchEndedCallback([this] { enableSkipButton(); });
    constexpr engine::Color4B kFrame(48, 60, 101, 255);  // the board's frame, where the window is wider
    // 99, 100 and 101 count only inside the clip, which itself lies at 100 in the scene. So the
    // frame, the board and its cover all stay below the battle layer at 300.
    boardClip->addChild(colorLayer(kFrame, Size(window.width, top)), 99);
    boardClip->addChild(puzzleLayer, 100);
    boardCover = colorLayer({0, 0, 0, 100}, window);
    boardClip->addChild(boardCover, 101);
    // A child of the scene and not of the clip, so it can be seen above the clip's upper edge. At
    // 451 it also covers the header and the footer at 400.
    expansionTop = engine::Sprite::create("Battle/bgi_PuzzleLayer_Expansion_toptub.png");
    expansionTop->setVisible(false);
    addChild(expansionTop, 451);
    addChild(boardClip, 100);
}

PuzzleLayer* BattleSceneBase::createBoard() {
    return PuzzleLayer::createForBattle();
}

void BattleSceneBase::initFooterLayer() {
    footerLayer = BattleFooterLayer::create();
    footerLayer->setCallbackChatOpenButton([this] { chatWindowOpen(); });
    addChild(footerLayer, 400);
}

// The list is empty before the battle layer exists. Later an entry can still be null, as
// settingsLayer is when its layout couldn't be read.
HideableObjects BattleSceneBase::getHideableObjects() const {
    if (!battleLayer) return {};
    return {battleLayer->getAreaLayer(),
            partyLayer,
            battleLayer->getGroundLayer()->getBattleFieldDisk(),
            attributeChart,
            headerLayer,
            settingsLayer};
}

// Stacks from the bottom up: margin, footer, board; the battle layer gets the height that is left.
// In a window of 768 by 1136 without margins, left is 64, right is 704, boardTop is 553 and the
// battle layer is 583 high.
void BattleSceneBase::layoutBattleView() {
    float width = getContentSize().width, height = getContentSize().height;
    float below = DeviceWrapper::getMarginBottom(), above = height - DeviceWrapper::getMarginTop();
    float left = (width - kBattleWidth) / 2, right = left + kBattleWidth;

    puzzleLayer->setPosition(centered(width, puzzleLayer), below + kFooterHeight);
    if (cutinLayer) cutinLayer->setPosition(centered(width, cutinLayer), below + kFooterHeight);
    boardCover->setPosition(centered(width, boardCover), below);
    // Reads the position of the board, so the board must have been placed before.
    expansionTop->setPosition(puzzleLayer->getPositionX() + puzzleLayer->getContentSize().width / 2, 0);
    footerLayer->setPosition(left, below);
    float boardTop = below + kFooterHeight + kBoardHeight;
    // The size is set first, so that the children are arranged within the new height.
    battleLayer->setContentSize(Size(kBattleWidth, above - boardTop));
    battleLayer->adjustChildrenLayout();
    battleLayer->setPosition(left, boardTop);
    headerLayer->setPosition(left, above - headerLayer->getContentSize().height);
    // Its lower edge is the top of the board, which keeps touches on the board out of it.
    messageSkipLayer->setPosition(0, boardTop);

    // The buttons on the right go down from here. With a window height of 1136 and no margin,
    // settings are at 1066, speed at 1026 and expansion at 956; without a speed button, expansion
    // moves up to 1026.
    Vec2 place(right - 40, above - 70);
    if (settingsLayer) settingsLayer->setPosition(place);
    place.y -= 40;
    if (speedLayer) {
        speedLayer->setPosition(place);
        place.y -= 70;
    }
    if (expansionLayer) expansionLayer->setPosition(place);

    // On the left, one below the other
    Size chart = attributeChart->getContentSize();
    // The header must have its place by now, as the left column hangs from its lower edge.
    const float top = headerLayer->getPositionY();
    attributeChart->setPosition(left + chart.width / 2 + 20, top - chart.height / 2);
    if (logButtonLayer) {
        Size button = logButtonLayer->getContentSize();
        // Half heights are used because both are placed by their middles. With top at 1000, a
        // chart 100 high and a button 60 high, the chart is at 950 and the button at 850, which
        // leaves a gap of 20.
        logButtonLayer->setPosition(left + button.width / 2 + 20,
                                    top - chart.height - button.height / 2 - 20);
    }
}

}  // namespace Battle
