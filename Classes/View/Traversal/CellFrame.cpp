#include "Classes/View/Traversal/CellFrame.h"

#include "libs/framework/UI/UILayer.h"

void showCellFrame(Drelm::Framework::UI::UILayer* cell,
                   std::optional<TraversalAreaModel::TraversalLineType> board) {
    const int chosen = board ? static_cast<int>(*board) : -1;
    int size = 0;
    for (const char* frame : {"Flame3", "Flame4", "Flame5"}) cell->setShown(frame, size++ == chosen);
    if (Node* lock = cell->getOptionalComponent("Flame_Lock")) lock->setVisible(!board);
}
