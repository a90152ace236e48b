#pragma once

#include "Classes/View/Title/StartUpFlow.h"
#include "Classes/View/Title/TitleView.h"

class BattleInformationModel;

// Who plays for the first time: language, terms, a player of his own, downloads, the story, the first battle.
class TitleView::TutorialLoginFlow : public StartUpFlow, Drelm::Framework::UI::IUILayerDelegate {
public:
    TutorialLoginFlow();
    ~TutorialLoginFlow() override;
    bool init(TitleView* title);
    void OnEventCallback(Node* node, const std::string& name) override;

private:
    static int firstState();
    void askForAgreement();
    void createPlayer();
    void logIn();
    void startDownloads();
    void reportProgress();
    void tellStory();
    void playScene(const char* timeline);
    void decreaseBgmVolume();
    void scan();
    void enterBattle();

    bool questsReady = false;
    RefPtr<BattleInformationModel> battle;
    Drelm::Framework::UI::UILayer* story = nullptr;
};
