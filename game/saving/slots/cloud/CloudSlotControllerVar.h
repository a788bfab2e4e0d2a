#pragma once
#include <functional>
#include <memory>
#include "engine/scene/tasks/CancelToken.h"
#include "engine/scene/tasks/Task.h"
#include "game/saving/slots/local/ScriptableVar.h"

struct ICloudSlotController;

/// The cloud back end, from the login on.
class CloudSlotControllerVar : public ScriptableVar<std::shared_ptr<ICloudSlotController>, CloudSlotControllerVar> {
public:
    bool isLocalOnly = false;  // no server is configured: the game behaves as if it were offline

    bool IsReachable() const;
    std::string Account() const;  // the family that has logged in; none without a cloud
    /// Throws when the back end is missing.
    static ICloudSlotController& Require(const std::shared_ptr<ICloudSlotController>& controller);
    /// For whoever has a child waiting: ends when the work is over, or when the server has been silent for a moment,
    /// and after so many seconds in any case. The work goes on.
    Task<> WaitBriefly(std::function<bool()> isOver, CancelToken token = {}, float longestWait = 5) const;

private:
    static void Describe(TypeBuilder<CloudSlotControllerVar>& type);
    friend TypeAccess;
};
