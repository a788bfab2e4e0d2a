#include "game/core/content/GameName.h"
#include <algorithm>
#include "engine/audio/AudioClip.h"
#include "engine/scene/SceneObject.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/sound/ZDSoundManager.h"
#include "game/core/world/ZDGameManager.h"
#include "game/core/world/ZDRoom.h"

bool GameName::Room(const SceneObject& object, const std::string& name) {
    const Ref<ZDRoom> room = object.Get<ZDRoom>();
    return room && room->RoomTag.RoomName == name;
}

bool GameName::GiftSound(const SceneObject& object, const std::string& name) {
    const Ref<ZDGameManager> game = object.Get<ZDGameManager>();
    return game && std::ranges::any_of(game->managers, [&](const Ref<IManager>& manager) {
               auto* sounds = dynamic_cast<ZDSoundManager*>(manager.Get());
               return sounds && std::ranges::count(sounds->giftSounds, name, &ZDSoundManager::SoundData::name);
           });
}

bool GameName::SocketType(const SceneObject& object, const std::string& tag) {
    const Ref<ZDSocket> socket = object.Get<ZDSocket>();
    const Ref<ZDHovering> region = object.Get<ZDHovering>();
    return (socket && socket->socketTag.name == tag) || (region && region->hoverTag.name == tag);
}
