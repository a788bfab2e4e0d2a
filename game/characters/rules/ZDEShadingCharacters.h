#pragma once
#include <vector>
#include "engine/physics/ColliderLock.h"
#include "game/core/objects/ZDBehaviour.h"

class ZDECharacterController;

/// A seat whose doll is drawn with another material, as in the shade of a tent, and out of whose hands and off
/// whose head nothing can be taken. On the shelf and in saves the doll is as it always was.
class ZDEShadingCharacters : public ZDBehaviour {
public:
    Ref<Material> shader;

    void HandleReceivedObject(Object* sender, ZDDraggableObject* draggable);
    void HandleRemovedObject(Object* sender, ZDDraggableObject* draggable);
    void HandleBecameVisible(Object* sender);
    void HandleBecameInvisible(Object* sender);

protected:
    void Start() override;

private:
    Ref<Material> originalShader;
    Ref<ZDECharacterController> characterInSocket;
    Ref<ZDSocket> sitSocket;
    std::vector<ColliderLock> heldThings;

    void Shade();
    void Unshade();
    void LockHeldThings();
    void Paint(Material* material);

    static void Describe(TypeBuilder<ZDEShadingCharacters>& type);
    friend TypeAccess;
};
