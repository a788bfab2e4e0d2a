#pragma once
#include <memory>
#include "game/promotion/installs/IInstallTracker.h"

class FileInterfaceConnection;

/// Leaves a note among this app's own shared files, and looks for its own in those of the maker's other apps.
class AndroidFileInterfaceInstallTracker : public IInstallTracker {
public:
    static constexpr const char* FolderName = "CrossPromoInstallTracker";
    static constexpr int CancelationTokenWaitMiliseconds = 15000;  // for the other apps to answer

    AndroidFileInterfaceInstallTracker();

    Task<std::optional<InstallTrackEntry>> TryGetInstallTrackEntry() override;
    Task<> AddInstallTrackEntry(InstallTrackEntry entry) override;

private:
    std::string _appIdentifier;
    Task<std::shared_ptr<FileInterfaceConnection>> _connectTask;
};
