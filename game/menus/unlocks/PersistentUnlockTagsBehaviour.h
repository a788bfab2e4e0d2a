#pragma once
#include <map>
#include <memory>
#include <optional>
#include <set>
#include "engine/core/Date.h"
#include "engine/scene/Component.h"
#include "game/menus/unlocks/SmallFiles.h"

class ObjectUniqueTag;

/// Keeps unlocks across restarts and across the games on a device: a file for each open tag, in the shared folder
/// and in the app's own. An empty file means for good; otherwise it holds the time at which the tag closes again.
class PersistentUnlockTagsBehaviour : public Component {
public:
    static constexpr const char* StoreDirectoryName = "UnlockTagsBehaviour";
    static constexpr float CheckDelay = 10;  // seconds between two looks for expired unlocks

    static void AutoInitialize();
    static Ref<PersistentUnlockTagsBehaviour> Instance() { return _instance; }

    /// `duration` is in the ticks of `Date`; none: for good, which no later call shortens.
    void Unlock(ObjectUniqueTag& tag, std::optional<int64_t> duration = {});
    void Lock(ObjectUniqueTag& tag);

protected:
    void Wake() override;
    void Update() override;

private:
    using Expiry = std::optional<Date>;  // none: never

    static inline Ref<PersistentUnlockTagsBehaviour> _instance;
    std::set<std::string> _permUnlocked;
    std::map<std::string, Date> _tempUnlocked;
    float _checkTimer = CheckDelay;
    std::shared_ptr<IFileInterface> _localFileInterface;

    SmallFiles SharedFiles() const;
    SmallFiles LocalFiles() const;
    bool CheckFileInterfaceFiles(const std::string& guid, Expiry& expiry) const;
    void FileInterfaceWrite(const std::string& guid, Expiry expiry) const;
    void FileInterfaceDelete(const std::string& guid) const;
    void Remember(const std::string& guid, Expiry expiry);
    void Forget(const std::string& guid);

    void TagLoaded(ObjectUniqueTag* tag);
    void TagUnloaded(ObjectUniqueTag* tag);
    void CheckAllLoadedObjects();
    void ChangedFileInterface(IFileInterface* files);
    void CopyUnlockTagfToCoreApp(IFileInterface& files) const;
    void CheckOldTags();

    static void Describe(TypeBuilder<PersistentUnlockTagsBehaviour>& type);
    friend TypeAccess;
};
