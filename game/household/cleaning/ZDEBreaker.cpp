#include "game/household/cleaning/ZDEBreaker.h"
#include <cmath>
#include <ranges>
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/TaggedRoutines.h"
#include "engine/scene/Transform.h"
#include "game/behaviours/piles/ZDEStackable.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/household/drinks/ZDELiquidItem.h"
#include "game/household/food/ZDEFoodItem.h"
#include "game/household/table/ZDEPlate.h"
#include "game/kit/Blend.h"
#include "game/kit/Colors.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

std::vector<Ref<ZDEBreaker>> ZDEBreaker::broken;

void ZDEBreaker::OnEnabled() {
    if (Kit::IsEmptyColor(breakColor)) breakColor = Kit::White;
    if (!breakObj) return;
    Kit::EachBelow<SpriteRenderer>(&breakObj->Owner(), Inactive::Skip, [this](SpriteRenderer& piece) {
        if (&piece != liquidSprite.Get()) piece.color = Kit::WithAlpha(breakColor, 1);
    });
}

void ZDEBreaker::Start() {
    draggableObject = Draggable();
    draggableObject->OnDestroyEvent.Add(this, &ZDEBreaker::Unbreak);
    Fill(stackable);
    if (breakObj) Kit::Hide(&breakObj->Owner());
    if (status == BreakStatus::Broken) DestroyItem();
}

void ZDEBreaker::SetStatus(BreakStatus value) {
    status = value;
    hasLandedWhole = false;
    std::erase_if(broken, [this](const Ref<ZDEBreaker>& each) { return !each || each.Get() == this; });
    if (status != BreakStatus::Broken) return;
    broken.emplace_back(this);
    ZDSharing::Instance().onBeforeSave.AddOnce(this, &ZDEBreaker::ClearAway);
}

// Caught in its fall, it may be put down gently. One that only what it holds has saved breaks as soon as it is empty.
void ZDEBreaker::OnPointerDown(Object*, Vec2) {
    if (status == BreakStatus::WillBreak && !hasLandedWhole) SetStatus(BreakStatus::None);
}

void ZDEBreaker::OnPointerUp(Object*, Vec2) {
    if (status == BreakStatus::Broken || Draggable()->HaveASocketParent()) return;
    Ref<ZDPlacementCollider> surface = Draggable()->Physics()->PlacementHit(0).surface;
    if (!surface || surface->Owner().Layer() != PhysicsLayer::L_FLOOR) return;
    if (WorldPositionY() - surface->WorldPositionY() < breakPoint) return;
    SetStatus(BreakStatus::WillBreak);
    Draggable()->dropSoundVolume = 0;
}

void ZDEBreaker::CollisionBegan(const Collision& collision) { OnGroundPlaced(this, &collision.other); }

// What is merely put down hears of the ground before the finger has let go, and so stays whole.
void ZDEBreaker::OnGroundPlaced(Object*, Collider* surface) {
    if (status != BreakStatus::WillBreak || surface->Owner().Layer() != PhysicsLayer::L_FLOOR) return;
    Break();
    hasLandedWhole = status == BreakStatus::WillBreak;
}

void ZDEBreaker::Break() {
    if (!breakObj || !draggableObject || status == BreakStatus::Broken) return;
    if (stackable) BreakStackable();
    if (!EmptySockets()) return;

    draggableObject->LetGo();
    SetStatus(BreakStatus::Broken);
    if (stackable) stackable->canStack = false;
    draggableObject->Physics()->SetSimulated(false);
    Kit::PlaySound(breakSound);
    if (destroySocketContent)
        Kit::EachBelow<ZDDraggableObject>(&Owner(), Inactive::Skip, [this](ZDDraggableObject& held) {
            if (&held != draggableObject.Get() && ZDUtilities::IsChildOf(held, *this)) held.DestroyMe();
        });
    RememberLook();
    Kit::EachBelow<SpriteRenderer>(&draggableObject->Sprites()->Owner(), Inactive::Skip,
                                   [](SpriteRenderer& renderer) { renderer.SetEnabled(false); });
    Kit::Show(&breakObj->Owner());
    Spill();
    if (Ref<ZDEPlate> plate = Owner().Below<ZDEPlate>(); spawnEmpty && plate && plate->hasSoup())
        Destroy(plate->soupInstance);
    OnBreak.Raise(this);
    if (status == BreakStatus::Broken)
        CallLater(&ZDEBreaker::DestroyItem, destroyTime);  // unless a listener has removed it
}

void ZDEBreaker::BreakStackable() {
    if (stackable->IsMember()) stackable->UnStack(stackable);
    stackable->stackParent = nullptr;
    for (const Ref<ZDEStackable>& member : std::vector(stackable->stack)) {
        if (!member) continue;
        stackable->Parent_RemoveOneFromStack(Place().Parent(), member, false);
        Ref<ZDEBreaker> breaker = member->Owner().Get<ZDEBreaker>();
        if (!breaker) continue;
        float aside = Chance().Between(-0.3f, 0.3f), lower = Chance().Between(-0.2f, -0.1f);
        member->SetWorldPosition(WorldPosition() + Vec2{aside, lower});
        breaker->Break();
    }
    stackable->Parent_RefreshStack();
}

