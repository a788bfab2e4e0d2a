#include "game/behaviours/carrying/ZDEWallPicture.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"

// Only a release turns the simulation on again, so this must not happen to a press that stays a tap.
void ZDEWallPicture::OnPointerDrag(Object*, Vec2) {
    if (Ref<ZDDraggableObject> draggable = Owner().Get<ZDDraggableObject>(); draggable && draggable->isMoving)
        draggable->Physics()->SetSimulated(false);
}

void ZDEWallPicture::Describe(TypeBuilder<ZDEWallPicture>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEWallPicture");
    type.Base<ZDInteractive>();
    type.Field("limits", &ZDEWallPicture::limits);
    type.Field("limitIncrement", &ZDEWallPicture::limitIncrement);
    type.Method("IsBetweenLimits", &ZDEWallPicture::IsBetweenLimits);
}
template struct Registered<ZDEWallPicture>;
