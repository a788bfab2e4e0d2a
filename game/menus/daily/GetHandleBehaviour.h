#pragma once
#include "engine/scene/Component.h"
#include "game/core/handles/RefCounter.h"

class ScriptableHandle;

/// Holds a share of a counter while it is enabled.
class GetHandleBehaviour : public Component {
public:
    Ref<ScriptableHandle> _scriptableHandle;

protected:
    void OnEnabled() override;
    void OnDisabled() override { _handle.Dispose(); }

private:
    RefCounter::Handle _handle;

    static void Describe(TypeBuilder<GetHandleBehaviour>& type);
    friend TypeAccess;
};
