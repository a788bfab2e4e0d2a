#include <algorithm>
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/content/ContentCheck.h"
#include "engine/content/ContentName.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/math/Box.h"
#include "engine/physics/Body.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/order/DrawOrder.h"
#include "engine/render/order/SortingGroup.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/behaviours/data/ZDEDataHolder.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sharing/ZDShareItem.h"
#include "game/core/spawners/ZDClickSpawner.h"
#include "game/core/spawners/ZDConstantSpawner.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/core/world/ZDRoom.h"
#include "game/kit/Effects.h"
#include "game/kit/Holders.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/menus/travel/ZDCHotAirBalloon.h"

namespace {
constexpr std::string_view BackpackType = "Miscs\\Backpack";
const ContentName<ZDCHotAirBalloon> AnimalTag("Animals", NameOf::Tag);

Ref<ZDSocket> BackpackOf(const ZDDraggableObject& thing) {
    auto sockets = thing.Owner().AllBelow<ZDSocket>();
    auto found = std::ranges::find_if(sockets, [](const auto& each) { return Kit::IsOfType(each, BackpackType); });
    return found == sockets.end() ? nullptr : *found;
}

// What is not simulated cannot be picked: a finger takes the whole backpack out of the bag.
void SimulateContents(ZDSocket& backpack, bool simulated) {
    for (const Ref<ZDDraggableObject>& inside : backpack.DraggablesList())
        if (inside) inside->Physics()->SetSimulated(simulated);
    if (Ref<Body> body = backpack.Owner().Get<Body>(); body && !backpack.Owner().Get<ZDDraggableObject>())
        body->SetSimulated(simulated);
}

/// Half of its picture does.
bool LooksOverFront(ZDDraggableObject& thing, const ZDSocket& bag) {
    constexpr int Across = 5;  // so many spots each way
    Ref<SpriteRenderer> picture = thing.Sprites()->MainSprite();
    if (!picture) return true;
    std::vector<Ref<SpriteRenderer>> before = bag.Owner().AllBelow<SpriteRenderer>();
    std::erase_if(before, [&](const Ref<SpriteRenderer>& each) {
        return each->Owner().Above<ZDDraggableObject>() ||
               DrawOrder::NumberOf(*each) < DrawOrder::NumberOf(thing.SortingGroup());
    });
    const Box look = picture->WorldBounds();
    int all = 0, seen = 0;
    for (int i = 0; i < Across * Across; ++i) {
        const Vec2 share = Vec2{static_cast<float>(i % Across), static_cast<float>(i / Across)} / (Across - 1);
        const Vec2 spot = Vec2(look.Min()) + Vec2{look.Size().x * share.x, look.Size().y * share.y};
        if (!picture->IsShownAt(spot)) continue;
        ++all;
        seen += std::ranges::none_of(before, [&](const Ref<SpriteRenderer>& each) { return each->IsOpaqueAt(spot); });
    }
    return 2 * seen >= all;
}

// The socket places it by its full height, and it may have shrunk. What the bag's front would hide lies higher up.
void StandOnGround(ZDDraggableObject& thing, ZDSocket& bag) {
    constexpr float Front = 0.5f, Step = 0.1f;
    const float gap = thing.Physics()->DraggableCollider()->Bounds().Min().y - bag.Collider()->Bounds().Min().y;
    if (gap > 0) thing.SetLocalPositionY(thing.LocalPositionY() - gap);
    for (float up = 0; up < Front && !LooksOverFront(thing, bag); up += Step)
        thing.SetLocalPositionY(thing.LocalPositionY() + Step);
}

bool IsTagged(const ZDDraggableObject& thing, std::string_view part) {
    return thing.Owner().tag.find(part) != std::string::npos;
}
}

ZDCHotAirBalloon::BagItem::BagItem(ZDDraggableObject* thing) : draggable(thing), weight(1) {
    if (Ref<ZDSocket> backpack = BackpackOf(*thing)) weight += backpack->Count();
}

// The load has put it among the visitors, unless it was last saved here. One that hangs in another room, where a trip
// has ended, stays there until somebody comes to the balloon.
void ZDCHotAirBalloon::FetchBag() {
    for (const Ref<ZDShareItem>& item : ZDShareItem::FindAllShareItems(Scenes::Active())) {
        if (bagID == 0 || !ZDShareItem::IsPresent(item) || item->shareInformations.staticObjectID != bagID) continue;
        if (!ZDUtilities::IsChildOf(*item, *this)) {
            if (!IsInBalloonRoom() && item->Owner().Above<ZDRoom>()) return;
            item->UpdateCurrentGame();
            item->Place().SetParent(charSocket->Place().Parent());
            item->Place().SetPosition(BagPlace);
            bagSocket = item->Owner().Get<ZDSocket>();
        }
        break;
    }
    if (!bagSocket) return;
    Kit::EachBelow<ZDSocket>(&bagSocket->Owner(), Inactive::Skip, [](ZDSocket& socket) {
        if (Kit::IsOfType(&socket, BackpackType)) SimulateContents(socket, false);
    });
    ArrangeBag();
    ListenToBag();
}

