#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// On the party: music of its own. An ability's takes over when its conditions come true.
class PlayBgmStatusNode : public StatusNodeBase {
public:
    explicit PlayBgmStatusNode(const char* type = "PlayBgmStatusNode") : StatusNodeBase(type) {}

    static bool isWanted();  // players can switch it off

    virtual std::string getBgm() const;  // its file
    virtual int getFadeMode() const { return number("type"); }
    virtual float getFadeTime() const { return real("val"); }
    void switchMusic();

    virtual bool isPlaying() const { return number("count") == 1; }
    virtual void startPlay() { GetModel()->SetValue("count", 1); }
    virtual void stopPlay() { GetModel()->SetValue("count", 0); }

    void onInvokeAbility(NodeBase* owner, int count) override;
    std::string getIconName() const override { return ""; }
};

}  // namespace Battle
