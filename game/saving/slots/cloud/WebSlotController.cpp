#include "game/saving/slots/cloud/WebSlotController.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/json/Json.h"
#include "engine/device/json/JsonError.h"
#include "engine/scene/tasks/Cancelled.h"
#include "game/saving/slots/cloud/IWWWAuthorizer.h"
#include "game/saving/slots/cloud/WebSlot.h"

std::string WebSlotController::Account() const { return _authorizer->Account(); }

WebPart WebSlotController::TextPart(std::string name, std::string_view text) {
    return {.name = std::move(name), .content = ToBytes(text)};
}

Task<Bytes> WebSlotController::Post(std::string path, std::vector<WebPart> parts, CancelToken token) {
    WebRequest request(_url + path);
    request.parts = std::move(parts);
    _authorizer->AddHeaderInfo(request);
    Task<WebAnswer> sending = Web::Send(std::move(request), token);
    try {
        co_await sending;
    } catch (const WebError& error) {
        throw WebError("The slot server failed at " + path + ": " + error.what(), error.status);
    }
    ++answers;
    const WebAnswer& answer = sending.Result();
    if (answer.status >= 400)
        throw WebError("The slot server failed at " + path + ": HTTP " + std::to_string(answer.status), answer.status);
    co_return answer.body;
}

template <class T> T WebSlotController::Parse(const Bytes& answer) {
    try {
        return Json::Read<T>(ToText(answer));
    } catch (const JsonError& error) {
        throw JsonError(error, "The slot server's answer");
    }
}

// Taken at its word, an empty or foreign record would replace the child's game, or count an upload as done.
WebSlotController::SlotData WebSlotController::ParseRecordOf(const std::string& name, const Bytes& answer) {
    auto record = Parse<SlotData>(answer);
    if (name.empty() || record.SlotName != name)
        throw std::runtime_error("The slot server's answer is not about the slot " + Json::Write(name));
    return record;
}

Task<WebSlotController::ListSlotsResult> WebSlotController::FetchSlotsAsync(CancelToken token) {
    Task<Bytes> request = Post("/api/ListSlots", {}, token);
    Bytes answer = co_await request;
    co_return Parse<ListSlotsResult>(answer);
}

Task<WebSlotController::SlotData> WebSlotController::GetSlot(std::string name, CancelToken token) {
    std::vector<WebPart> form;
    form.push_back(TextPart("slot", name));
    Task<Bytes> request = Post("/api/GetSlot", std::move(form), token);
    try {
        co_await request;
    } catch (const WebError& error) {
        throw WebException(error);
    }
    co_return ParseRecordOf(name, request.Result());
}

Task<CloudSlotList> WebSlotController::GetSlotsAsync(CancelToken token) {
    auto self = shared_from_this();
    Task<ListSlotsResult> listing = FetchSlotsAsync(token);
    co_await listing;
    const std::vector<SlotData>& records = listing.Result().Slots;
    isListWhole = !listing.Result().IsPartial && records.size() <= MostSlots;
    CloudSlotList slots;
    for (const SlotData& record : records) {
        if (slots.size() == MostSlots) {
            Log::Warning("Of the " + std::to_string(records.size()) + " slots in the cloud, only the first are taken");
            break;
        }
        auto slot = std::make_shared<WebSlot>(self, record);
        try {
            co_await slot->LoadDataAsync(token);
            slots.push_back(slot);
        } catch (const std::runtime_error& error) {  // one that is of no use does not hide the others
            const auto* noAnswer = dynamic_cast<const WebError*>(&error);
            const bool isAlone = slots.empty() && &record == &records.back();  // no list, or all would seem deleted
            if (isAlone || (noAnswer && noAnswer->status < 400)) throw;
            Log::Exception(error.what());
            isListWhole = false;
        }
        if (token.IsCancelled()) throw Cancelled();
    }
    co_return slots;
}

Task<int> WebSlotController::CountSlotsAsync(CancelToken token) {
    auto self = shared_from_this();
    Task<ListSlotsResult> listing = FetchSlotsAsync(token);
    co_await listing;
    co_return static_cast<int>(listing.Result().Slots.size());
}

Task<std::shared_ptr<ICloudSaveSlot>> WebSlotController::CreateSlotAsync(std::string name, CancelToken) {
    co_return std::make_shared<WebSlot>(shared_from_this(), name);
}

Task<std::shared_ptr<ICloudSaveSlot>> WebSlotController::GetSlotAsync(std::string name, CancelToken token) {
    auto self = shared_from_this();
    try {
        Task<SlotData> request = GetSlot(name, token);
        co_await request;
        if (token.IsCancelled()) throw Cancelled();
        auto slot = std::make_shared<WebSlot>(self, request.Result());
        co_await slot->LoadDataAsync(token);
        co_return slot;
    } catch (const WebException& error) {
        if (error.ResponseCode != 404) {
            Log::Info(error.what());
            throw;
        }
    }
    co_return nullptr;
}

void WebSlotController::SlotData::Describe(TypeBuilder<SlotData>& type) {
    type.Name("Game", "SaveSystem.WebSlotController+SlotData");
    type.Field("SlotName", &SlotData::SlotName);
    type.Field("ChangeTag", &SlotData::ChangeTag);
    type.Field("ModificationDateBinary", &SlotData::ModificationDateBinary);
    type.Field("Keys", &SlotData::Keys);
}
template struct Registered<WebSlotController::SlotData>;

void WebSlotController::ListSlotsResult::Describe(TypeBuilder<ListSlotsResult>& type) {
    type.Name("Game", "SaveSystem.WebSlotController+ListSlotsResult");
    type.Field("Slots", &ListSlotsResult::Slots);
    type.Field("IsPartial", &ListSlotsResult::IsPartial);
}
template struct Registered<WebSlotController::ListSlotsResult>;
