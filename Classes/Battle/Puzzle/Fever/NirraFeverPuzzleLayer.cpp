/*
 * Puts the collaboration's stage behind the falling panels and ties it to the battle. A message in
 * the FeverStart state starts the stage's opening, and the event named "start" sends the answer
 * that lets the fever go on. Tapping a panel adds a rated score, a voice and a floor light before
 * the usual burst. Panels also fall differently: each keeps its starting x in its tag, and
 * fallingX spreads the panels from the middle towards those lanes.
 */
#include "Classes/Battle/Puzzle/Fever/NirraFeverPuzzleLayer.h"

#include "Classes/Battle/Common/Damage/FeverMessage.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "Classes/Battle/Puzzle/Burst/BurstControllerBase.h"
#include "Classes/Battle/Puzzle/Fever/FeverBlockManager.h"
#include "Classes/Battle/View/Scene/BattleLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/effect/ParticleSystem.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>

using Battle::BattleManager;
using Battle::BattleSceneBase;
using Battle::State;
using engine::Sprite;
using UILayer = Drelm::Framework::UI::UILayer;
namespace MessageType = Battle::MessageType;

namespace {

constexpr float kDesignWidth = 640, kWideScreen = 900;
constexpr float kBottom = -70;
constexpr int kStageZ = 200, kEffectZ = 600;
constexpr float kFanHeight = 700, kFanStart = 100;  // points

UILayer* readLayer(const char* file) {
    return Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(file);
}

float cross(Vec2 a, Vec2 b) {
    return a.x * b.y - a.y * b.x;
}

}  // namespace

NirraFeverPuzzleLayer* NirraFeverPuzzleLayer::create(int feverChangeUnitId) {
    // The sheets are loaded before init() runs, so their frames are there for whatever it and the
    // later waves create.
    for (const char* sheet : {"red", "green", "blue", "yellow", "pink", "bomb"}) {
        engine::SpriteFrameCache::getInstance()->addSpriteFramesWithFile(std::string("Battle/panel_hm_") +
                                                                         sheet + ".plist");
    }
    auto board = RefPtr<NirraFeverPuzzleLayer>::adopt(new NirraFeverPuzzleLayer(feverChangeUnitId));
    // The RefPtr owns the board here, so a failed init() releases it on return.
    if (!board->init()) return nullptr;
    return engine::pooled(board);
}

void NirraFeverPuzzleLayer::initBackGround() {
    auto add = [this](const char* file, Vec2 anchor, float x, int z) {
        auto* picture = Sprite::create(file);
        picture->setAnchorPoint(anchor);
        picture->setPosition(x, kBottom);
        addChild(picture, z);
        return picture;
    };
    const float middle = getContentSize().width / 2;
    // The stage picture's half width places the walls: the left wall ends where the picture
    // begins, and the right one starts where it ends.
    const float half = add("Battle/bgi_PuzzleStage.png", {0.5f, 0}, middle, 100)->getContentSize().width / 2;
    add("Battle/bgi_SideWall.png", {1, 0}, middle - half, 101);
    add("Battle/bgi_SideWall.png", {0, 0}, middle + half, 101);
    // At 300 the footer covers the stage layer at 200, which in turn covers the pictures at 100
    // and 101. Panels are added at 500, over all of them.
    footer = add("Battle/bgi_FooterRound.png", {0.5f, 0}, middle, 300);
}

void NirraFeverPuzzleLayer::initFeverBackground() {
    stage = readLayer("asset/interface/battle/CCBELM_0119_FeverFXFeverBG_vx22.ccbi");
    if (!stage) return;
    const float width = engine::Director::getInstance()->getWinSize().width;
    // Centres a layer that starts at the screen's left edge on a board 640 wide: a window of 900
    // gives -130.
    stage->setPosition(-(width - kDesignWidth) / 2, stage->getPositionY() + kBottom);
    stage->AddDelegate(this);
    // Hidden until onMessage starts the opening.
    stage->setVisible(false);
    stage->setTimelineEndCallback([stage = stage](const std::string& name) {
        // Other timelines end without a follow-up; this one goes on as the solo or the multiplayer
        // loop. Having no battle counts as solo.
        if (name != "2_loop") return;
        Battle::BattleNode* battle = Battle::BattleNode::getInstance();
        BattleSceneBase* scene = BattleSceneBase::getInstance();
        const bool isAlone = !battle || !battle->isCooperative() || (scene && scene->isSinglePlayStyle());
        stage->playTimeline(isAlone ? "2_loop_solo" : "2_loop_multi");
    });
    addChild(stage, kStageZ);
    if (Node* picture = stage->GetUIComponent("BG"); picture && width > kWideScreen) {
        // Only windows wider than 900 need this: 1080 scales the picture by 1.2.
        picture->setScale(width / kWideScreen);
    }
    addStageParts();
}

