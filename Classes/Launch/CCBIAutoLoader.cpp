/*
 * Pairs class names, as layout files write them, with loaders that build the matching nodes. Each
 * alias binds a node class to the base loader it builds on: NodeLoader, LayerLoader or one of the
 * loaders for downloaded images. Init then hands one new loader per name to the shared CCBManager.
 * It must run before the first layout that uses one of these names is read; the launch calls it
 * before the splash scene is made.
 */
#include "Classes/Launch/CCBIAutoLoader.h"

#include "Classes/View/Home/MyPageBanners.h"
#include "Classes/View/Quest/Stage/EventStageListView.h"
#include "Classes/View/Result/BattleResultSummaryView.h"
#include "Classes/View/Team/Picker/PartyMemberItem.h"
#include "Classes/View/TotalWar/Corps/TotalWarCorpsMemberItem.h"
#include "Classes/View/Unit/Detail/HabitatsPanel.h"
#include "Classes/View/Widget/Button/ResponsiveUINodeButton.h"
#include "Classes/View/Widget/Button/ResponsiveUISpriteButton.h"
#include "Classes/View/Widget/Button/UnitTab.h"
#include "Classes/View/Widget/Panel/MaterialUnitPanel.h"
#include "Classes/View/Widget/Panel/MaterialUnitPanel10.h"
#include "Classes/View/Widget/Thumbnail/AppleIcon.h"
#include "Classes/View/Widget/Thumbnail/BugIcon.h"
#include "Classes/View/Widget/Thumbnail/IndicateStatusSwitcher.h"
#include "Classes/View/Widget/Thumbnail/ItemThumbnail.h"
#include "Classes/View/Widget/Thumbnail/PotentialIcon.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/View/Widget/Thumbnail/ThumbnailSimple.h"
#include "Classes/View/Widget/Thumbnail/WeaponThumbnail.h"
#include "Classes/View/Widget/Thumbnail/WeaponThumbnailSmall.h"
#include "libs/Quorvane/View/AsyncSprite.h"
#include "libs/Quorvane/View/Text/MarqueeLabel.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "libs/framework/CCBI/CCAddSprite.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/CCBI/CCCameraNode.h"
#include "libs/framework/CCBI/CCDownloadedImageLoader.h"
#include "libs/framework/CCBI/CCParticleSystemQuadForCCB.h"
#include "libs/framework/CCBI/LoaderFor.h"
#include "libs/framework/UI/UILayer.h"

