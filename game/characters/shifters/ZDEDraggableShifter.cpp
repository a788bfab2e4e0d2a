#include "game/characters/shifters/ZDEDraggableShifter.h"
#include <utility>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/shifters/ZDEShifterDataHolder.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/core/world/ZDGameManager.h"
#include "game/kit/Holders.h"

using CharacterBehavior = ZDEDraggableShifter::CharacterBehavior;

static Ref<ZDEShifterDataHolder> Registry() { return ZDEShifterDataHolder::Instance(); }

void ZDEDraggableShifter::Wake() {
    ZDInteractive::Wake();
    if (!Fill(draggable)) return;
    draggable->socketIgnoreInterogations.Add(this, &ZDEDraggableShifter::ShouldIgnoreSocket);
    draggable->OnDestroyEvent.Add(this, &ZDEDraggableShifter::HandleLeavesPlay);
    ZDSharing& saves = ZDSharing::Instance();
    saves.onBeforeSave.Add(this, &ZDEDraggableShifter::OnBeforeSave);
    saves.onAfterSave.Add(this, &ZDEDraggableShifter::OnAfterSave);
    saves.onAfterLoad.Add(this, &ZDEDraggableShifter::OnAfterLoad);
}

// No load is to come for what first appears in a running game, such as the contents of a drawer.
void ZDEDraggableShifter::Start() {
    Ref<ZDGameManager> game = ZDGameManager::Instance();
    bool loadComes = game && game->enableSharing && (!game->GameStarted || ZDSharing::Instance().IsLoading);
    if (draggable && !loadComes) OnAfterLoad();
}

// A draggable that is switched off puts its sprites upright.
void ZDEDraggableShifter::OnEnabled() {
    if (Registry() && Registry()->Holds(*this)) Registry()->UpdateDraggableShifter(this);
}

void ZDEDraggableShifter::OnDisabled() { RestoreCapacity(); }

void ZDEDraggableShifter::OnDestroyed() {
    ZDInteractive::OnDestroyed();
    LeaveNode();
}

// ---- which sockets

int ZDEDraggableShifter::GetShifter(const ZDSocket* socket) const {
    Ref<ZDEShifterDataHolder> registry = Registry();
    if (!registry || !socket) return -1;
    for (int id : shifterIDs)
        if (int index = registry->GetIndexByID(id); index >= 0 && socket->HasTag(registry->shifters[index].socketTag))
            return index;
    return -1;
}

void ZDEDraggableShifter::TestForShifterTarget(const ZDSocket* socket) {
    int index = GetShifter(socket);
    inShifter = index >= 0 && Registry()->GetIfValidShifterAndNode(index, 0) ? index : -1;
}

bool ZDEDraggableShifter::ShouldIgnoreSocket(ZDSocket* socket) {
    if (selectedSocket) return true;
    Ref<ZDECharacterController> doll = socket->Owner().Above<ZDECharacterController>();
    if (doll && BehaviourFor(doll->charState()) == CharacterBehavior::Discard) return true;
    int index = GetShifter(socket);
    return index >= 0 && Registry()->IsShifterFull(socket, index);
}

// ---- onto a node

// This also comes just before a socket is asked to receive the thing: the moment to make room in it.
void ZDEDraggableShifter::OnOverSocketExit(Object*, ZDSocket* socket) {
    RestoreCapacity();
    lastRegion = socket;
    draggableLastPosition = WorldPosition();
    int index = GetShifter(socket);
    if (index < 0 || Registry()->shifters[index].keepInSocket || Registry()->IsShifterFull(socket, index)) return;
    // Another finger's thing may have lifted it in this very frame, and only that one knows what it was.
    if (socket->AcceptMultipleObjects() && !socket->DiscardLastItem) return;
    if (!Owner().IsActiveInHierarchy()) return;
    unlimitedSocket = socket;
    socketMaxItems = std::exchange(socket->maxAcceptedItems, -1);
    socketDiscarding = std::exchange(socket->DiscardLastItem, false);
    overSocket = StartRoutine(IE_OnOverSocketExit());
}

Routine ZDEDraggableShifter::IE_OnOverSocketExit() {
    co_await NextFrame();
    RestoreCapacity();
}

void ZDEDraggableShifter::RestoreCapacity() {
    if (Ref<ZDSocket> socket = std::exchange(unlimitedSocket, nullptr)) {
        socket->maxAcceptedItems = socketMaxItems;
        socket->DiscardLastItem = socketDiscarding;
    }
    StopRoutine(std::exchange(overSocket, {}));
}

void ZDEDraggableShifter::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    RestoreCapacity();
    if (socket == selectedSocket.Get()) return;  // the scene gave it a node there
    LeaveNode();
    Vec2 placed = WorldPosition();
    if (std::exchange(lastRegion, nullptr).Get() == socket) SetWorldPosition(draggableLastPosition);

    TestForShifterTarget(socket);
    if (inShifter < 0) return UnsuccessfulAddition(placed);
    if (Registry()->IsShifterFull(socket, inShifter)) {
        UnsuccessfulAddition(placed);
        return socket->Discard(draggable);
    }
    inModule = Registry()->AddDraggableShifterToList(this, socket, inShifter);
    if (inModule < 0) return UnsuccessfulAddition(placed);
    selectedSocket = socket;
    FollowCharacter();
}

void ZDEDraggableShifter::UnsuccessfulAddition(Vec2 position) {
    if (WorldPosition() != position) SetWorldPosition(position);
    inShifter = inModule = -1;
}

void ZDEDraggableShifter::OnAddedToShifter() { OnAdded.Raise(this); }

