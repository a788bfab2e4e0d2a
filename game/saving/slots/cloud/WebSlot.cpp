#include "game/saving/slots/cloud/WebSlot.h"

WebSlot::WebSlot(std::shared_ptr<WebSlotController> controller, const WebSlotController::SlotData& record)
    : _slotController(std::move(controller)), name(record.SlotName) {
    TakeVersion(record);
}

WebSlot::WebSlot(std::shared_ptr<WebSlotController> controller, std::string name)
    : _slotController(std::move(controller)), name(std::move(name)), modificationDate(Date::UtcNow()) {}

void WebSlot::TakeVersion(const WebSlotController::SlotData& record) {
    changeTag = record.ChangeTag;
    modificationDate = Date::FromBinary(record.ModificationDateBinary);
}

bool WebSlot::TryGet(const std::string& key, Bytes& bytes) const {
    auto block = _data.find(key);
    bytes = block == _data.end() ? Bytes() : block->second;
    return block != _data.end();
}

void WebSlot::Set(const std::string& key, const Bytes& bytes) {
    _data[key] = bytes;
    _delete.erase(key);
}

void WebSlot::Delete(const std::string& key) {
    _delete.insert(key);
    _data.erase(key);
}

Task<> WebSlot::LoadDataAsync(CancelToken token) {
    auto self = shared_from_this();
    Task<WebSlotController::SlotData> request = _slotController->GetSlot(name, token);
    co_await request;
    _data.clear();
    TakeVersion(request.Result());
    size_t bytes = 0;
    for (const std::string& key : request.Result().Keys) {
        Bytes block = co_await DownloadSlotDataAsync(key);
        bytes += block.size();
        _data[key] = std::move(block);
        if (bytes > WebSlotController::LargestSlot || _data.size() > WebSlotController::MostBlocks)
            throw std::runtime_error("The slot " + name + " in the cloud is larger than any game's");
    }
}

Task<bool> WebSlot::SaveDataAsync() {
    auto self = shared_from_this();
    Bytes answer = co_await UploadSlotDataAsync();
    TakeVersion(WebSlotController::ParseRecordOf(name, answer));
    co_return true;
}

Task<> WebSlot::DeleteSelfAsync() { co_await DeleteSlotAsync(); }

Task<Bytes> WebSlot::DownloadSlotDataAsync(const std::string& key) {
    return _slotController->Post("/api/GetSlotData",
                                 {WebSlotController::TextPart("slot", name), WebSlotController::TextPart("key", key)});
}

Task<Bytes> WebSlot::UploadSlotDataAsync() {
    std::vector<WebPart> form;
    for (const auto& [key, bytes] : _data) form.push_back({"datas", key, "application/octet-stream", bytes});
    form.push_back(WebSlotController::TextPart("slot", name));
    for (const std::string& key : _delete) form.push_back(WebSlotController::TextPart("delete", key));
    return _slotController->Post("/api/UploadSlot", std::move(form));
}

Task<Bytes> WebSlot::DeleteSlotAsync() {
    return _slotController->Post("/api/DeleteSlot", {WebSlotController::TextPart("slot", name)});
}
