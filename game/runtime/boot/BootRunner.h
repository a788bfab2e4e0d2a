#pragma once
#include "engine/scene/tasks/Task.h"
#include "game/core/objects/ZDBehaviour.h"

/// Runs the active boot steps of all loaded scenes, one after the other in ascending order.
class BootRunner : public ZDBehaviour {
protected:
    void Start() override;

private:
    Task<> Run();

    static void Describe(TypeBuilder<BootRunner>& type);
    friend TypeAccess;
};
