#include "game/core/sound/RoomMuteBehaviour.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/world/ZDGameManager.h"
#include "game/core/world/ZDRoom.h"

RefCounter& RoomMuteBehaviour::_refCounter() {
    static RefCounter& counter = *new RefCounter;
    return counter;
}

RefCounter::Handle RoomMuteBehaviour::GetHandle() { return _refCounter().GetHandle(); }

void RoomMuteBehaviour::Start() { StartRoutine(YWaitForGame()); }

Routine RoomMuteBehaviour::YWaitForGame() {
    while (!ZDGameManager::Instance() || !ZDGameManager::Instance()->GameStarted) co_await NextFrame();
    SoundController(_refCounter().RefCount() != 0);
    _refCounter().CountChanged.Add(this, &RoomMuteBehaviour::RefCountChanged);
}

void RoomMuteBehaviour::OnDestroyed() { _refCounter().CountChanged.Remove(this, &RoomMuteBehaviour::RefCountChanged); }

void RoomMuteBehaviour::RefCountChanged(RefCounter*, uint32_t count) { SoundController(count != 0); }

void RoomMuteBehaviour::SoundController(bool status) {
    auto cameraManager = ZDCameraManager::Instance();
    if (!cameraManager) return;
    if (status) cameraManager->DropAllObjects();
    else
        for (const Ref<ZDRoom>& room : ZDRoom::rooms)  // also those that were left meanwhile
            if (room) room->SetMute(false);
    RoomInformations* current = cameraManager->CurrentRoom();
    if (current && current->room) current->room->SetMute(status);
}

void RoomMuteBehaviour::Describe(TypeBuilder<RoomMuteBehaviour>& type) {
    type.Name("Game", "Zandrel.Core.RoomMuteBehaviour");
    type.Base<Component>();
}
template struct Registered<RoomMuteBehaviour>;
