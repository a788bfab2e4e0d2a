#include "game/household/laundry/Laundry.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Maths.h"

void Laundry::Start() { Draggable()->OnDestroyEvent.Add(this, &Laundry::Soil); }

void Laundry::Rinse(float share) {
    if (stains) stains->color.a = Kit::Clamp01(stains->color.a - share);
}

void Laundry::Soil(Object*) { Rinse(-1); }

void Laundry::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    if (socket->HasTag(hamper)) Soil(this);
}

void Laundry::Describe(TypeBuilder<Laundry>& type) {
    type.Name("Game", "Laundry");
    type.Base<ZDInteractive>();
    type.Field("stains", &Laundry::stains);
    type.Field("hamper", &Laundry::hamper);
}
template struct Registered<Laundry>;
