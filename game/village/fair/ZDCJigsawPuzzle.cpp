#include "game/village/fair/ZDCJigsawPuzzle.h"
#include <algorithm>
#include <utility>
#include "engine/animation/AnimationName.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/content/ContentName.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/IInput.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sockets/ZDSimpleSensitiveTarget.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/spawners/ZDClickSpawner.h"
#include "game/kit/Effects.h"
#include "game/kit/Holders.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"
#include "game/menus/currency/Joys.h"

static const ContentName<ZDCJigsawPuzzle> PuzzlePieceTag("JigSawPuzzle", NameOf::Tag), HeartPiece("puzzleHeart");
static const AnimatorName<ZDCJigsawPuzzle> PuzzleSolved("Start");

static bool IsJigsawPiece(const ZDDraggableObject* thing) { return thing && thing->Owner().tag == PuzzlePieceTag; }

void ZDCJigsawPuzzle::Start() {
    Fill(anim);
    FillFromCildren(psPos);
    if (FillFromCildren(spawner)) spawner->OnDraggableSpawned.Add(this, &ZDCJigsawPuzzle::HandleSpawned);
    for (const Ref<ZDSocket>& place : BoardPlaces())
        place->OnReceivedObject.Add(this, &ZDCJigsawPuzzle::HandleReceivedObject);
    ZDCameraManager::Instance()->onPointerDown.Add(this, &ZDCJigsawPuzzle::HandleFinger);
    ZDCameraManager::Instance()->onPointerUp.Add(this, &ZDCJigsawPuzzle::HandleFinger);
    HandleFinger({});  // it may have been saved with a piece in a finger
}

std::vector<Ref<ZDSocket>> ZDCJigsawPuzzle::BoardPlaces() const {
    auto sockets = Owner().AllBelow<ZDSocket>();
    std::erase_if(sockets, [](const Ref<ZDSocket>& each) { return !each->Owner().Below<ZDSimpleSensitiveTarget>(); });
    return sockets;
}

std::vector<Ref<ZDDraggableObject>> ZDCJigsawPuzzle::Pieces() const {
    auto things = Owner().AllBelow<ZDDraggableObject>();
    std::erase_if(things, [](const Ref<ZDDraggableObject>& each) { return !IsJigsawPiece(each); });
    return things;
}

// ---- solved

void ZDCJigsawPuzzle::HandleReceivedObject(Object* sender, ZDDraggableObject*) {
    auto* place = dynamic_cast<ZDSocket*>(sender);
    if (!place) return;
    if (!place->isRestoring) return CheckIfPuzzleSet();
    // The game was closed during the celebration: the gems are still due.
    if (!puzzleSet && IsComplete()) Celebrate();
}

bool ZDCJigsawPuzzle::IsComplete() const {
    return std::ranges::all_of(
        BoardPlaces(), [](const Ref<ZDSocket>& place) { return bool(place->Owner().Below<ZDDraggableObject>()); });
}

void ZDCJigsawPuzzle::CheckIfPuzzleSet() {
    puzzleSet = false;
    if (!IsComplete()) return;
    Joys::Celebrate(WorldPosition());
    Celebrate();
}

void ZDCJigsawPuzzle::Celebrate() {
    puzzleSet = true;
    Kit::PlayState(anim, PuzzleSolved);
    Kit::PlaySoundAt(*this, sound, 0.4f);
    for (const Ref<ZDDraggableObject>& piece : Pieces()) piece->Physics()->SetSimulated(false);
}

void ZDCJigsawPuzzle::ReleaseDraggables() {
    for (const Ref<ZDDraggableObject>& piece : Pieces())
        if (piece->Owner().name == HeartPiece)
            return Tweens::Start(&piece->Owner(), {.kind = TweenKind::ShakeRotation,
                                                   .to = OnlyZ(50),
                                                   .time = 2,
                                                   .then = {this, &ZDCJigsawPuzzle::PlayPs}});
    PlayPs();  // without a heart, the pieces must still come free
}

void ZDCJigsawPuzzle::PlayPs() {
    for (const Ref<ZDDraggableObject>& piece : Pieces()) piece->Physics()->SetSimulated(true);
    Kit::PlayEffect(psPos);
    StartRoutine(GenerateGems(Pieces()));
}

Routine ZDCJigsawPuzzle::GenerateGems(std::vector<Ref<ZDDraggableObject>> pieces) {
    co_await Seconds(0.3f);
    SortDraggables(pieces);
    for (int gem = 0; gem < 2 && spawner; ++gem) spawner->GenerateNewItem();
}

void ZDCJigsawPuzzle::SortDraggables(const std::vector<Ref<ZDDraggableObject>>& pieces) {
    puzzleSet = false;
    std::vector<Ref<ZDSocket>> free = places;
    for (const Ref<ZDDraggableObject>& piece : pieces) {
        if (free.empty()) return;
        if (piece && piece->isMoving) continue;
        auto place = free.begin() + Chance().Below(0, Kit::Count(free));
        Kit::GlideToSocket(piece, *place);
        free.erase(place);
    }
}

void ZDCJigsawPuzzle::HandleSpawned(Object*, ZDDraggableObject* draggable) {
    draggable->BeginDrop();
    draggable->Physics()->AddForce({Chance().Between(-2.f, 2.f), 10}, ForceMode::Impulse);
}

// ---- pieces in fingers

void ZDCJigsawPuzzle::HandleFinger(Vec2) { StartRoutine(UpdateVis()); }

Routine ZDCJigsawPuzzle::UpdateVis() {
    co_await EndOfFrame();  // only then does the camera manager know what a finger has taken or let go
    const std::vector<Ref<ZDDraggableObject>> before = std::exchange(set, {});
    for (const Ref<IInput>& held : ZDCameraManager::Instance()->GetCurrentObjects())
        if (auto* piece = dynamic_cast<ZDDraggableObject*>(held.Get()); IsJigsawPiece(piece)) set.emplace_back(piece);
    Kit::Show(transparentItems, !set.empty());
    for (const Ref<ZDDraggableObject>& piece : before)
        if (piece && !Kit::Contains(set, piece)) TakeBack(*piece);
}

// What was let go on the board and doesn't fit there goes back beside it. A solved board deals all of them out itself.
void ZDCJigsawPuzzle::TakeBack(ZDDraggableObject& piece) {
    if (puzzleSet || Kit::SocketOf(piece)) return;
    const bool isOnBoard = std::ranges::any_of(
        BoardPlaces(), [&](const Ref<ZDSocket>& place) { return place->Collider()->Contains(piece.WorldPosition()); });
    auto free = std::ranges::find_if(places, [](const Ref<ZDSocket>& place) { return place && place->Count() == 0; });
    if (isOnBoard && free != places.end()) Kit::GlideToSocket(&piece, *free);
}

void ZDCJigsawPuzzle::Describe(TypeBuilder<ZDCJigsawPuzzle>& type) {
    type.Name("Game", "Zandrel.Custom.Village.ZDCJigsawPuzzle");
    type.Base<ZDBehaviour>();
    type.Field("sound", &ZDCJigsawPuzzle::sound);
    type.Field("transparentItems", &ZDCJigsawPuzzle::transparentItems);
    type.Field("places", &ZDCJigsawPuzzle::places);
    type.Method("ReleaseDraggables", &ZDCJigsawPuzzle::ReleaseDraggables);
    type.Method("PlayPs", &ZDCJigsawPuzzle::PlayPs);
}
template struct Registered<ZDCJigsawPuzzle>;
