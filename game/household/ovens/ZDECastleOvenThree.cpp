#include "game/household/ovens/ZDECastleOvenThree.h"
#include <algorithm>
#include <string>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Collider.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/behaviours/frames/ZDEClickObjectAnimation.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/spawners/ZDClickSpawner.h"
#include "game/core/spawners/ZDConstantSpawner.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

namespace {
bool IsMeat(const ZDDraggableObject& thing) { return Kit::NameContains(thing.Owner().name, "meat"); }

bool IsBakingTray(const ZDDraggableObject& thing) {
    for (const char* name : {"Box/Tray", "box/tray", "Box/tray", "box/Tray"})
        if (thing.Owner().name.find(name) != std::string::npos) return true;
    return false;
}

Ref<SpriteRenderer> FirstSpriteOf(ZDDraggableObject& thing) {
    Transform* first = Kit::At(thing.Sprites()->Place().Children(), 0);
    return first ? first->Owner().Get<SpriteRenderer>() : nullptr;
}
}

void ZDECastleOvenThree::Wake() {
    if (sock) sock->draggableIgnoreInterogations.Add(this, &ZDECastleOvenThree::ValidateDraggable);
}

void ZDECastleOvenThree::Start() {
    if (door) door->onStartAnimReached.Add(this, &ZDECastleOvenThree::OnClosing);
    Light(-1);
    CallLater(&ZDECastleOvenThree::BakeAnew, 0);  // when the rack knows what lies in it
}

// The game may have ended in a bake. Whatever goes by the door hears of it, too.
void ZDECastleOvenThree::BakeAnew() {
    if (door && !door->isPlaying && !door->inverse) door->onStartAnimReached.Raise(door);
}

bool ZDECastleOvenThree::ValidateDraggable(ZDDraggableObject* draggable, Vec2) {
    Ref<SpriteRenderer> picture = draggable->Sprites()->MainSprite();
    bool isRawTray = IsBakingTray(*draggable) && picture && picture->sprite != metalPlate;
    return !isRawTray && !IsMeat(*draggable);
}

void ZDECastleOvenThree::OnClosing(Object*) {
    if (bake) return;
    Light(-1);
    Ref<ZDDraggableObject> food = sock ? sock->FirstChild() : nullptr;
    if (!food) return;
    Ref<SpriteRenderer> picture = FirstSpriteOf(*food);
    if (IsMeat(*food) || (picture && picture->sprite != metalPlate))
        bake = StartRoutine(IndicatorAnimation(IsMeat(*food)));
}

void ZDECastleOvenThree::OnOpening(Object*) { doorLock = {}; }

void ZDECastleOvenThree::Light(int number) {
    for (int i = 0; i < Kit::Count(indicator); ++i) Kit::Enable(Kit::At(indicator, i), i == number);
}

Routine ZDECastleOvenThree::IndicatorAnimation(bool onlyMeat) {
    ac.Loop(*this, workingSound);
    if (Ref<BoxCollider> box = door->Owner().Get<BoxCollider>()) doorLock = box->Lock();
    for (int i = 0; i < std::max(Kit::Count(indicator), 1); ++i) {
        Light(i);
        co_await Seconds(0.5f);
    }
    OnFoodIsCooked.Raise();
    if (Ref<ZDDraggableObject> tray = sock->FirstChild(); tray && !onlyMeat && !IsMeat(*tray)) BakeTray(*tray);
    ac.Stop();
    Kit::PlaySoundAt(*this, buzzSound);
    OnOpening(this);
    if (door->index == 0) door->PlayAnimation(true);
    bake = {};
}

void ZDECastleOvenThree::BakeTray(ZDDraggableObject& tray) {
    if (Ref<SpriteRenderer> picture = FirstSpriteOf(tray)) picture->sprite = metalPlate;
    // A sprite that is switched off gives the size of the tray with its dishes.
    Kit::EachBelow<SpriteRenderer>(&tray.Owner(), Inactive::Skip, [&](SpriteRenderer& each) {
        if (!each.IsEnabled()) tray.Physics()->customBounds = &each;
    });
    if (auto spawner = tray.Owner().Below<ZDClickSpawner>(Inactive::Include)) spawner->SetActive(true);
    if (auto spawner = tray.Owner().Below<ZDConstantSpawner>(Inactive::Include)) spawner->SetActive(true);
    StartRoutine(UpdateColliders(tray.Physics()));
}

Routine ZDECastleOvenThree::UpdateColliders(Ref<ZDPhysics> physics) {
    co_await Seconds(0.2f);
    if (!physics) co_return;
    physics->UpdateDragCollider();
    physics->UpdateSupportCollider();
}

void ZDECastleOvenThree::Describe(TypeBuilder<ZDECastleOvenThree>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECastleOvenThree");
    type.Base<ZDBehaviour>();
    type.Event("OnFoodIsCooked", &ZDECastleOvenThree::OnFoodIsCooked);
    type.Field("buzzSound", &ZDECastleOvenThree::buzzSound);
    type.Field("workingSound", &ZDECastleOvenThree::workingSound);
    type.Field("metalPlate", &ZDECastleOvenThree::metalPlate);
    type.Field("sock", &ZDECastleOvenThree::sock);
    type.Field("indicator", &ZDECastleOvenThree::indicator);
    type.Field("door", &ZDECastleOvenThree::door);
    type.Method("BakeAnew", &ZDECastleOvenThree::BakeAnew);
    type.Method("OnOpening", &ZDECastleOvenThree::OnOpening);
}
template struct Registered<ZDECastleOvenThree>;
