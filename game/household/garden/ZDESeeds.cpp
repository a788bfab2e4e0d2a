#include "game/household/garden/ZDESeeds.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/render/Material.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Renderer.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/order/SortingGroup.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/household/garden/ZDESprout.h"
#include "game/kit/Blend.h"
#include "game/kit/Effects.h"
#include "game/kit/Holders.h"
#include "game/kit/Maths.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/TapLock.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

Ref<ZDSprites> ZDESeeds::Sprites() { return Draggable()->Sprites(); }

void ZDESeeds::MyInit() {
    if (seedsWhenFull == 0) seedsWhenFull = numberOfSeeds;
    ZDSharing::Instance().onBeforeSave.AddOnce(this, &ZDESeeds::HandleBeforeSave);
    Draggable()->OnDestroyEvent.AddOnce(this, &ZDESeeds::Refill);
    if (!plant)
        Log::Error("Check where the plant blueprint lies, it belongs with the constant assets: " + Owner().name, this);
}

bool ZDESeeds::IsFreeSoil(const ZDSocket& socket) const {
    return socket.HasTag(container.socketTag) && !socket.Owner().Below<ZDESprout>();
}

// ---- carried

void ZDESeeds::OnPointerDown(Object*, Vec2) {
    if (!plant) return;
    for (const Ref<ZDSocket>& socket : ZDUtilities::FindAllComponentsOfType<ZDSocket>(false))
        if (socket->Owner().IsActiveInHierarchy() && IsFreeSoil(*socket) && socket->maxAcceptedItems != 0)
            ShowGhost(*socket);
}

void ZDESeeds::ShowGhost(ZDSocket& soil) {
    SceneObject& ghost = Copy(*plant, &soil.Owner());
    ghosts.push_back(&ghost);
    Kit::NeverSave(&ghost);
    ghost.Place().SetPosition({});
    ghost.Place().SetParent(soil.Place().Parent());  // inside the soil it would count as planted
    if (Ref<ZDESprout> sprout = ghost.Get<ZDESprout>()) {
        if (sprout->growThis) sprout->growThis->SetScale({1, 1, 1});
        if (!isBush) {
            sprout->SetFlowerScaleToOne();
            sprouts.push_back(sprout);
        }
        if (flower) sprout->SetFlowerSprites(flower);
        if (sprout->destroyClickable) sprout->destroyClickable->SetActive(false);
    }
    Kit::EachBelow<SpriteRenderer>(&ghost, Inactive::Include, [&](Renderer& each) { each.sharedMaterial = shaderMat; });
    Kit::EachBelow<Collider>(&ghost, Inactive::Include, [](Collider& each) { each.SetEnabled(false); });
    if (Ref<SortingGroup> group = ghost.Get<SortingGroup>()) group->sortingOrder = soil.SortingOrder() + 1;
}

void ZDESeeds::RemoveGhosts() {
    for (const Ref<SceneObject>& ghost : std::exchange(ghosts, {})) {
        std::erase_if(sprouts, [&](const Ref<ZDESprout>& each) { return !each || &each->Owner() == ghost.Get(); });
        Destroy(ghost);
    }
}

void ZDESeeds::OnPointerUp(Object*, Vec2) { RemoveGhosts(); }
void ZDESeeds::OnOverSocketHold(Object*, ZDSocket* socket) { Snap(socket); }

void ZDESeeds::Snap(ZDSocket* socket) {
    if (!IsFreeSoil(*socket)) return;
    Sprites()->SetLocalRotation(container.rotate);
    SetWorldPosition(socket->WorldPosition() + container.offset);
}

void ZDESeeds::OnOverSocketExit(Object*, ZDSocket* socket) {
    if (socket->HasTag(container.socketTag)) Sprites()->SetLocalRotation(0);
}

// ---- planting

void ZDESeeds::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    if (!socket->HasTag(container.socketTag)) return;
    if (!plant || !IsFreeSoil(*socket)) return socket->Discard(Draggable());
    --numberOfSeeds;
    unplantedSoil = socket;
    isPlanting = true;
    StartRoutine(YMove());
}

