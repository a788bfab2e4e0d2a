#include "game/village/hotel/ZDEWaterpistol.h"
#include <utility>
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Effects.h"
#include "game/kit/Holders.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDEWaterpistol::Start() { fload = Owner().Above<ZDSocket>(); }

void ZDEWaterpistol::Squirt() { Kit::RestartEffect(particle); }

void ZDEWaterpistol::Show(Sprite* sprite) {
    if (Ref<SpriteRenderer> picture = Draggable()->Sprites()->MainSprite()) picture->sprite = sprite;
}

void ZDEWaterpistol::OnPointerUp(Object*, Vec2) {
    if (Kit::IsHand(Draggable()->CurrentSocketParent())) return Show(holdSprite);
    Show(restSprite);
    Draggable()->Physics()->UpdateSupportCollider();
}

void ZDEWaterpistol::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    if (!Kit::IsHand(socket)) return;
    Show(holdSprite);
    if (!std::exchange(fload, false)) Squirt();
}

void ZDEWaterpistol::Describe(TypeBuilder<ZDEWaterpistol>& type) {
    type.Name("Game", "Zandrel.Custom.Hotel.ZDEWaterpistol");
    type.Base<ZDInteractive>();
    type.Field("holdSprite", &ZDEWaterpistol::holdSprite);
    type.Field("restSprite", &ZDEWaterpistol::restSprite);
    type.Field("particle", &ZDEWaterpistol::particle);
    type.Method("Squirt", &ZDEWaterpistol::Squirt);
}
template struct Registered<ZDEWaterpistol>;
