#include "game/toys/media/RoomTuneDucker.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraBounds.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/world/ZDGameManager.h"
#include "game/core/world/ZDRoom.h"
#include "game/kit/Maths.h"

std::vector<Ref<RoomTuneDucker>> RoomTuneDucker::active;

void RoomTuneDucker::OnEnabled() { active.emplace_back(this); }

void RoomTuneDucker::OnDisabled() {
    std::erase_if(active, [this](const Ref<RoomTuneDucker>& each) { return !each || each.Get() == this; });
    SetTuneVolume();
}

void RoomTuneDucker::SetTuneVolume() {
    auto camera = ZDCameraManager::Instance();
    auto game = ZDGameManager::Instance();
    RoomInformations* shown = camera && game && game->GameStarted ? camera->CurrentRoom() : nullptr;
    Ref<ZDRoom> room = shown ? shown->room : nullptr;
    if (!room || !room->sourceOne || !room->sourceTwo || !camera->CameraBounds()) return;

    float x = camera->CameraBounds()->WorldPositionX(), share = 1;
    for (const Ref<RoomTuneDucker>& each : active) {
        if (!each) continue;
        float away = std::abs(each->Place().WorldPosition().x - x);
        share = std::min(share, Kit::Clamp01((away - each->silentWithin) / (each->fullFrom - each->silentWithin)));
    }
    room->UpdateBackgroundMusic(shown->PartOfWidth(x));
    room->sourceOne->volume *= share;
    room->sourceTwo->volume *= share;
}

void RoomTuneDucker::Describe(TypeBuilder<RoomTuneDucker>& type) {
    type.Name("Game", "RoomTuneDucker");
    type.Base<Component>();
    type.Field("silentWithin", &RoomTuneDucker::silentWithin);
    type.Field("fullFrom", &RoomTuneDucker::fullFrom);
}
template struct Registered<RoomTuneDucker>;
