/*
 * Lets the player change the resolution of pictures, which means fetching them again. closed
 * compares the switch with the present choice, checks the storage for high resolution and asks for
 * confirmation with the download size. apply then stores the choice, deletes the old files, marks
 * them as not downloaded and starts the download behind a view of its own. When that view calls
 * back, the files that exist are marked as done.
 */
#include "Classes/View/Setting/SwitchResolutionDialogLayer.h"

#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Title/DownloadingView.h"
#include "Classes/View/Widget/Button/ToggleButton.h"
#include "Classes/models/Resource/DownloadResourceModel.h"
#include "Classes/models/Text/Formatter.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Resource/ResourceManager.h"
#include "libs/Quorvane/Storage/File.h"
#include "libs/Quorvane/Text/String.h"
#include "platform/engine/drawing/TextureCache.h"

#include <cstdio>

using Quorvane::ResourceManager;

namespace {

// Used for the storage check: 1000 pictures ask for 200,000,000 bytes.
constexpr long long kBytesPerPicture = 200000;  // about

std::vector<std::string> pathsOf(const engine::Vector<DownloadResourceModel*>& pictures) {
    std::vector<std::string> paths;
    for (const DownloadResourceModel* picture : pictures) paths.push_back(picture->getPath());
    return paths;
}

}  // namespace

bool SwitchResolutionDialogLayer::build(const engine::Color4B& background) {
    const Frame frame{
        "SwitchResolutionDialogLayer", "View/Menu_SwitchResolutionDialog.ccbi", Size(588, 420), {}, kUsual};
    if (!buildFrame(frame, background)) return false;
    resolution = addSwitch("ResolutionSwitch", DownloadResourceModel::shouldUseHighResolutionByDefault());
    return resolution;
}

void SwitchResolutionDialogLayer::closed(ButtonID button) {
    const bool high = resolution->isOn();
    if (button != OK || high == DownloadResourceModel::shouldUseHighResolutionByDefault()) return;
    const long long count =
        static_cast<long long>(DownloadResourceModel::getHighResolutionAvailables().size());
    // Going back to normal resolution skips this check.
    if (high &&
        Quorvane::Internal::DeviceWrapper::getDeviceAvailableStoregeSize() < count * kBytesPerPicture) {
        showOKDialog(text("NO_MORE_STORAGE_FOR_DOWNLOAD"), nullptr);
        return;
    }
    const std::string size = Formatter::toDownloadSize(
        static_cast<double>(high ? DownloadResourceModel::getHighResolutionDownloadSize()
                                 : DownloadResourceModel::getNormalResolutionDownloadSize()),
        Formatter::SizeUnit::KB);
    std::string message =
        Quorvane::String::format(size, text(high ? "CONFIRM_HIGH_RESOLUTION" : "CONFIRM_NORMAL_RESOLUTION"));
    // With 900 pictures and 1000 units, say, the question gets an added text about units left out.
    if (high && count < static_cast<long long>(UnitModel::getAllIds().size()))
        message = Quorvane::String::format(size, message + text("CANNOT_APPLY_ALL_UNIT"));
    // Holds no this, as this dialog is closing while the question is open; apply needs no
    // instance.
    showOKCancelDialog(message, [high](auto*, ButtonID answer) {
        if (answer == OK) apply(high);
    });
}

void SwitchResolutionDialogLayer::apply(bool high) {
    DownloadResourceModel::setUseHighResolutionByDefault(high);
    // Their addresses follow the choice.
    const auto pictures = DownloadResourceModel::getHighResolutionAvailables();
    Quorvane::DownloadFileList files;
    for (const DownloadResourceModel* picture : pictures) {
        files.push_back(Quorvane::DownloadFileModel::create(picture->getUrl(), picture->getPath(), "",
                                                            picture->getSize()));
        // The old file must go, or the check for existence at the end would take it for a fresh
        // one.
        std::remove(picture->getPath().c_str());
        // Otherwise the cache could go on giving out the old picture under the same path.
        engine::TextureCache::getInstance()->removeTextureForKey(picture->getPath());
    }
    DownloadResourceModel::makeUndownloaded(pathsOf(pictures));
    ResourceManager* downloads = ResourceManager::getInstance();
    downloads->stopBackground();
    downloads->startForeground(files);
    if (high) {
        // Just the change to high resolution is reported.
        BackgroundCommunicator::getInstance()->completeClientEvent("change_high_resolution", nullptr,
                                                                   [](int code) { showFailure(code); });
    }
    // What didn't arrive is fetched when it is needed.
    auto left = [files] {
        std::vector<std::string> fetched;
        for (const auto& file : files) {
            // Of 100 files with 97 on disk, 97 are marked and 3 stay undownloaded, as
            // makeUndownloaded left them.
            if (Quorvane::File::isExist(file->getPath())) fetched.push_back(file->getPath());
        }
        DownloadResourceModel::completeDownload(fetched);
    };
    // The callback holds its own copy of the list, since it can run after this function has
    // returned.
    DefaultTransition::replaceTo(DownloadingView::create(left), true, true, false);
}