Routine ZDESeeds::YMove() {
    Kit::TapLock lock(Owner());
    Vec2 from = Sprites()->LocalPosition();
    for (float t : Kit::Blend(0.6f)) {
        float share = 0.5f + t / 2;  // it jumps half of the way at once
        Sprites()->SetLocalPosition(from + Vec2{0, 0.7f * share});
        Sprites()->SetLocalRotation(Kit::Mix(container.rotate, 130.f, share));
        co_await NextFrame();
    }
    Plant();
    if (Ref<ParticleSystem> seeds = seedParticle ? seedParticle->ParticleSystem() : nullptr)
        seeds->Place().SetAngles({320, -90, 270});
    Kit::PlayEffect(seedParticle);
    seedingSoundController.Play(*this, seedingSound);
    co_await Seconds(1.5f);

    seedingSoundController.Stop();
    Kit::StopEffect(seedParticle);
    Kit::PlaySoundAt(*this, boomSound);
    Kit::RestartEffect(boomParticle);
    Ref<ParticleSystem> burst = boomParticle ? boomParticle->ParticleSystem() : nullptr;
    if (burst && numberOfSeeds <= 0) co_await HandleSeedTextures(burst->duration);
    else Leave();
}

// The plant gets all that it needs at once, so that a save in the next second stores a whole one.
void ZDESeeds::Plant() {
    Ref<ZDSocket> soil = std::exchange(unplantedSoil, nullptr);
    if (!soil) return;
    SceneObject& planted = Copy(*plant, &soil->Owner());
    planted.Place().SetPosition({});
    planted.Place().SetAngles({});
    Ref<ZDESprout> sprout = planted.Get<ZDESprout>();
    if (!sprout || isBush || !flower) return;
    sprout->SetFlowerSprites(flower);
    if (draggableFlower) sprout->draggable = draggableFlower;
    if (!growSprites.empty()) sprout->SetGrowSprites(growSprites);
    if (Ref<SortingGroup> group = planted.Get<SortingGroup>()) group->sortingOrder = soil->SortingOrder() + 1;
    Draggable()->UpdateSorting(soil->SortingOrder() + 2, SpriteLayer::S_INTERACTIVE);
}

Routine ZDESeeds::HandleSeedTextures(float delay) {
    Sprites()->DisableAll();
    co_await Seconds(delay);
    Leave();
}

void ZDESeeds::Leave() {
    isPlanting = false;
    Sprites()->EnableAll();
    Reset();
    if (!boomParticle || numberOfSeeds <= 0) Draggable()->DestroyMe();
}

void ZDESeeds::Reset() {
    Sprites()->SetLocalRotation(0);
    Sprites()->SetLocalPosition({});
    Draggable()->Physics()->UpdateDragCollider();
    Draggable()->Physics()->UpdateSupportCollider();
    if (Ref<ZDSocket> socket = Kit::SocketOf(*this)) socket->Discard(Draggable());
}

void ZDESeeds::HandleBeforeSave() {
    if (!isPlanting) return;
    StopRoutines();
    seedingSoundController.Stop();
    Kit::StopEffect(seedParticle);
    Kit::StopEffect(boomParticle);
    Plant();
    Leave();
}

void ZDESeeds::Describe(TypeBuilder<ZDESeeds>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDESeeds");
    type.Base<ZDInteractive>();
    type.Field("seedingSound", &ZDESeeds::seedingSound);
    type.Field("flower", &ZDESeeds::flower);
    type.Field("container", &ZDESeeds::container);
    type.Field("shaderMat", &ZDESeeds::shaderMat);
    type.Field("plant", &ZDESeeds::plant);
    type.Field("draggableFlower", &ZDESeeds::draggableFlower);
    type.Field("growSprites", &ZDESeeds::growSprites);
    type.Field("seedParticle", &ZDESeeds::seedParticle);
    type.Field("boomParticle", &ZDESeeds::boomParticle);
    type.Field("boomSound", &ZDESeeds::boomSound);
    type.Field("isBush", &ZDESeeds::isBush);
    type.Field("numberOfSeeds", &ZDESeeds::numberOfSeeds);
    type.Field("seedsWhenFull", &ZDESeeds::seedsWhenFull);
    type.Method("Reset", &ZDESeeds::Reset);
}
template struct Registered<ZDESeeds>;
