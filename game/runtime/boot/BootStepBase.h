#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/tasks/Task.h"
#include "game/core/Engine.h"

class BootRunner;

/// One step of the boot scene. The next one waits for it; an error or cancelled step ends the boot.
class BootStepBase : public Component {
public:
    virtual int Order() const = 0;
    virtual Task<> RunAsync(Ref<BootRunner> runner) = 0;

private:
    static void Describe(TypeBuilder<BootStepBase>& type);
    friend TypeAccess;
};
