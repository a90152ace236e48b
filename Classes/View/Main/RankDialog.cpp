#include "Classes/View/Main/RankDialog.h"

#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/runtime/Device.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/View.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Quorvane::Number;

Header::RankDialog* Header::RankDialog::instance = nullptr;

void Header::RankDialog::show(Vec2 finger) {
    Header* header = getInstance();
    if (instance || !header) return;
    auto dialog = RefPtr<RankDialog>::adopt(new RankDialog);
    if (!dialog->init(finger)) return;
    instance = dialog;
    header->addChild(dialog);
    dialog->layout->setScale(0);
    dialog->layout->runAction(
        engine::Sequence::create(engine::DelayTime::create(0.1f), engine::ScaleTo::create(0.1f, 1)));
}

void Header::RankDialog::hide() {
    if (!instance) return;
    RankDialog* closing = instance;
    closing->layout->stopAllActions();
    closing->layout->runAction(engine::ScaleTo::create(0.1f, 0));
    closing->runAction(
        engine::Sequence::create(engine::DelayTime::create(0.1f), engine::RemoveSelf::create()));
}

// Also with a header that is replaced: else none would ever show again.
Header::RankDialog::~RankDialog() {
    if (instance == this) instance = nullptr;
}

bool Header::RankDialog::init(Vec2 finger) {
    layout = CCBManager::getInstance()->readFile<UILayer>("View/Mypage_RankItem.ccbi");
    if (!layout) return false;
    addChild(layout);
    const PlayerModel* player = My::player();
    const bool isHighest = player->getRank() >= PlayerModel::getRankMax();
    const int missing = std::max(0, player->getRankExperienceMax() - player->getRankExperience());
    layout->setText("rank", Number::toString(player->getRank()));
    layout->setText("current", isHighest ? "-" : Number::separate(player->getRankExperience()));
    layout->setText("next", isHighest ? "-" : Number::separate(missing));

    // A quarter of an inch from the finger, towards the middle of the screen.
    const engine::Director* director = engine::Director::getInstance();
    const Size window = director->getWinSize(), half = layout->getContentSize() / 2;
    const float away =
        static_cast<float>(engine::Device::getDPI()) * 0.25f / director->getView()->getScale() + half.width;
    const float x = finger.x <= window.width / 2 ? finger.x + away : finger.x - away;
    layout->ignoreAnchorPointForPosition(false);
    layout->setAnchorPoint(Vec2(0.5f, 0.5f));
    layout->setPosition(
        getInstance()->convertToNodeSpace(Vec2(std::clamp(x, half.width, window.width - half.width),
                                               std::min(finger.y, window.height - half.height))));
    return true;
}
