#include "game/behaviours/effects/ZDEDestroyEffect.h"
#include <algorithm>
#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Transform.h"
#include "game/behaviours/effects/IHasCrumbColor.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/world/ZDGameManager.h"
#include "game/kit/Colors.h"
#include "game/kit/Effects.h"
#include "game/kit/Holders.h"
#include "game/kit/Objects.h"

static bool SwallowsWithoutPuff(const ZDSocket* socket) {
    return std::ranges::any_of(ZDEDestroyEffect::ignoredSocketTags,
                               [&](std::string_view type) { return Kit::IsOfType(socket, type); });
}

void ZDEDestroyEffect::Start() {
    Kit::Hide(effectGO);
    Fill(foodItem);
    // A thing that leaves play is mostly not deactivated, but hidden at its start place.
    if (Ref<ZDDraggableObject> draggable = Owner().Get<ZDDraggableObject>())
        draggable->OnDestroyEvent.Add(this, &ZDEDestroyEffect::HandleLeavesPlay);
}

void ZDEDestroyEffect::OnPointerDown(Object*, Vec2) { inHand = true; }

void ZDEDestroyEffect::OnPointerUp(Object*, Vec2) {
    timer = Clock::Now();
    inHand = false;
}

void ZDEDestroyEffect::Update() {
    if (!(countdown > 0) || inHand || Clock::Now() <= timer + countdown) return;
    timer = Clock::Now() + Chance().Below(30, 60);
    Destroy();
}

void ZDEDestroyEffect::Destroy() {
    if (Kit::SocketOf(*this) && !destroyIfInSocket) return;
    if (Ref<ZDDraggableObject> draggable = Owner().Get<ZDDraggableObject>()) draggable->DestroyMe();
    else DestroyMe();
}

bool ZDEDestroyEffect::Valid() const { return !SwallowsWithoutPuff(Owner().Above<ZDSocket>()); }

// The bin takes a thing out of its socket first, and then out of play.
void ZDEDestroyEffect::OnRemovedFromSocket(Object*, ZDSocket* socket) {
    if (SwallowsWithoutPuff(socket)) quietFrame = Clock::Frame();
}

void ZDEDestroyEffect::HandleLeavesPlay(Object*) { Puff(); }

void ZDEDestroyEffect::OnDisabled() {
    inHand = false;
    Puff();
}

void ZDEDestroyEffect::Puff() {
    auto game = ZDGameManager::Instance();
    bool isPlayed = game && game->GameStarted && !ZDSharing::Instance().IsLoading;  // not while rooms are exchanged
    if (!isPlayed || dontTrigger || !IsEnabled() || !effectGO || !Valid() || quietFrame == Clock::Frame()) return;
    quietFrame = Clock::Frame();

    SceneObject& puff = Copy(*effectGO, WorldPosition3(), effectGO->Place().Angles());
    Kit::NeverSave(&puff);
    DestroyAfter(&puff, effectDuration);
    puff.SetActive(true);  // first, since its particles may only be made when it wakes
    if (foodItem && !Kit::IsSameColor(foodItem->CrumbColor(), Kit::White))
        Kit::TintEffects(&puff, foodItem->CrumbColor());
    if (Ref<ZDDraggableObject> draggable = Owner().Get<ZDDraggableObject>())
        Kit::EachBelow<Renderer>(&puff, Inactive::Include,
                                 [&](Renderer& renderer) { renderer.sortingOrder = draggable->SortingOrder(); });
}

void ZDEDestroyEffect::Describe(TypeBuilder<ZDEDestroyEffect>& type) {
    using Self = ZDEDestroyEffect;
    type.Name("Game", "Zandrel.Extensions.ZDEDestroyEffect");
    type.Base<ZDInteractive>();
    type.Field("effectGO", &Self::effectGO);
    type.Field("destroyIfInSocket", &Self::destroyIfInSocket);
    type.Field("countdown", &Self::countdown);
    type.Field("effectDuration", &Self::effectDuration);
    type.Field("dontTrigger", &Self::dontTrigger);
    type.Method("Destroy", &Self::Destroy);
}
template struct Registered<ZDEDestroyEffect>;

void Describe(TypeBuilder<IHasCrumbColor>& type) { type.Name("Game", "Zandrel.Extensions.IHasCrumbColor"); }
template struct Registered<IHasCrumbColor>;
