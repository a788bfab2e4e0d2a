#pragma once
#include <vector>
#include "engine/core/math/Vec3.h"
#include "engine/scene/Component.h"
#include "engine/scene/RoutineHandle.h"
#include "game/core/Engine.h"
#include "game/core/identifiers/RSceneObject.h"

class ZDClickableObject;
class ZDDraggableObject;
class ZDEInstantiateParticleSystem;
class ZDSocket;

/// A mound that is dug away by taps or with a shovel, until the socket of a hidden crystal comes into reach.
/// It is heaped up again over the next crystal that comes into that socket.
/// A shovel's state machine is sent "G_Event1" as a dig begins, "isFalse" a frame later, and "G_Event2" when it leaves.
class ZDCWizardSecretCrystalHideout : public Component {
public:
    RSceneObject shovel, shovel2;
    Ref<ZDEInstantiateParticleSystem> psInst;
    std::vector<Ref<SceneObject>> animationSceneObjects;  // from untouched to dug out
    int stateIndex = 0;
    Ref<ZDClickableObject> clickable;
    Ref<ZDSocket> crystalSocket;
    Vec3 crystalSocketPosition;  // local, once it is dug out
    Ref<AudioClip> digDirtSound;

    void MakeTheAnimation();  // one step; one more than there are frames fills the hole in
    void MoveSocket();

protected:
    void Start() override;

private:
    RoutineHandle showelRoutine;
    Ref<ZDDraggableObject> digger;  // the shovel that began it

    void FindShovels();
    void CrystalSocket_OnReceivedObject(Object* sender, ZDDraggableObject* crystal);
    bool IsDugOut() const;
    void Clickable_OnPointerDown(Object* sender, Vec2 position);
    void Zdo_OnPointerHold(Object* sender, Vec2 position);
    void Zdo_OnPointerUp(Object* sender, Vec2 position);
    Routine Showling(Ref<SceneObject> tool);

    static void Describe(TypeBuilder<ZDCWizardSecretCrystalHideout>& type);
    friend TypeAccess;
};