void NirraFeverPuzzleLayer::addStageParts() {
    if (auto* character = stage->GetUIComponentAtAll<Sprite>("character")) {
        Battle::PartyNode* party = Battle::PartyNode::ofBattle();
        Battle::UnitNode* owner = party ? party->getFeverOwner() : nullptr;
        // A given unit comes first, then the fever's owner; 0 is left if there is neither.
        const int unit = feverChangeUnitId >= 1 ? feverChangeUnitId : owner ? owner->getUnitId() : 0;
        character->setTexture(ImageStore::getUnitFeverImage(unit));
    }
    UILayer* lights = readLayer("asset/interface/battle/CCBELM_0119_FeverFXFeverBG_vx18_TouchLight.ccbi");
    Node* anchor = stage->GetUIComponentAtAll("TouchLightAnchor");
    if (lights && anchor) {
        // The tilt lays the lights down as a floor, which is why isHit works with projected
        // corners.
        if (Node* base = lights->GetUIComponentAtAll("TouchLightBase")) base->setRotation3D(-46, 0, 0);
        anchor->addChild(lights);
        for (std::size_t i = 0; i < touchLights.size(); ++i) {
            // The node names count from 1, the array from 0.
            touchLights[i] = lights->GetUIComponentAtAll("TouchLight" + std::to_string(i + 1));
        }
    }
    if (Node* place = stage->GetUIComponentAtAll("particleAnchor")) {
        place->addChild(
            engine::ParticleSystem::create("asset/images/battle/vx18_fever/pfx_fever_vx18.plist"));
    }
    excellentArea = stage->GetUIComponentAtAll("ExcellentArea");
    coolArea = stage->GetUIComponentAtAll("CoolArea");
}

void NirraFeverPuzzleLayer::registBattleState() {
    // The base registers the Fever and FeverEnd handlers; this board adds one for FeverStart.
    FeverPuzzleLayer::registBattleState();
    BattleManager* battle = BattleManager::getInstance();
    if (!battle) return;
    battle->GetState(Battle::StateId::FeverStart)
        ->SetDelegatorM(State::PhaseMessage, this, &NirraFeverPuzzleLayer::onMessage);
}

void NirraFeverPuzzleLayer::onMessage(Message* message) {
    if (message->GetType() != MessageType::CollaborationFeverEffect) return;
    // A layer that is absent or has no opening can't send the event itself, so it is raised by
    // hand.
    if (!stage || !stage->hasTimeline("1_start")) {
        // The fever waits for this answer.
        OnEventCallback(nullptr, "start");
        return;
    }
    stage->setVisible(true);
    stage->playTimeline("1_start");
}

void NirraFeverPuzzleLayer::OnEventCallback(Node* layer, const std::string& name) {
    FeverPuzzleLayer::OnEventCallback(layer, name);
    BattleSceneBase* scene = BattleSceneBase::getInstance();
    Battle::BattleLayer* enemies = scene ? scene->getBattleLayer() : nullptr;
    // The enemies disappear at "appear" and return at "close"; other events leave them as they
    // are.
    if (enemies && (name == "appear" || name == "close")) enemies->setVisible(name == "close");
    BattleManager* battle = BattleManager::getInstance();
    if (battle && name == "start") battle->PostMessage(new Message(MessageType::CollaborationFeverBoard));
}

void NirraFeverPuzzleLayer::onFeverEnd() {
    FeverPuzzleLayer::onFeverEnd();
    if (stage) stage->playTimeline("2_end");
}

bool NirraFeverPuzzleLayer::onTouchBegan(Touch* touch, Event*) {
    if (!currentController->isBurstFinished()) return false;
    const Vec2 point = convertToNodeSpace(touch->getLocation());
    if (point.x > getContentSize().width || point.y > getContentSize().height) return false;
    // A miss is still accepted as a touch, but shows no effect and starts no burst.
    if (!touchPanel(point)) return true;
    showTapEffect(touch);
    startBurst(heldBlock);
    heldBlock = nullptr;
    return true;
}