void ZDCHotAirBalloon::ListenToBag() {
    using Self = ZDCHotAirBalloon;
    if (!bagSocket) return;
    bagSocket->draggableIgnoreInterogations.Add(this, &Self::BagSocket_DraggableIgnoreInterogations);
    bagSocket->OnBeforeReceivedObject.AddOnce(this, &Self::HandleBagBeforeReceived);
    bagSocket->OnReceivedObject.AddOnce(this, &Self::HandleBagReceived);
    bagSocket->OnRemovedObject.AddOnce(this, &Self::HandleBagRemoved);
}

bool ZDCHotAirBalloon::BagSocket_DraggableIgnoreInterogations(ZDDraggableObject* draggable, Vec2) {
    return IsTagged(*draggable, AnimalTag);
}

// ---- packing

void ZDCHotAirBalloon::HandleBagBeforeReceived(Object*, ZDDraggableObject* draggable) {
    if (bagSocket->isRestoring) return;
    discardItems.clear();
    std::erase_if(bagInventory, [&](const BagItem& item) {  // taken out since it was weighed
        return !item.draggable || item.draggable == draggable || Kit::SocketOf(*item.draggable) != bagSocket;
    });
    for (const Ref<ZDDraggableObject>& held : bagSocket->DraggablesList())
        if (held && held != draggable && !std::ranges::count(bagInventory, held, &BagItem::draggable))
            bagInventory.emplace_back(held);
    if (Ref<ZDSocket> backpack = BackpackOf(*draggable)) {
        if (backpack->Count() > 0) Log::Info("hereee");
        SimulateContents(*backpack, false);
    }
    CalculateDiscardItems(0);
    float scale = CalculateNewScale(draggable);
    draggable->Place().SetScale({scale, scale, 1});
}

void ZDCHotAirBalloon::CalculateDiscardItems(int count) {
    int weight = 0;
    for (const BagItem& item : bagInventory)
        if (!Kit::Contains(discardItems, item.draggable)) weight += item.weight;
    if (weight < BagWeightLimit) return;
    discardItems.push_back(bagInventory.at(static_cast<size_t>(count)).draggable);
    CalculateDiscardItems(count + 1);
}

float ZDCHotAirBalloon::CalculateNewScale(ZDDraggableObject* draggable) {
    Vec2 bag = bagSocket->Owner().Get<BoxCollider>()->Size();
    Vec3 thing = draggable->Physics()->DraggableCollider()->Bounds().Size();
    return std::min({1.f, bag.x / thing.x, bag.y / thing.y});
}

void ZDCHotAirBalloon::HandleBagReceived(Object*, ZDDraggableObject* draggable) {
    if (bagSocket->isRestoring) return;
    StartRoutine(DiscardItem());
    const SceneObject& thing = draggable->Owner();
    if (thing.Below<ZDClickSpawner>() || thing.Below<ZDConstantSpawner>() || IsTagged(*draggable, "Animal"))
        bagSocket->Discard(draggable);
}

void ZDCHotAirBalloon::HandleBagRemoved(Object*, ZDDraggableObject* draggable) {
    if (!draggable) return;
    draggable->Place().SetScale({1, 1, 1});
    if (Ref<ZDSocket> backpack = BackpackOf(*draggable)) SimulateContents(*backpack, true);
}

void ZDCHotAirBalloon::ArrangeBag() {
    constexpr float Width = 1.2f;  // things look out at the sides, too
    Spread(*bagSocket, Width);
    for (const Ref<ZDDraggableObject>& thing : bagSocket->DraggablesList())
        if (thing) StandOnGround(*thing, *bagSocket);
}

Routine ZDCHotAirBalloon::DiscardItem() {
    co_await NextFrame();  // it has its place in the draw order
    ArrangeBag();
    co_await Seconds(0.5f);
    ThrowOut();
}

