/*
 * Puts the ordinary unit thumbnail into a count sheet and keeps the sheet's two numbers in step
 * with the filling and clearing of the base class.
 */
#include "Classes/View/Widget/Thumbnail/MaterialThumbnail.h"

#include "Classes/View/Widget/Thumbnail/UnitPicture.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

using Drelm::Framework::CCBI::CCBManager;
using Quorvane::Number;

MaterialThumbnail* MaterialThumbnail::create(float width, float height) {
    return engine::make<MaterialThumbnail>(width, height);
}

bool MaterialThumbnail::init(float width, float height) {
    // Thumbnail::init() is passed over on purpose: it would add the thumbnail layout straight to
    // this node, while here it has to hang in the sheet's anchor.
    if (!ThumbnailSprite::init(width, height)) return false;
    if (sheet) sheet->removeFromParent();
    sheet = CCBManager::getInstance()->readFile<UILayer>("View/ThumbnailCountSheet.ccbi");
    auto* thumbnail = CCBManager::getInstance()->readFile<UILayer>("View/Thumbnail.ccbi");
    if (!sheet || !thumbnail) return false;
    sheet->setPosition(Vec2(width, height) * 0.5f);
    addChild(sheet);
    sheet->GetUIComponent("ThumbnailAnchor")->addChild(thumbnail);
    // The grey covers used here are those of the sheet, which takeParts() gets as its second
    // layout, so the inner ones stay hidden.
    thumbnail->setShown("grayout", false);
    thumbnail->setShown("deepGray", false);
    takeParts(thumbnail, sheet);
    clear();
    return true;
}

bool MaterialThumbnail::setImageFromFile(const std::string& file) {
    // A fixed size, since this node is as large as the sheet, 122 by 143 by default, and not as
    // the picture.
    showUnitPicture(image, file, Size(100, 100));
    return true;
}

void MaterialThumbnail::reset() {
    Thumbnail::reset();
    ThumbnailViewModel* model = getViewModel();
    if (!model) return;
    // Without a unit the base class calls empty(), which doesn't touch the counts, so they are set
    // to zero here.
    model->getUnit() ? showCounts(model->getUnit()->getCount(), model->getSelectedCount()) : showCounts(0, 0);
}

void MaterialThumbnail::clear() {
    Thumbnail::clear();
    showCounts(0, 0);
}

void MaterialThumbnail::showCounts(int count, int selected) {
    sheet->setText("count", Number::format(count, "x%d"));
    sheet->setShown("selected_count_group", selected > 0);
    sheet->setText("selected_count", Number::toString(selected));
}
