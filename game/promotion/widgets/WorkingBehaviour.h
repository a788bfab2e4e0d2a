#pragma once
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// An element that loads its content in the background, and tells those who show that it is busy.
class WorkingBehaviour : public Component {
public:
    Event<WorkingBehaviour*, bool> StateChanged;

    bool IsWorking() const { return isWorking; }
    void SetIsWorking(bool working);

private:
    bool isWorking = false;

    static void Describe(TypeBuilder<WorkingBehaviour>& type);
    friend TypeAccess;
};
