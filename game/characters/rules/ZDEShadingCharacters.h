#pragma once
#include <vector>
#include "engine/physics/ColliderLock.h"
#include "game/core/objects/ZDBehaviour.h"

/// A seat whose doll is drawn with another material, as in the shade of a tent. What she brings along can't be taken
/// out of her hands or off her head. On the shelf and in saves the doll is as it always was, and so is what leaves her.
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
    struct Shaded {
        Ref<SpriteRenderer> picture;
        Ref<Material> own;
    };

    struct HeldThing {
        Ref<ZDDraggableObject> thing;
        ColliderLock lock;
    };

    Ref<ZDSocket> sitSocket;
    std::vector<Shaded> shaded;
    std::vector<HeldThing> heldThings;

    void HandleChange(Object* sender, ZDDraggableObject* thing);
    void Shade();
    void Unshade();

    static void Describe(TypeBuilder<ZDEShadingCharacters>& type);
    friend TypeAccess;
};
