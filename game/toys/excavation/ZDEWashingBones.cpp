#include "game/toys/excavation/ZDEWashingBones.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Objects.h"
#include "game/toys/excavation/ZDEDinoBones.h"

void ZDEWashingBones::Start() {
    if (!socket) return;
    socket->OnReceivedObject.Add(this, &ZDEWashingBones::HandleSocketReceive);
    socket->OnRemovedObject.Add(this, &ZDEWashingBones::HandleSocketRemove);
}

void ZDEWashingBones::OnPointerDown(Object*, Vec2) {
    inWater = !inWater;
    if (animationTr)
        Kit::EachBelow<SpriteRenderer>(&animationTr->Owner(), Inactive::Skip,
                                       [](SpriteRenderer& picture) { picture.SetEnabled(!picture.IsEnabled()); });
    if (!socket) return;
    if (Ref<Transform> place = inWater ? firstPosition : secondPosition)
        socket->SetWorldPosition(place->WorldPosition());
    Wash(socket->FirstChild(), inWater);
}

void ZDEWashingBones::HandleSocketReceive(Object*, ZDDraggableObject* draggable) { Wash(draggable, inWater); }
void ZDEWashingBones::HandleSocketRemove(Object*, ZDDraggableObject* draggable) { Wash(draggable, false); }

void ZDEWashingBones::Wash(ZDDraggableObject* draggable, bool washes) {
    Ref<ZDEDinoBones> bone = draggable ? draggable->Owner().Get<ZDEDinoBones>() : nullptr;
    if (!bone) return;
    if (washes) bone->StartWashing();
    else bone->StopWashing();
}

void ZDEWashingBones::Describe(TypeBuilder<ZDEWashingBones>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEWashingBones");
    type.Base<ZDInteractive>();
    type.Field("socket", &ZDEWashingBones::socket);
    type.Field("animationTr", &ZDEWashingBones::animationTr);
    type.Field("firstPosition", &ZDEWashingBones::firstPosition);
    type.Field("secondPosition", &ZDEWashingBones::secondPosition);
    type.Field("inWater", &ZDEWashingBones::inWater);
}
template struct Registered<ZDEWashingBones>;
