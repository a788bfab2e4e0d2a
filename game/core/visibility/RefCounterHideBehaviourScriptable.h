#pragma once
#include <vector>
#include "engine/scene/Component.h"
#include "game/core/handles/RefCounter.h"

class RefCountedHideBehaviour;
class ScriptableHandle;

/// Hides the object, through the RefCountedHideBehaviour beside it, while one of the listed counters is
/// above zero.
class RefCounterHideBehaviourScriptable : public Component {
protected:
    void Start() override;
    void OnDestroyed() override;

private:
    std::vector<Ref<ScriptableHandle>> _handles;  // saved
    Ref<RefCountedHideBehaviour> _refCountedHideBehaviour;
    RefCounter::Handle _handle;

    void CountChanged(RefCounter* counter, uint32_t count);

    static void Describe(TypeBuilder<RefCounterHideBehaviourScriptable>& type);
    friend TypeAccess;
};
