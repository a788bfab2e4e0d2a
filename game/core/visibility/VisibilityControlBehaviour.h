#pragma once
#include <vector>
#include "engine/scene/Component.h"
#include "game/core/handles/RefCounter.h"

class RefCountedVisibilityControl;
class ScriptableHandle;

enum class VisAction : int32_t { Hide = 0, Show = 1 };

/// Holds a show or hide share of a control while one of the listed counters is above zero. Counts that
/// are up at the start are applied with the first change only.
class VisibilityControlBehaviour : public Component {
public:
    VisAction Action = VisAction::Hide;

protected:
    void Start() override;
    void OnDestroyed() override;

private:
    Ref<RefCountedVisibilityControl> _visibilityControl;  // saved
    std::vector<Ref<ScriptableHandle>> _handles;          // saved
    RefCounter::Handle _handle;

    void CountChanged(RefCounter* counter, uint32_t count);
    RefCounter::Handle Share() const;

    static void Describe(TypeBuilder<VisibilityControlBehaviour>& type);
    friend TypeAccess;
};
