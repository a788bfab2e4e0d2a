#pragma once
#include <memory>
#include <stdexcept>
#include <vector>
#include "engine/scene/tasks/CancelToken.h"
#include "game/saving/slots/cloud/ICloudSaveSlot.h"

using CloudSlotList = std::vector<std::shared_ptr<ICloudSaveSlot>>;

// How a back end may tell these two troubles from all others.
struct NetworkException : std::runtime_error {
    NetworkException() : runtime_error("There is no connection to the cloud") {}
};
struct AuthenticationException : std::runtime_error {
    AuthenticationException() : runtime_error("The cloud refused the login") {}
};

/// The slots of one login on a server. All come with their blocks loaded.
struct ICloudSlotController {
    virtual ~ICloudSlotController() = default;

    virtual Task<CloudSlotList> GetSlotsAsync(CancelToken token) = 0;
    /// How many there are, without their blocks.
    virtual Task<int> CountSlotsAsync(CancelToken token) = 0;
    /// An empty one, of which the server learns at its first upload.
    virtual Task<std::shared_ptr<ICloudSaveSlot>> CreateSlotAsync(std::string name, CancelToken token) = 0;
    /// Null when the server has none of that name.
    virtual Task<std::shared_ptr<ICloudSaveSlot>> GetSlotAsync(std::string name, CancelToken token) = 0;
    virtual std::string Account() const { return {}; }  // the login; nameless where there is only one
    /// False when the server had to leave slots out of the last list. Those that are missing are not deleted.
    virtual bool IsListWhole() const { return true; }
    /// Grows with every answer, which tells a slow server from a silent one.
    virtual int Answers() const { return 0; }
};
