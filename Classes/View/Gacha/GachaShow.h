#pragma once

#include "Classes/Keeper/Gacha/GachaKeeper.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/Names.h"
#include "platform/engine/layout/LWFNode.h"

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

class ResponsiveUISpriteButton;

// A screen that brings what was drawn. It has the window for itself, and the back key rests. Whatever is
// missing or comes late, the show goes on: nobody may lose the sight of what he has paid for.
class GachaShow : public Quorvane::ViewBase, public Quorvane::HierarchicalScene::Delegate {
public:
    // The draw has suspended the notices, for they would tell the result before the show. They go on when the
    // last copy of this is gone.
    using Notices = std::shared_ptr<void>;
    static Notices takeNotices();

    // Hands over the movie, at once or as soon as its download has ended; null when it can't be had.
    static void createLWF(const std::string& path, const engine::LWFNode::TextureHandler& pictures,
                          const std::function<void(engine::LWFNode*)>& callback);

    void nodeActivated(bool returned) override;
    bool canBack() override { return false; }

protected:
    using Callback = std::function<void()>;

    // Takes the notices. False when nothing has been drawn: then there is no show.
    bool init(GachaKeeper* keeper);

    // Fetches what isn't there yet, and calls once, also when some of it can't be had.
    void preload(const std::vector<std::string>& movies, const std::vector<std::string>& pictures,
                 const Callback& done);
    std::string pathOf(const std::string& movie) const;  // "" for one that couldn't be had
    // A movie that was fetched, its sounds in place; null when there is none.
    engine::LWFNode* makeMovie(const std::string& file,
                               const engine::LWFNode::TextureHandler& pictures = nullptr);
    // Shows a movie in place of the last one, as high as the window. Calls once: at the event, at its end
    // when that has not come, or after a second when there is no movie. Null in that case.
    engine::LWFNode* playMovie(const std::string& file, const std::string& until, const Callback& done,
                               const engine::LWFNode::TextureHandler& pictures = nullptr);
    void removeMovie();
    // Calls once, in spite of what else ends the same step.
    void callAfter(float seconds, const Callback& done);

    // For a movie's event, or "".
    virtual std::string soundOf(const std::string& event) const;

    ResponsiveUISpriteButton* addSkipButton(float height, const Callback& act);
    static void setUsable(ResponsiveUISpriteButton* button, bool on);

    RefPtr<GachaKeeper> keeper;
    Notices notices;
    engine::LWFNode* movie = nullptr;  // the one on display

private:
    std::map<std::string, std::string> paths;  // of movies
};
