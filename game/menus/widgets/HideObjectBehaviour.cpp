#include "game/menus/widgets/HideObjectBehaviour.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/visibility/RefCountedHideBehaviour.h"
#include "game/core/world/ZDGameManager.h"
#include "game/core/world/ZDGeneralGameManager.h"

void HideObjectBehaviour::Start() {
    _refCountedHideBehaviour = Owner().Get<RefCountedHideBehaviour>();
    if (!_refCountedHideBehaviour)
        return Log::Error("Could not get RefCountedHideBehaviour on " + Owner().Text(), this);
    auto cameras = ZDCameraManager::Instance();
    cameras->onRoomChanged.Add(this, &HideObjectBehaviour::RoomChanged);
    UpdateState(cameras->CurrentRoom(), ZDGeneralGameManager::Instance());
}

void HideObjectBehaviour::RoomChanged(RoomInformations* room) {
    if (IsEnabled()) UpdateState(room, ZDGeneralGameManager::Instance());
}

void HideObjectBehaviour::UpdateState(const RoomInformations* room, const ZDGeneralGameManager* rooms) {
    bool inStartRoom = rooms && rooms->IsStartRoom(room);
    if (HideIn == HideMoment::HideInMain) SetActive(!inStartRoom);
    if (HideIn == HideMoment::HideInGame) SetActive(inStartRoom && ZDGameManager::Instance()->GameStarted);
}

void HideObjectBehaviour::SetActive(bool active) { _refCountedHideBehaviour->SetActive(_handle, active); }

void HideObjectBehaviour::Describe(TypeBuilder<HideObjectBehaviour>& type) {
    type.Name("Game", "HideObjectBehaviour");
    type.Base<Component>();
    type.Field("HideIn", &HideObjectBehaviour::HideIn);
}
template struct Registered<HideObjectBehaviour>;

void Describe(TypeBuilder<HideObjectBehaviour::HideMoment>& type) {
    type.Name("Game", "HideObjectBehaviour+HideMoment");
    using enum HideObjectBehaviour::HideMoment;
    type.Choice("None", None);
    type.Choice("HideInMain", HideInMain);
    type.Choice("HideInGame", HideInGame);
}
template struct Registered<HideObjectBehaviour::HideMoment>;
