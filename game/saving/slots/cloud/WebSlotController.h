#pragma once
#include "engine/device/Web.h"
#include "game/saving/slots/cloud/ICloudSlotController.h"

struct IWWWAuthorizer;

/// The slots on a slot server, such as tools/slot_server.py. Requests go one after the other and are never repeated.
/// It has to be owned by a `shared_ptr`: its slots and its unfinished tasks keep it.
class WebSlotController : public ICloudSlotController, public std::enable_shared_from_this<WebSlotController> {
public:
    // More than any family has, and than any game keeps in a slot. What goes beyond comes from no honest server.
    static constexpr size_t MostSlots = 50, MostBlocks = 100, LargestSlot = 4 << 20;

    struct SlotData {
        std::string SlotName, ChangeTag;
        int64_t ModificationDateBinary = 0;
        std::vector<std::string> Keys;

        static void Describe(TypeBuilder<SlotData>& type);
    };
    struct ListSlotsResult {
        std::vector<SlotData> Slots;
        bool IsPartial = false;  // the server has more that it cannot read

        static void Describe(TypeBuilder<ListSlotsResult>& type);
    };
    /// The record of a slot could not be fetched.
    struct WebException : WebError {
        int64_t ResponseCode;
        explicit WebException(const WebError& error) : WebError(error), ResponseCode(error.status) {}
    };

    WebSlotController(std::string url, std::shared_ptr<IWWWAuthorizer> authorizer)
        : _url(std::move(url)), _authorizer(std::move(authorizer)) {}

    const std::string& URL() const { return _url; }
    const IWWWAuthorizer& Authorizer() const { return *_authorizer; }

    Task<CloudSlotList> GetSlotsAsync(CancelToken token) override;
    Task<int> CountSlotsAsync(CancelToken token) override;
    Task<std::shared_ptr<ICloudSaveSlot>> CreateSlotAsync(std::string name, CancelToken token) override;
    Task<std::shared_ptr<ICloudSaveSlot>> GetSlotAsync(std::string name, CancelToken token) override;
    std::string Account() const override;
    bool IsListWhole() const override { return isListWhole; }
    int Answers() const override { return answers; }

private:
    std::string _url;
    std::shared_ptr<IWWWAuthorizer> _authorizer;
    int answers = 0;
    bool isListWhole = true;

    Task<SlotData> GetSlot(std::string name, CancelToken token);
    Task<ListSlotsResult> FetchSlotsAsync(CancelToken token);

    static WebPart TextPart(std::string name, std::string_view text);
    /// The body of the answer. No answer, or a status of 400 or more, is a `WebError`.
    Task<Bytes> Post(std::string path, std::vector<WebPart> parts, CancelToken token = {});
    template <class T> static T Parse(const Bytes& answer);
    static SlotData ParseRecordOf(const std::string& name, const Bytes& answer);

    friend class WebSlot;
};
