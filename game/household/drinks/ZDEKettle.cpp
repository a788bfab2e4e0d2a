#include "game/household/drinks/ZDEKettle.h"
#include <array>
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/physics/LayerMask.h"
#include "engine/physics/Physics.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/household/drinks/ZDECoffeeCup.h"

static Ref<ZDECoffeeCup> CupOf(const ZDHovering* region) {
    return region ? region->Owner().Above<ZDECoffeeCup>() : nullptr;
}

Transform* ZDEKettle::Body() const { return NumOfChilds() > 0 ? Place().Children().front() : nullptr; }

Ref<ZDHovering> ZDEKettle::RegionAtSpout() const {
    if (!targetPoint) return nullptr;
    std::array<RayHit, 32> hits;
    int count =
        engine::Physics::RayAll(targetPoint->WorldPosition(), {0, -1}, 0, LayerMask::Of(PhysicsLayer::L_SOCKET), hits);
    for (int i = 0; i < count; ++i) {
        Ref<ZDHovering> region = hits[i].collider->Owner().Get<ZDHovering>();
        Ref<ZDECoffeeCup> cup = CupOf(region);
        if (cup && region->hoverTag == hov.hoverTag && !cup->isBroken && cup->Amount() < 1) return region;
    }
    return nullptr;
}

void ZDEKettle::OnPointerHold(Object*, Vec2) {
    PourInto(RegionAtSpout());
    if (!sock) return;
    CupOf(sock)->StartGrowingCoffee();
    if (Transform* body = Body()) {
        body->SetAngles(rotatePoint);
        body->SetWorldPosition(sock->WorldPosition3() + snapPosition);
    }
}

void ZDEKettle::OnPointerUp(Object*, Vec2) {
    Place().SetAngles({});
    PourInto(nullptr);
}

void ZDEKettle::PourInto(ZDHovering* region) {
    if (region == sock.Get()) return;
    if (Ref<ZDECoffeeCup> cup = CupOf(sock)) cup->StopGrowingCoffee();
    sock = region;
    if (Transform* body = Body(); body && !sock) {
        body->SetAngles({});
        body->SetPosition({});
    }
    (sock ? OnStartPouring : OnStopPouring).Raise(this);
}

void ZDEKettle::Describe(TypeBuilder<ZDEKettle>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEKettle");
    type.Base<ZDInteractive>();
    type.Field("hov", &ZDEKettle::hov);
    type.Field("targetPoint", &ZDEKettle::targetPoint);
    type.Field("rotatePoint", &ZDEKettle::rotatePoint);
    type.Field("ps", &ZDEKettle::ps);
    type.Field("snapPosition", &ZDEKettle::snapPosition);
    type.Event("OnStartPouring", &ZDEKettle::OnStartPouring);
    type.Event("OnStopPouring", &ZDEKettle::OnStopPouring);
}
template struct Registered<ZDEKettle>;
