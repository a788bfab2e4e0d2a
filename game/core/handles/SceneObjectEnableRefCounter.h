#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/RoutineHandle.h"
#include "game/core/handles/RefCounter.h"

class ScriptableHandle;

/// Holds a share while its object is enabled, from the end of that frame on: switched on and off within
/// one frame, it takes none.
class SceneObjectEnableRefCounter : public Component {
public:
    Ref<ScriptableHandle> RefCounter() const { return _scriptableRefCounter; }
    void SetRefCounter(ScriptableHandle* counter);

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Ref<ScriptableHandle> _scriptableRefCounter;  // saved
    ::RefCounter::Handle _handle;
    RoutineHandle _routine;

    Routine YTakeShare();

    static void Describe(TypeBuilder<SceneObjectEnableRefCounter>& type);
    friend TypeAccess;
};