void ZDCHotAirBalloon::ThrowOut() {
    for (const Ref<ZDDraggableObject>& thing : std::exchange(discardItems, {})) {
        if (!thing || !bagSocket || Kit::SocketOf(*thing) != bagSocket) continue;
        bagSocket->Discard(thing);
        if (thing) thing->Physics()->AddForce({Chance().Between(-4.f, 4.f), 10}, ForceMode::Impulse);
    }
    bagInventory.clear();
    socketLocks.clear();
}

// ---- from a passenger's hand

bool ZDCHotAirBalloon::FindBag() {
    if (bagSocket) return true;
    Log::Error("Bag socket is null", this);
    if (!balloon) {
        Log::Error("Balloon is null", this);
        return false;
    }
    const auto& parts = balloon->Place().Children();
    if (!parts.empty()) bagSocket = parts.back()->Owner().Get<ZDSocket>();
    if (!bagSocket) Log::Error("Temp Bag Socket is null", this);
    return bagSocket;
}

void ZDCHotAirBalloon::LockSockets() {
    socketLocks.clear();
    for (ZDSocket* socket : {bagSocket, charSocket, frontCharSocket}) socketLocks.push_back(socket->Collider()->Lock());
}

Routine ZDCHotAirBalloon::TeleportToBag(Ref<ZDDraggableObject> draggable) {
    if (!FindBag()) co_return;
    LockSockets();
    travelling.push_back(draggable);
    Kit::PlaySound(poofSound);
    Kit::SpawnEffect(ps, draggable->WorldPosition());
    draggable->Sprites()->SetScale({0.001f, 0.001f});
    co_await Seconds(0.5f);

    socketLocks.clear();
    if (!draggable || std::erase(travelling, draggable) == 0) co_return;
    bool isPacked = PutInBag(*draggable);
    if (!draggable) co_return;
    draggable->Sprites()->SetScale({0.001f, 0.001f});
    Tweens::Start(&draggable->Sprites()->Owner(),
                  {.kind = TweenKind::ScaleTo, .to = Vec3{1, 1, 1}, .time = 1, .ease = Ease::OutElastic});
    draggable->Sprites()->RestsWithin(1, draggable->Sprites()->LocalRotation());  // no tap stops that
    if (isPacked && bagSocket->Count() >= BagWeightLimit) LockSockets();          // until the bag has thrown out
}

bool ZDCHotAirBalloon::PutInBag(ZDDraggableObject& draggable) {
    draggable.Sprites()->SetScale({1, 1});
    if (draggable.isMoving || !bagSocket) return false;  // a finger has taken it meanwhile
    if (Ref<ZDSocket> holder = Kit::SocketOf(draggable)) holder->Remove(&draggable);
    draggable.SetWorldPosition(bagSocket->WorldPosition() +
                               Vec2{Chance().Between(-0.5f, 0.5f), Chance().Between(-0.05f, 0.2f)});
    if (bagSocket->Receive(&draggable)) return true;
    draggable.BeginDrop();
    return false;
}

// For a save or a change of room, which would find a thing shrunk to nothing.
void ZDCHotAirBalloon::FinishPacking() {
    socketLocks.clear();
    for (const Ref<ZDDraggableObject>& thing : std::exchange(travelling, {}))
        if (thing) PutInBag(*thing);
    ThrowOut();
    if (!bagSocket) return;
    for (const Ref<ZDDraggableObject>& thing : bagSocket->DraggablesList()) {
        if (!thing) continue;
        Tweens::Stop(&thing->Sprites()->Owner(), TweenKind::ScaleTo);
        thing->Sprites()->SetScale({1, 1});
    }
}

namespace {
/// What lies about for a hand, and neither works on other things nor has a place or a use of its own, is a toy, and
/// comes along.
bool IsToy(const ZDDraggableObject& thing) {
    const SceneObject& object = thing.Owner();
    auto isForDolls = [](std::string_view type) { return type.starts_with("Default\\Char"); };
    return thing.ContainsTagType("Default\\CharLeftHand") && thing.hoverTags.empty() &&
           std::ranges::all_of(thing.socketTags, isForDolls,
                               [](const ZDSocketTag& tag) { return tag.socketTag.name; }) &&
           object.IsActive() && !IsTagged(thing, AnimalTag) && !object.Get<ZDEDataHolder>() &&
           !object.Below<ZDSocket>() && !object.Above<ZDSpawnerBase>();
}

const bool areToysPacked = ContentCheck::Add<ZDDraggableObject>([](ZDDraggableObject& thing, ContentCheck& check) {
    if (IsToy(thing) && !ZDShareItem::Travels(thing.Owner()) && !check.All<ZDCHotAirBalloon>().empty())
        check.Report(thing, "socketTags", "a toy travels: write \"travels\": true");
});
}
