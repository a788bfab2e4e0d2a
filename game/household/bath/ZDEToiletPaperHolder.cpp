#include "game/household/bath/ZDEToiletPaperHolder.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/spawners/ZDClickSpawner.h"
#include "game/household/bath/ZDEToiletPaper.h"
#include "game/kit/Objects.h"

// A roll on the holder is neither seen nor carried: only its spawner takes fingers.
static void SetRollLoose(ZDEToiletPaper& roll, bool loose) {
    Kit::Enable(roll.Draggable()->Sprites()->MainSprite(), loose);
    roll.Draggable()->SetEnabled(loose);
    roll.SetCollider(loose);
}

void ZDEToiletPaperHolder::Start() {
    if (!Fill(paper_socket)) return;
    FillFromCildren(_full);
    RemoveRoll();
    paper_socket->OnBeforeReceivedObject.Add(this, &ZDEToiletPaperHolder::HandleRecieve);
}

void ZDEToiletPaperHolder::HandleRecieve(Object*, ZDDraggableObject* draggable) {
    Ref<ZDEToiletPaper> roll = draggable->Owner().Get<ZDEToiletPaper>();
    if (roll && !roll->isEmpty && roll->spawner) AddRoll(roll);
    else paper_socket->DiscardAll();
}

void ZDEToiletPaperHolder::SetLoaded(bool loaded) {
    Kit::Enable(_full, loaded);
    paper_socket->SetEnabled(!loaded);
    paper_socket->SetCollider(!loaded);
    if (!paper_spawn) return;
    paper_spawn->SetEnabled(loaded);
    paper_spawn->SetCollider(loaded);
}

void ZDEToiletPaperHolder::ShowRoll(SpriteRenderer& full, const ZDEToiletPaper& roll) {
    full.sprite = roll.holderSprite;
}

void ZDEToiletPaperHolder::AddRoll(ZDEToiletPaper* roll) {
    if (_full) ShowRoll(*_full, *roll);
    SetRollLoose(*roll, false);
    paper_spawn = roll->spawner;
    SetLoaded(true);
    paper_spawn->OnDraggableSpawned.Add(this, &ZDEToiletPaperHolder::HandleSpawn);
    // All of its pieces, also while somebody keeps those that it gave before.
    paper_spawn->itemsLeft = static_cast<int16_t>(paper_spawn->blueprintsToSpawn.size());
}

void ZDEToiletPaperHolder::HandleSpawn(Object*, ZDDraggableObject* draggable) {
    if (!draggable->isMoving) draggable->Physics()->SetKinematic(false);
    if (paper_spawn->itemsLeft == 0) RemoveRoll();
}

void ZDEToiletPaperHolder::RemoveRoll() {
    SetLoaded(false);
    if (paper_spawn) paper_spawn->OnDraggableSpawned.Remove(this, &ZDEToiletPaperHolder::HandleSpawn);
    paper_spawn = nullptr;

    // Not by the socket's list: after a load that is filled later than this starts.
    Ref<ZDEToiletPaper> roll = Owner().Below<ZDEToiletPaper>();
    if (!roll) return;
    SetRollLoose(*roll, true);
    roll->ChangeToEmpty();
    paper_socket->Discard(roll->Draggable());
}

void ZDEToiletPaperHolder::Describe(TypeBuilder<ZDEToiletPaperHolder>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEToiletPaperHolder");
    type.Base<ZDBehaviour>();
    type.Field("paper_spawn", &ZDEToiletPaperHolder::paper_spawn);
    type.Field("remainingPiece", &ZDEToiletPaperHolder::remainingPiece);
    type.Method("RemoveRoll", &ZDEToiletPaperHolder::RemoveRoll);
}
template struct Registered<ZDEToiletPaperHolder>;
