#include "game/village/shop/WrappedGift.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Effects.h"
#include "game/kit/Sounds.h"

void WrappedGift::OnTapped(Object*, Vec2) {
    Ref<ZDSocket> inside = Owner().Below<ZDSocket>();
    Vec2 place = WorldPosition() + Vec2{0, 0.6f};
    Kit::SpawnEffect(openEffect, place);
    Kit::PlaySound(openSound);
    if (Ref<ZDDraggableObject> gift = inside ? inside->FirstChild() : nullptr) {
        gift->SetWorldPosition(place);
        inside->Discard(gift);
    }
    Draggable()->DestroyMe();
}

void WrappedGift::Describe(TypeBuilder<WrappedGift>& type) {
    type.Name("Game", "WrappedGift");
    type.Base<ZDInteractive>();
    type.Field("openEffect", &WrappedGift::openEffect);
    type.Field("openSound", &WrappedGift::openSound);
}
template struct Registered<WrappedGift>;
