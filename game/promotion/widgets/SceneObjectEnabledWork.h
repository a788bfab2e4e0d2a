#pragma once
#include <vector>
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class WorkingBehaviour;

/// Switches objects when an element begins to load, and when it has finished.
class SceneObjectEnabledWork : public Component {
public:
    struct ActiveState {
        Ref<SceneObject> Target;
        bool State = false;

        void SetState() const;
        static void Describe(TypeBuilder<ActiveState>& type);
    };

    Ref<WorkingBehaviour> _workingBehaviour;
    std::vector<ActiveState> _working, _notWorking;

protected:
    void Start() override;

private:
    void WorkStateChanged(WorkingBehaviour* sender, bool state);

    static void Describe(TypeBuilder<SceneObjectEnabledWork>& type);
    friend TypeAccess;
};