namespace Drelm::Framework::CCBI {

namespace {

using CCDownloadedImageLoader::CCDownloadedImageParticleSystemQuadLoader;
using CCDownloadedImageLoader::CCDownloadedImageSpriteLoader;
using engine::LayerLoader;
using engine::NodeLoader;

// The framework's nodes.
using CCAddSpriteLoader = CreatingLoaderFor<CCDownloadedImageSpriteLoader, CCAddSprite>;
using CCCameraNodeLoader = CreatingLoaderFor<NodeLoader, CCCameraNode>;
using CCParticleSystemQuadForCCBLoader =
    CreatingLoaderFor<CCDownloadedImageParticleSystemQuadLoader, CCParticleSystemQuadForCCB>;
using UILayerLoader = LoaderFor<LayerLoader, UI::UILayer>;
using UISpriteButtonLoader = LoaderFor<CCDownloadedImageSpriteLoader, UI::Component::UISpriteButton>;
using MarqueeLabelLoader = CreatingLoaderFor<NodeLoader, Quorvane::MarqueeLabel>;
using MultiColorLabelLoader = LoaderFor<NodeLoader, Quorvane::MultiColorLabel>;
using AsyncSpriteLoader = CreatingLoaderFor<CCDownloadedImageSpriteLoader, Quorvane::AsyncSprite>;

// The game's own.
using AppleIconLoader = CreatingLoaderFor<NodeLoader, AppleIcon>;
using BannerStageLoader = CreatingLoaderFor<LayerLoader, MyPageView::Banners>;
using BattleQuestResultItemLoader =
    CreatingLoaderFor<LayerLoader, BattleResultSummaryView::BattleQuestResultItem>;
using BugIconLoader = CreatingLoaderFor<NodeLoader, BugIcon>;
using EventStageHeaderLoader = CreatingLoaderFor<LayerLoader, EventStageListView::EventStageHeader>;
using IndicateStatusSwitcherLoader = CreatingLoaderFor<NodeLoader, IndicateStatusSwitcher>;
using ItemThumbnailLoader = CreatingLoaderFor<LayerLoader, ItemThumbnail>;
using MaterialUnitPanelLoader = CreatingLoaderFor<LayerLoader, MaterialUnitPanel>;
using MaterialUnitPanel10Loader = CreatingLoaderFor<LayerLoader, MaterialUnitPanel10>;
using PartyMemberItemLoader = CreatingLoaderFor<LayerLoader, TeamPickerView::PartyMemberItem>;
using PotentialIconLoader = CreatingLoaderFor<NodeLoader, PotentialIcon>;
using ResponsiveUINodeButtonLoader = LoaderFor<NodeLoader, ResponsiveUINodeButton>;
using ResponsiveUISpriteButtonLoader = LoaderFor<CCDownloadedImageSpriteLoader, ResponsiveUISpriteButton>;
using ThumbnailLoader = CreatingLoaderFor<LayerLoader, Thumbnail>;
using ThumbnailSimpleLoader = CreatingLoaderFor<LayerLoader, ThumbnailSimple>;
using UnitHabitatsLoader = CreatingLoaderFor<NodeLoader, UnitDetailView::HabitatsPanel>;
using UnitTabLoader = CreatingLoaderFor<NodeLoader, UnitTab>;
using WeaponThumbnailLoader = CreatingLoaderFor<LayerLoader, WeaponThumbnail>;
using WeaponThumbnailSmallLoader = CreatingLoaderFor<LayerLoader, WeaponThumbnailSmall>;

// The loader type is given explicitly and only the name is an argument, so a call reads as a pair.
// Nothing checks that the two belong together: a wrong name compiles and shows only when a layout
// asks for it.
template <class Loader>
void add(const char* className) {
    // The loader is made here with new, and adopt takes over that first reference, so no release
    // is needed.
    CCBManager::getInstance()->addLoader(className, RefPtr<Loader>::adopt(new Loader));
}

}  // namespace

// The names are plain strings shared with the layout files. Renaming a C++ class leaves them as
// they are, while changing a string needs the same change in the layouts.
void CCBIAutoLoader::Init() {
    add<CCAddSpriteLoader>("CCAddSprite");
    add<CCParticleSystemQuadForCCBLoader>("CCParticleSystemQuadForCCB");
    add<CCCameraNodeLoader>("CCCameraNode");
    add<UILayerLoader>("UILayer");
    // This loader comes ready-made from an included header and needs no alias above.
    add<CCLocalizedSpriteLoader>("CCLocalizedSprite");
    add<MarqueeLabelLoader>("MarqueeLabel");
    add<MultiColorLabelLoader>("MultiColorLabel");
    add<AsyncSpriteLoader>("AsyncSprite");
    add<ThumbnailLoader>("Thumbnail");
    add<ThumbnailSimpleLoader>("ThumbnailSimple");
    // The layout name and the class differ here: BannerStage makes MyPageView::Banners.
    add<BannerStageLoader>("BannerStage");
    // UnitHabitats likewise makes the HabitatsPanel of UnitDetailView.
    add<UnitHabitatsLoader>("UnitHabitats");
    // The layout names leave out the word Panel: MaterialUnit makes a MaterialUnitPanel, and
    // MaterialUnit10 a MaterialUnitPanel10.
    add<MaterialUnitPanelLoader>("MaterialUnit");
    add<MaterialUnitPanel10Loader>("MaterialUnit10");
    add<EventStageHeaderLoader>("EventStageHeader");
    // The layout name carries only the inner class of TeamPickerView, so an inner class of the
    // same name elsewhere would need another one.
    add<PartyMemberItemLoader>("PartyMemberItem");
    add<BattleQuestResultItemLoader>("BattleQuestResultItem");
    add<BugIconLoader>("BugIcon");
    add<AppleIconLoader>("AppleIcon");
    add<PotentialIconLoader>("PotentialIcon");
    add<UnitTabLoader>("UnitTab");
    // Has no alias, but is built on NodeLoader like the other plain nodes.
    add<CreatingLoaderFor<NodeLoader, TotalWarCorpsMemberItem>>("TotalWarCorpsMemberItem");
    add<WeaponThumbnailLoader>("WeaponThumbnail");
    // The underscore belongs to the layout name; the class has none.
    add<WeaponThumbnailSmallLoader>("WeaponThumbnail_Small");
    add<ItemThumbnailLoader>("ItemThumbnail");
    add<IndicateStatusSwitcherLoader>("IndicateStatusSwitcher");
    // Buttons answer a press at once; only the last name gives a plain one.
    add<ResponsiveUINodeButtonLoader>("UINodeButton");
    // UISpriteButton in a layout gives a ResponsiveUISpriteButton, not the framework class of the
    // same name. A layout that wants that one must write NormalUISpriteButton.
    add<ResponsiveUISpriteButtonLoader>("UISpriteButton");
    add<UISpriteButtonLoader>("NormalUISpriteButton");
}

}  // namespace Drelm::Framework::CCBI
