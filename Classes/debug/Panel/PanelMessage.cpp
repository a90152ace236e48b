/*
 * Makes messages of the type that DebugPanelReceiver listens for and passes them to the battle, or
 * deletes them if there is none, so a caller mustn't use one after post().
 */
#include "Classes/debug/Panel/PanelMessage.h"

#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "libs/framework/Battle/Message.h"

Battle::Message* PanelMessage::create() {
    return new Battle::Message(Battle::MessageType::DebugBlocks);
}

void PanelMessage::post(Battle::Message* message) {
    if (auto* battle = Battle::BattleManager::getInstance())
        battle->PostMessage(message);
    else
        delete message;
}
