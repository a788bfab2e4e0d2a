#pragma once
#include <set>
#include "game/saving/slots/cloud/WebSlotController.h"

/// One slot on a slot server. It has to be owned by a `shared_ptr`: its unfinished tasks keep it.
class WebSlot : public ICloudSaveSlot, public std::enable_shared_from_this<WebSlot> {
public:
    /// One that the server has. Its blocks come with `LoadDataAsync`.
    WebSlot(std::shared_ptr<WebSlotController> controller, const WebSlotController::SlotData& record);
    WebSlot(std::shared_ptr<WebSlotController> controller, std::string name);  // a new, empty one

    const std::string& SlotName() const override { return name; }
    Date ModificationDate() const override { return modificationDate; }
    const SlotBlocks& Data() const override { return _data; }
    const std::string& ChangeTag() const override { return changeTag; }
    const std::string& URL() const { return _slotController->URL(); }
    const IWWWAuthorizer& Authorizer() const { return _slotController->Authorizer(); }

    bool TryGet(const std::string& key, Bytes& bytes) const;
    void Set(const std::string& key, const Bytes& bytes) override;
    void Delete(const std::string& key) override;

    Task<> LoadDataAsync(CancelToken token);
    Task<bool> SaveDataAsync() override;
    Task<> DeleteSelfAsync() override;
    std::string Account() const override { return _slotController->Account(); }

private:
    std::shared_ptr<WebSlotController> _slotController;
    std::string name, changeTag;
    Date modificationDate;
    SlotBlocks _data;
    std::set<std::string> _delete;  // sent with every upload, until the key is set again

    void TakeVersion(const WebSlotController::SlotData& record);
    Task<Bytes> DownloadSlotDataAsync(const std::string& key);
    Task<Bytes> UploadSlotDataAsync();
    Task<Bytes> DeleteSlotAsync();
};