void NirraFeverPuzzleLayer::showTapEffect(Touch* touch) {
    const Vec2 world = touch->getLocation();
    auto show = [&](const char* file) {
        UILayer* effect = readLayer(file);
        // Gives null back, so the caller must check the score layer before using it.
        if (!effect) return effect;
        effect->setRemoveByComplete(true);
        effect->setPosition(convertToNodeSpace(world));
        addChild(effect, kEffectZ);
        return effect;
    };
    show("asset/interface/battle/CCBELM_0118_FeverFXFeverHit_vx18.ccbi");
    UILayer* score = show("asset/interface/battle/CCBELM_0118_FeverFXFeverHitScore_vx18.ccbi");

    auto isIn = [&](Node* area) {
        // A bounding box is in the parent's coordinates, so the touch is converted to that space
        // and not to the node's own. A missing area counts as not hit.
        return area && area->getBoundingBox().containsPoint(area->getParent()->convertToNodeSpace(world));
    };
    // The order decides where the areas overlap: excellent wins over cool, and good is what
    // remains.
    const std::string rating = isIn(excellentArea) ? "excellent" : isIn(coolArea) ? "cool" : "good";
    const char* voice = rating == "excellent" ? "Tessarune_NIRRA_036"
                        : rating == "cool"    ? "Tessarune_NIRRA_035"
                                              : "Tessarune_NIRRA_034";
    for (const char* name : {"excellent", "cool", "good"}) {
        Node* word = score ? score->GetUIComponentAtAll(name) : nullptr;
        if (!word) continue;
        word->setVisible(rating == name);
        if (rating != name) continue;
        const float half = word->getContentSize().width / 2, width = getContentSize().width;
        // Keeps the whole word on the board: with a width of 640 and a half width of 100, x stays
        // within 100 to 540. The inner max covers a word wider than the board, where the upper
        // bound would fall below the lower one and std::clamp would be undefined.
        score->setPositionX(std::clamp(score->getPositionX(), half, std::max(half, width - half)));
    }
    Quorvane::AudioManager::getInstance()->playEffect(voice, 1, false, 1, false, 1, nullptr, false);

    for (Node* light : touchLights) {
        if (!light || !isHit(light, world)) continue;
        // A light still fading from an earlier tap starts again from full brightness.
        light->stopAllActions();
        light->runAction(engine::Sequence::create(engine::FadeIn::create(0), engine::Show::create(),
                                                  engine::FadeOut::create(0.5f), engine::Hide::create()));
        // One tap lights a single lamp, the first in order that contains it.
        break;
    }
}

// The lights lie on a floor that is seen from the side, so a box in their own space wouldn't do.
bool NirraFeverPuzzleLayer::isHit(Node* node, Vec2 point) {
    const Size size = node->getContentSize();
    const Vec2 corners[] = {node->convertToWorldSpace({0, 0}), node->convertToWorldSpace({0, size.height}),
                            node->convertToWorldSpace({size.width, size.height}),
                            node->convertToWorldSpace({size.width, 0})};
    for (std::size_t i = 0; i < 4; ++i) {
        const Vec2 from = corners[i], to = corners[(i + 1) % 4];
        if (cross(to - from, from - point) < 0) return false;
    }
    return true;
}

Battle::BlockData NirraFeverPuzzleLayer::makeRingRecord(FeverBlockType) {
    // The kind is not needed: makeGroup sets place, colour and block value on the record
    // afterwards.
    return blockManager->generateRandomBlockData(BlockType::Fever);
}

void NirraFeverPuzzleLayer::onPanelMade(Block* panel) {
    // Taken right after creation, before the panel has fallen, so the tag is its lane in whole
    // points.
    panel->setTag(static_cast<int>(panel->getPositionX()));
}

float NirraFeverPuzzleLayer::fallingX(const Block* panel, float y) const {
    const auto lane = static_cast<float>(panel->getTag());
    const float middle = getContentSize().width / 2;
    // The distance from the middle grows as y drops, from nothing at 700 to the whole way at 0.
    const float way = (lane - middle) * (kFanHeight - y) / kFanHeight;
    // The extra 100 points let a panel reach its lane early, and max or min then holds it there.
    // With the middle at 320 and a lane of 120, x is about 191 at a height of 600 and 120 from 350
    // downwards. Lanes within 100 of the middle fall straight.
    return lane < middle ? std::max(lane, middle + way - kFanStart)
                         : std::min(lane, middle + way + kFanStart);
}
