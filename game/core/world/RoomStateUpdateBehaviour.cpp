#include "game/core/world/RoomStateUpdateBehaviour.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/values/ScriptableValue.h"
#include "game/core/world/ZDGeneralGameManager.h"

namespace {
// The start room is never remembered: the game leads back from there.
RoomInformations* RoomToRemember(ZDCameraManager& cameraManager) {
    RoomInformations* room = cameraManager.CurrentRoom();
    return room && !ZDGeneralGameManager::Instance()->IsStartRoom(room) ? room : nullptr;
}
}

std::string RoomStateUpdateBehaviour::LastRoom() const { return _lastRoom->Value(); }
float RoomStateUpdateBehaviour::LastRoomPercent() const { return _lastRoomPercent->Value(); }
void RoomStateUpdateBehaviour::Forget() { _lastRoom->SetValue(std::string()); }

void RoomStateUpdateBehaviour::Start() {
    _cameraManager = ZDCameraManager::Instance();
    // Late, so that the listeners of `onRoomChanged` still read the room that is being left.
    _cameraManager->onRoomAfterChanged.Add(this, &RoomStateUpdateBehaviour::RoomChanged);
    _cameraManager->onCameraMoved.Add(this, &RoomStateUpdateBehaviour::CameraMoved);
}

void RoomStateUpdateBehaviour::OnDestroyed() {
    if (!_cameraManager) return;
    _cameraManager->onRoomAfterChanged.Remove(this, &RoomStateUpdateBehaviour::RoomChanged);
    _cameraManager->onCameraMoved.Remove(this, &RoomStateUpdateBehaviour::CameraMoved);
}

void RoomStateUpdateBehaviour::RoomChanged(RoomInformations*) {
    if (RoomInformations* room = RoomToRemember(*_cameraManager)) _lastRoom->SetValue(room->RoomName);
}

void RoomStateUpdateBehaviour::CameraMoved(float xposition) {
    if (RoomInformations* room = RoomToRemember(*_cameraManager))
        _lastRoomPercent->SetValue(room->PartOfWidth(xposition));
}

void RoomStateUpdateBehaviour::Describe(TypeBuilder<RoomStateUpdateBehaviour>& type) {
    type.Name("Game", "Zandrel.Core.RoomStateUpdateBehaviour");
    type.Base<Component>();
    type.Field("_lastRoom", &RoomStateUpdateBehaviour::_lastRoom);
    type.Field("_lastRoomPercent", &RoomStateUpdateBehaviour::_lastRoomPercent);
}
template struct Registered<RoomStateUpdateBehaviour>;