// ---- off its node

void ZDEDraggableShifter::OnPointerDown(Object*, Vec2) { LeaveNode(); }

// A socket that drops what it holds frees the node. Things that lie beside their socket are taken out of it on purpose.
void ZDEDraggableShifter::OnRemovedFromSocket(Object*, ZDSocket* socket) {
    Ref<ZDEShifterDataHolder> registry = Registry();
    if (socket != selectedSocket.Get() || !registry || !registry->IsValidShifter(inShifter)) return;
    if (registry->shifters[inShifter].keepInSocket) LeaveNode();
}

void ZDEDraggableShifter::HandleLeavesPlay(Object*) {
    if (inModule < 0) return;
    LeaveNode();
    draggable->ResetTransScaleAndRotationToDefault();
}

void ZDEDraggableShifter::LeaveNode() {
    if (!selectedSocket && inModule < 0) return;
    if (Registry()) Registry()->RemoveDraggableShifterFromEntireList(this);
    inShifter = inModule = -1;
    selectedSocket = nullptr;
    if (character) character->OnStateChanged.Remove(this, &ZDEDraggableShifter::OnCharacterStateChange);
    character = nullptr;
    Owner().hideFlags = 0;
    if (Ref<ZDSprites> sprites = draggable ? draggable->Sprites() : nullptr) sprites->SetMirror(FlipDirection::None);
}

void ZDEDraggableShifter::OnRemovedFromShifter() { OnRemoved.Raise(this); }

// ---- on a doll

void ZDEDraggableShifter::FollowCharacter() {
    if (!FillFromParent(character)) return;
    character->OnStateChanged.AddOnce(this, &ZDEDraggableShifter::OnCharacterStateChange);
    character->SocketRecieve(nullptr, draggable);  // marks whether it travels with the doll
    Behaviour(character->charState());
}

CharacterBehavior ZDEDraggableShifter::BehaviourFor(CharState posture) const {
    switch (posture) {
    case CharState::Standing: return behaveStand;
    case CharState::Sitting: return behaveSit;
    case CharState::Sleeping: return behaveSleep;
    default: return CharacterBehavior::None;
    }
}

void ZDEDraggableShifter::OnCharacterStateChange(CharState posture) { Behaviour(posture); }

void ZDEDraggableShifter::Behaviour(CharState posture) {
    if (posture != CharState::None) Behave(BehaviourFor(posture));
}

void ZDEDraggableShifter::Behave(CharacterBehavior behaviour) {
    if (!character) return;
    SetActive(behaviour != CharacterBehavior::Hide);
    if (behaviour == CharacterBehavior::None) Registry()->UpdateDraggableShifter(this);
    if (behaviour == CharacterBehavior::Discard) {
        if (Ref<ZDSocket> socket = Kit::SocketOf(*this)) socket->Discard(draggable);
        LeaveNode();
        ZDUtilities::FreeTransform(*this);
        draggable->ResetTransScaleAndRotationToDefault();
        draggable->BeginDrop();
    }
    OnBehaviour.Raise(this);
}

// ---- saving and loading

void ZDEDraggableShifter::OnBeforeSave() {
    RestoreCapacity();
    if (Registry()) Registry()->RemoveDraggableShifterBeforeSave(this);
    if (character) SetActive(true);  // saved hidden, it would never wake again
}

void ZDEDraggableShifter::OnAfterSave() {
    if (character && BehaviourFor(character->charState()) == CharacterBehavior::Hide) SetActive(false);
}

void ZDEDraggableShifter::OnAfterLoad() {
    Ref<ZDEShifterDataHolder> registry = Registry();
    if (!registry || registry->Holds(*this)) return;
    Ref<ZDSocket> socket = selectedSocket;
    if (registry->AddDraggableShifterToListAfterLoad(this, socket, inShifter, inModule)) return FollowCharacter();

    // The layout has changed since the save, or the file is wrong: the socket finds a place as for a newcomer.
    LeaveNode();
    if (!socket) return;
    socket->Remove(draggable);
    draggable->ResetTransScaleAndRotationToDefault();
    if (!Kit::MoveToSocket(draggable, socket)) draggable->BeginDrop();
}

void Describe(TypeBuilder<CharacterBehavior>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEDraggableShifter+CharacterBehavior");
    type.Choice("None", CharacterBehavior::None);
    type.Choice("Hide", CharacterBehavior::Hide);
    type.Choice("Discard", CharacterBehavior::Discard);
}
template struct Registered<CharacterBehavior>;

void ZDEDraggableShifter::Describe(TypeBuilder<ZDEDraggableShifter>& type) {
    using Self = ZDEDraggableShifter;
    type.Name("Game", "Zandrel.Extensions.ZDEDraggableShifter");
    type.Base<ZDInteractive>();
    type.Field("shifterIDs", &Self::shifterIDs);
    type.Field("behaveSit", &Self::behaveSit);
    type.Field("behaveStand", &Self::behaveStand);
    type.Field("behaveSleep", &Self::behaveSleep);
    type.Field("draggable", &Self::draggable);
    type.Field("disabledSockets", &Self::disabledSockets);
    type.Field("selectedSocket", &Self::selectedSocket);
    type.Field("inShifter", &Self::inShifter);
    type.Field("inModule", &Self::inModule);
    type.Event("OnAdded", &Self::OnAdded);
    type.Event("OnRemoved", &Self::OnRemoved);
    type.Event("OnBehaviour", &Self::OnBehaviour);
}
template struct Registered<ZDEDraggableShifter>;
