#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class ZDDraggableObject;
class ZDSocket;

/// A stove whose fire flares for three seconds whenever its socket is fed.
class ZDCVillageTailorFire : public Component {
public:
    Ref<ZDSocket> socket;  // its own
    Ref<SceneObject> fireSprite;

protected:
    void Start() override;

private:
    void HandleReceived(Object* sender, ZDDraggableObject* draggable);
    Routine YFlare();

    static void Describe(TypeBuilder<ZDCVillageTailorFire>& type);
    friend TypeAccess;
};
