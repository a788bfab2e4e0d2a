#pragma once
#include <vector>
#include "engine/scene/Component.h"
#include "game/core/handles/UniqueHandleList.h"
#include "game/core/visibility/IVisibilityController.h"

class ScriptableHandle;

/// Holds a share of each listed counter while the controller on its object is visible.
class VisibilityControllerGetHandle : public Component {
public:
    Ref<IVisibilityController> UsedController() const;

protected:
    void Start() override;
    void OnDestroyed() override;

private:
    std::vector<Ref<ScriptableHandle>> _showCounters;  // saved
    Ref<IVisibilityController> _controller;
    UniqueHandleList _uniqueHandleList;

    void VisibleStateChanged(IVisibilityController* controller);

    static void Describe(TypeBuilder<VisibilityControllerGetHandle>& type);
    friend TypeAccess;
};
