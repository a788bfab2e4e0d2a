#pragma once
#include "engine/core/math/Color.h"
#include "game/core/objects/ZDBehaviour.h"

class ZDDraggableObject;
class ZDHovering;

/// A tub of ice cream, on a hover region. The ice-cream spoon takes a scoop from it, and any loaded cutlery takes
/// on its flavour.
class ZDCIceCreamScoop : public ZDBehaviour {
public:
    float spoonDelay = 0.5f;
    Ref<Sprite> iceCreamSprite;
    Color iceCreamColor;
    Ref<AudioClip> takeSound;

protected:
    void Start() override;

private:
    Ref<ZDHovering> hover;

    void HandleDraggableHolHover(Object* sender, ZDDraggableObject* draggable, Vec2 position);

    static void Describe(TypeBuilder<ZDCIceCreamScoop>& type);
    friend TypeAccess;
};
