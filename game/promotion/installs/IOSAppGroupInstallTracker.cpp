#include "game/promotion/installs/IOSAppGroupInstallTracker.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/json/Json.h"

IOSAppGroupInstallTracker::IOSAppGroupInstallTracker(std::string group) : _group(std::move(group)) {
    if (Device::Current().platform == "Android") throw std::logic_error("You should never be here");
    if (Files::IsPlainName(_group)) _path = Files::Join(Files::AppFiles(), _group);
}

std::optional<CrossPromoData> IOSAppGroupInstallTracker::TryLoadData() const {
    try {
        if (_path.empty())
            Log::Error("Container url for " + _group +
                       " is null or empty! check if you have enabled the app group in xcode.");
        else if (const std::string file = Files::Join(_path, FileName); Files::FileExists(file))
            return Json::Read<CrossPromoData>(Files::ReadText(file));
    } catch (const std::exception& error) {
        Log::Error(error.what());
    }
    return std::nullopt;
}

void IOSAppGroupInstallTracker::SaveData(const CrossPromoData& data) const {
    if (_path.empty()) return;
    try {
        Files::CreateFolder(_path);
        Files::Replace(Files::Join(_path, FileName), Json::Write(data));
    } catch (const std::exception& error) {
        Log::Error(error.what());
    }
}

Task<> IOSAppGroupInstallTracker::AddInstallTrackEntry(InstallTrackEntry entry) {
    CrossPromoData data = TryLoadData().value_or(CrossPromoData());
    data.Entries.push_back(std::move(entry));
    SaveData(data);
    co_return;
}

Task<std::optional<InstallTrackEntry>> IOSAppGroupInstallTracker::TryGetInstallTrackEntry() {
    CrossPromoData data = TryLoadData().value_or(CrossPromoData());
    const bool hadOldOnes = data.RemoveOldEntries();
    std::optional<InstallTrackEntry> result;
    if (const InstallTrackEntry* entry = data.TryGet(Device::Current().app)) {
        result = *entry;
        data.Remove(*entry);
    }
    if (result || hadOldOnes) SaveData(data);
    co_return result;
}
