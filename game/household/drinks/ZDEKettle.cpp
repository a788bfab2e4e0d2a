#include "game/household/drinks/ZDEKettle.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/LayerMask.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/household/drinks/ZDECoffeeCup.h"
#include "game/kit/Work.h"

static Ref<ZDECoffeeCup> CupOf(const ZDHovering* region) {
    return region ? region->Owner().Above<ZDECoffeeCup>() : nullptr;
}

Transform* ZDEKettle::Body() const { return NumOfChilds() > 0 ? Place().Children().front() : nullptr; }

Ref<ZDHovering> ZDEKettle::RegionAtSpout() {
    if (!targetPoint) return nullptr;
    auto toFill = [this](const SceneObject& object) {
        Ref<ZDHovering> region = object.Get<ZDHovering>();
        Ref<ZDECoffeeCup> cup = CupOf(region);
        const bool hasRoom = cup && region->hoverTag == hov.hoverTag && cup->HasRoom();
        return hasRoom ? region : nullptr;
    };
    return Kit::FindWork(*Draggable(), targetPoint->WorldPosition(), LayerMask::Of(PhysicsLayer::L_SOCKET), toFill);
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
