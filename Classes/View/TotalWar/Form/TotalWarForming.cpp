#include "Classes/View/TotalWar/Form/TotalWarForming.h"

// Stand-in: asks nothing and forms nothing.
void showTotalWarForming(Quorvane::ViewBase*, TotalWarAutoFormDialogType, const TotalWarFormingScope&,
                         std::function<void()>) {}
