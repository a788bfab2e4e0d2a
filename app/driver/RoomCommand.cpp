#include <stdexcept>
#include "app/driver/Commands.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraManager.h"

void Commands::Room(Words& words, Answer& answer) {
    Ref<ZDCameraManager> manager = ZDCameraManager::Instance();
    if (!manager) throw std::invalid_argument("this scene has no rooms");
    if (!words.IsEmpty()) {
        std::string name = words.Next("a room");
        float place = words.IsEmpty() ? -1 : words.NextNumber("a place from 0 to 1");  // below 0: where it was last
        if (!manager->GoToRoom(name, place, 0)) throw std::invalid_argument("there is no room " + name);
    }
    RoomInformations* room = manager->CurrentRoom();
    const Camera& camera = manager->GameCamera();
    float height = camera.OrthographicSize() * 2;
    answer.BeginMap();
    answer.Name("room");
    answer.Text(room ? room->RoomName : "");
    answer.Name("camera");
    answer.Plain(Vec2(manager->CameraTransform().WorldPosition()));
    answer.Name("size");
    answer.Plain(Vec2{height * camera.Aspect(), height});
    Vec2 screen = Screen::Size();
    Rect share = camera.Viewport();
    answer.Name("screen");
    answer.Plain(Rect{share.x * screen.x, share.y * screen.y, share.width * screen.x, share.height * screen.y});
    answer.EndMap();
}
