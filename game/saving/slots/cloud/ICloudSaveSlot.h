#pragma once
#include <string>
#include "engine/core/Date.h"
#include "engine/scene/tasks/Task.h"
#include "game/saving/slots/local/SlotBlocks.h"

/// The copy of a slot on a server.
struct ICloudSaveSlot {
    virtual ~ICloudSaveSlot() = default;

    virtual const std::string& SlotName() const = 0;
    virtual Date ModificationDate() const = 0;  // of the last upload
    virtual const SlotBlocks& Data() const = 0;
    virtual const std::string& ChangeTag() const = 0;  // another one after every upload; empty before the first
    virtual Task<bool> SaveDataAsync() = 0;

    // These two reach the server with the next upload.
    virtual void Set(const std::string& key, const Bytes& bytes) = 0;
    virtual void Delete(const std::string& key) = 0;

    virtual Task<> DeleteSelfAsync() = 0;

    virtual std::string Account() const { return {}; }  // the login under which the server keeps it
};
