#include "game/village/shop/WrappedGift.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Effects.h"
#include "game/kit/Sounds.h"

void WrappedGift::Start() { Draggable()->OnDestroyEvent.Add(this, &WrappedGift::HandleUnopened); }

Ref<ZDDraggableObject> WrappedGift::Gift() const {
    Ref<ZDSocket> inside = Owner().Below<ZDSocket>();
    return inside ? inside->FirstChild() : nullptr;
}

void WrappedGift::OnTapped(Object*, Vec2) {
    Vec2 place = WorldPosition() + Vec2{0, 0.6f};
    Kit::SpawnEffect(openEffect, place);
    Kit::PlaySound(openSound);
    if (Ref<ZDDraggableObject> gift = Gift()) {
        gift->SetWorldPosition(place);
        gift->HoldingSocket()->Discard(gift);
    }
    Draggable()->DestroyMe();
}

void WrappedGift::HandleUnopened(Object*) {
    if (Ref<ZDDraggableObject> gift = Gift()) gift->DestroyMe();
}

void WrappedGift::Describe(TypeBuilder<WrappedGift>& type) {
    type.Name("Game", "WrappedGift");
    type.Base<ZDInteractive>();
    type.Field("openEffect", &WrappedGift::openEffect);
    type.Field("openSound", &WrappedGift::openSound);
}
template struct Registered<WrappedGift>;