bool ZDEBreaker::EmptySockets() {
    if (destroySocketContent) return true;
    if (!discardSocketContent) {
        Ref<ZDSocket> first = Owner().Below<ZDSocket>();
        return !first || first->Count() == 0;
    }
    Kit::EachBelow<ZDSocket>(&Owner(), Inactive::Skip, [this](ZDSocket& socket) {
        if (!ZDUtilities::IsChildOf(socket, *this)) return;  // it is part of something that fell out
        const std::vector<Ref<ZDDraggableObject>> held = socket.DraggablesList();
        for (const Ref<ZDDraggableObject>& item : held | std::views::reverse) {
            if (!item) continue;
            Kit::Enable(item->Physics()->DraggableCollider());
            socket.Discard(item);
        }
    });
    return true;
}

// The colours from the time of waking will not do: a drink or a paint may have changed them since.
void ZDEBreaker::RememberLook() {
    if (!wholeLook.empty()) return;
    Kit::EachBelow<SpriteRenderer>(&draggableObject->Sprites()->Owner(), Inactive::Include,
                                   [this](SpriteRenderer& renderer) {
                                       wholeLook.push_back({&renderer, renderer.color, renderer.IsEnabled()});
                                   });
}

void ZDEBreaker::Spill() {
    Ref<ZDEFoodItem> food = Owner().Get<ZDEFoodItem>();
    Ref<ZDELiquidItem> liquid = Owner().Get<ZDELiquidItem>();
    bool hasLeftovers = food && food->currentState > 0;
    if (!liquid) return Kit::Enable(liquidSprite, hasLeftovers);

    float level = std::exchange(liquid->scale, 1.f);
    hasLeftovers = !hasLeftovers && level > 0;
    if (!liquidSprite) return;
    Kit::EachBelow<SpriteRenderer>(&liquidSprite->Owner(), Inactive::Skip, [&](SpriteRenderer& puddle) {
        puddle.color = liquid->color;
        puddle.SetEnabled(hasLeftovers);
    });
    liquidSprite->Place().SetScale({level, 1, 1});
}

void ZDEBreaker::DestroyItem() { TaggedRoutines::Run(*this, "breakObj", YFade()); }

Routine ZDEBreaker::YFade() {
    RememberLook();
    for (float fade : Kit::Blend(1 / 6.f)) {
        for (const Look& look : wholeLook)
            if (look.renderer) look.renderer->color = Kit::Mix(breakColor, Kit::WithAlpha(breakColor, 0), fade);
        co_await NextFrame();
    }
    draggableObject->DestroyMe();
}

void ZDEBreaker::ClearAway() {
    if (status == BreakStatus::Broken) Draggable()->DestroyMe();
}

void ZDEBreaker::Unbreak(Object*) {
    CancelCalls(&ZDEBreaker::DestroyItem);
    TaggedRoutines::Stop(*this, "breakObj");
    for (const Look& look : std::exchange(wholeLook, {})) {
        if (!look.renderer) continue;
        look.renderer->color = look.color;
        look.renderer->SetEnabled(look.enabled);
    }
    if (breakObj) Kit::Hide(&breakObj->Owner());
    if (stackable && status == BreakStatus::Broken) stackable->canStack = true;
    draggableObject->Physics()->SetSimulated(true);
    draggableObject->dropSoundVolume = 1;
    SetStatus(BreakStatus::None);
}

void ZDEBreaker::SweepAt(Vec2 point) {
    if (broken.empty() || Kit::FindAt<ZDEBreaker>(point, LayerMask::Of(PhysicsLayer::L_INTERACTIVE))) return;
    for (const Ref<ZDEBreaker>& each : broken) {
        if (!each) continue;
        Box area = each->Draggable()->Physics()->DraggableCollider()->Bounds();
        Vec2 away = point - Vec2(area.center);
        if (std::abs(away.x) <= area.extents.x && std::abs(away.y) <= area.extents.y) return each->ClearAway();
    }
}

void ZDEBreaker::Describe(TypeBuilder<ZDEBreaker>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEBreaker");
    type.Base<ZDInteractive, ContactReceiver>();
    type.Field("breakObj", &ZDEBreaker::breakObj);
    type.Field("liquidSprite", &ZDEBreaker::liquidSprite);
    type.Field("breakSound", &ZDEBreaker::breakSound);
    type.Field("spawnEmpty", &ZDEBreaker::spawnEmpty);
    type.Field("destroySocketContent", &ZDEBreaker::destroySocketContent);
    type.Field("discardSocketContent", &ZDEBreaker::discardSocketContent);
    type.Event("OnBreak", &ZDEBreaker::OnBreak);
    type.Field("breakPoint", &ZDEBreaker::breakPoint);
    type.Field("destroyTime", &ZDEBreaker::destroyTime);
    type.Field("breakColor", &ZDEBreaker::breakColor);
    type.Method("Break", &ZDEBreaker::Break);
    type.Method("DestroyItem", &ZDEBreaker::DestroyItem);
}
template struct Registered<ZDEBreaker>;
