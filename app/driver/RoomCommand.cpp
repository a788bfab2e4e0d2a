#include <stdexcept>
#include "app/driver/Commands.h"
#include "app/driver/Described.h"
#include "engine/core/Rect.h"
#include "engine/render/Camera.h"
#include "engine/scene/Transform.h"
#include "game/core/world/ZDCameraManager.h"

JsonValue Commands::Room(Words& words) {
    Ref<ZDCameraManager> manager = ZDCameraManager::Instance();
    if (!manager) throw std::invalid_argument("this scene has no rooms");
    if (!words.IsEmpty()) {
        std::string name = words.Next("a room");
        float place = words.IsEmpty() ? -1 : words.NextNumber("a place from 0 to 1");      // below 0: where it was last
        if (!manager->GoToRoom(name, place, 0)) throw std::invalid_argument("there is no room " + name);
    }
    RoomInformations* room = manager->CurrentRoom();
    Camera& camera = manager->GameCamera();
    Vec2 position = manager->CameraTransform().WorldPosition();
    Vec2 size{camera.OrthographicSize() * 2 * camera.Aspect(), camera.OrthographicSize() * 2};
    return {JsonValue::Map{{"room", room ? JsonValue{room->RoomName} : JsonValue()},
                           {"camera", Described::ToJson(StorageOf<Vec2>(), &position)},
                           {"size", Described::ToJson(StorageOf<Vec2>(), &size)}}};
}
