#include "game/household/belongings/ZDEPillow.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDSprites.h"

void ZDEPillow::SetState(int state, bool) {
    Ref<ZDSprites> sprites = ZDO()->Sprites();
    sprites->SetLocalPosition({});
    if (Ref<SpriteRenderer> picture = sprites->MainSprite()) picture->sprite = state >= 1 ? sprite0 : sprite1;
    ZDO()->Physics()->UpdateDragCollider();
}

void ZDEPillow::Describe(TypeBuilder<ZDEPillow>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEPillow");
    type.Base<ZDInteractive>();
    type.Field("sprite0", &ZDEPillow::sprite0);
    type.Field("sprite1", &ZDEPillow::sprite1);
    type.Method("SetState", &ZDEPillow::SetState);
}
template struct Registered<ZDEPillow>;
