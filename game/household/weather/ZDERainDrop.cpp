#include "game/household/weather/ZDERainDrop.h"
#include <array>
#include "engine/audio/AudioClip.h"
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/physics/LayerMask.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/household/drinks/ZDEBowlFromCave.h"
#include "game/kit/Holders.h"
#include "game/kit/Sounds.h"

static const ContentName<ZDERainDrop> OldBowl("OldBowlSocketParent_socket");

void ZDERainDrop::Wake() {
    ZDInteractive::Wake();
    initPosition = WorldPosition();
}

// The whole way is searched, because a fast drop passes a low socket between two steps.
void ZDERainDrop::OnAir(Object*) {
    std::array<RayHit, 16> hits;
    int count = engine::Physics::LineAll(initPosition, WorldPosition(), LayerMask::Of(PhysicsLayer::L_SOCKET), hits);
    for (int i = 0; i < count; ++i)
        if (SceneObject& hit = hits[i].collider->Owner(); hit.name == OldBowl) return FallInto(hit);
}

void ZDERainDrop::FallInto(SceneObject& socket) {
    Kit::PlaySoundAt(socket.Place(), dropletSound);
    Ref<ZDEBowlFromCave> bowl = socket.Below<ZDEBowlFromCave>();
    if (bowl && Kit::SocketOf(*bowl) && bowl->growThis && bowl->growThis->Scale().x < 1)
        bowl->growThis->SetScale(bowl->growThis->Scale() + Vec3{0.07f, 0.07f, 0});
    SetActive(false);
}

void ZDERainDrop::Describe(TypeBuilder<ZDERainDrop>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDERainDrop");
    type.Base<ZDInteractive>();
    type.Field("dropletSound", &ZDERainDrop::dropletSound);
}
template struct Registered<ZDERainDrop>;
