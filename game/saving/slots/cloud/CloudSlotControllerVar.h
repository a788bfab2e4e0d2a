#pragma once
#include <memory>
#include "game/saving/slots/local/ScriptableVar.h"

struct ICloudSlotController;

/// The cloud back end, from the login on.
class CloudSlotControllerVar : public ScriptableVar<std::shared_ptr<ICloudSlotController>, CloudSlotControllerVar> {
public:
    bool isLocalOnly = false;  // no server is configured: the game behaves as if it were offline

    bool IsReachable() const;
    /// Throws when the back end is missing.
    static ICloudSlotController& Require(const std::shared_ptr<ICloudSlotController>& controller);

private:
    static void Describe(TypeBuilder<CloudSlotControllerVar>& type);
    friend TypeAccess;
};
