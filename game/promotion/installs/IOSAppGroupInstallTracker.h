#pragma once
#include "game/promotion/installs/CrossPromoData.h"
#include "game/promotion/installs/IInstallTracker.h"

/// For platforms on which a maker's apps share a folder: all notes lie in one file there.
class IOSAppGroupInstallTracker : public IInstallTracker {
public:
    static constexpr const char* FileName = "CrossPromotion.json";

    explicit IOSAppGroupInstallTracker(std::string group = "group.CrossPromotion");  // throws on Android

    Task<std::optional<InstallTrackEntry>> TryGetInstallTrackEntry() override;
    Task<> AddInstallTrackEntry(InstallTrackEntry entry) override;

    std::optional<CrossPromoData> TryLoadData() const;
    void SaveData(const CrossPromoData& data) const;

private:
    std::string _group;
    std::string _path;  // of the group's folder; empty when the platform knows no such group
};
