#pragma once
#include "engine/core/Ref.h"
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class ZDDraggableObject;

/// A backpack that a tap opens and shuts. Its open look is hidden by scale, so that what it holds stays active.
class ZDCVillageBackpack : public Component {
public:
    Ref<ZDDraggableObject> _backpackDraggable;
    bool _isBackpackOpened = false;
    Ref<SceneObject> _closedStateObject, _openStateObject;

protected:
    void Start() override;

private:
    void ChangeBagState(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCVillageBackpack>& type);
    friend TypeAccess;
};
