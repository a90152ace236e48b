/*
 * Runs a battle from a JSON file as a scene with a line of text above it. open() prepares the
 * store and the player, reads the models, starts the battle scene and adds the label that say()
 * writes to. whenLeft() arranges for a fresh copy of the scene once the battle is left.
 */
#include "Classes/debug/ShowcaseBattle.h"

#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/debug/BattleEntry.h"
#include "Classes/debug/BattleFile.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"
#include "platform/engine/text/Label.h"

bool ShowcaseBattle::open(const std::string& name) {
    openBattleStore();
    My::player()->setTutorialProgress(0);  // beginners have battles of their own
    std::string problem;
    auto models = readBattleFile(engine::Files::assetsPath() + "battles/" + name + ".json", problem);
    // release() runs only if the file could be read, and from then on the models are no longer
    // owned here.
    if (!models || !SoloBattleScene::init(static_cast<Battle::BattleModel*>(models.release()))) return false;
    line = engine::Label::createWithSystemFont("", "", 22);
    line->setColor({255, 255, 255});
    line->enableOutline({0, 0, 0, 255}, 2);
    line->setPosition(320, 1074);
    addChild(line, 2000);
    loadResources(nullptr);
    return true;
}

void ShowcaseBattle::say(const std::string& text) {
    // The label is made in open(), so that has to have succeeded first.
    line->setString(text);
}

void ShowcaseBattle::whenLeft(engine::Scene* (*again)()) {
    BattleMediator::battleLeft = [again](auto*) {
        auto* director = engine::Director::getInstance();
        // Posted instead of done at once, so that the scene is not replaced in the middle of the
        // call that reports the leaving.
        director->getScheduler()->post([director, again] { director->replaceScene(again()); });
    };
}
