#pragma once
#include "engine/physics/LayerMask.h"
#include "game/core/handles/HandleExecuteAction.h"

/// The camera draws nothing.
class HandleDisableCameraRendering : public HandleExecuteAction {
protected:
    void Start() override;
    void Do() override;
    void Undo() override;

private:
    Ref<Camera> _camera;  // saved; none: the main camera
    LayerMask _mask;

    static void Describe(TypeBuilder<HandleDisableCameraRendering>& type);
    friend TypeAccess;
};
