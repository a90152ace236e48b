#pragma once

#include "Classes/View/Dialog/DialogLayer.h"

class ThumbnailViewModel;

// Offers to clear a stage of a board anew: who waits there, what it costs, and whose hands it frees.
class TraversalResetDialog : public DialogLayer {
public:
    using Units = Vector<ThumbnailViewModel*>;
    using Answered = std::function<void(ButtonID button)>;  // OK: yes

    // `showUsedNote`: the player has tapped somebody who can't come until then.
    static TraversalResetDialog* showDialog(ThumbnailViewModel* stage, Units units,
                                            const std::string& message, bool showUsedNote,
                                            const Answered& answered);
    bool init(ThumbnailViewModel* stage, const Units& units, const std::string& message, bool showUsedNote,
              const Answered& answered);
};
