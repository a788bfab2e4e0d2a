#pragma once
#include <gtest/gtest.h>
#include "engine/core/Clock.h"
#include "engine/device/Fingers.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/EdgeCollider.h"
#include "engine/physics/PolygonCollider.h"
#include "engine/render/Camera.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/Texture.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Transform.h"
#include "engine/scene/frame/FrameLoop.h"
#include "game/core/camera/ZDCameraBounds.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/shelf/BottomMenu.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/sound/ZDSoundManager.h"
#include "game/core/spawners/ZDPoolManager.h"
#include "game/core/world/ZDGameManager.h"
#include "game/core/world/ZDGeneralGameManager.h"
#include "game/saving/ZDSaveManager.h"

/// A running game with two rooms side by side, "Start" from x 0 to 20 and "Play" from 20 to 60, each with a
/// floor area up to y 2 over a solid line. The camera shows "Play" from x 20 on.
class Playroom : public testing::Test {
protected:
    SceneObject* root = nullptr;
    ZDGameManager* game = nullptr;
    SceneObject* floor = nullptr;

    void SetUp() override {
        PhysicsLayer::Fill();
        for (int i = 0; i < 30; ++i) engine::Clock::Advance();  // the last test's taps are long over
        root = &SceneObject::Create("Playroom");
        SceneObject& camera = Asleep("GameCamera");
        camera.Place().SetPosition({10, 5, -32000});
        camera.Add<Camera>().isMain = true;
        camera.Get<Camera>()->farClip = 64000;
        camera.Add<ZDCameraBounds>();
        camera.SetActive(true);
        SceneObject::Create("Menu", root).Add<BottomMenu>();

        SceneObject& manager = Asleep("GameManager");
        game = &manager.Add<ZDGameManager>();
        game->gameCamera = camera.Get<Camera>();
        auto& cameras = Manager<ZDCameraManager>();
        cameras.interactiveLayer = LayerMask::Of(PhysicsLayer::L_INTERACTIVE) | LayerMask::Of(PhysicsLayer::L_SOCKET);
        cameras.scrollSpeed = 1;
        auto& rooms = Manager<ZDGeneralGameManager>();
        rooms.rooms = {{.RoomName = "Start", .leftLimit = 0, .rightLimit = 20},
                       {.RoomName = "Play", .leftLimit = 20, .rightLimit = 60}};
        rooms.startRoom = rooms.rooms[0];
        Manager<ZDSoundManager>();
        Manager<ZDPoolManager>();
        Manager<ZDSaveManager>();
        manager.SetActive(true);

        floor = &Surface("Floor", PhysicsLayer::L_FLOOR);
        auto& area = floor->Add<PolygonCollider>();
        area.SetPaths({{{0, 0}, {60, 0}, {60, 2}, {0, 2}}});
        floor->Add<ZDPlacementCollider>();
        floor->SetActive(true);
        SceneObject& line = Surface("FloorLine", PhysicsLayer::L_FLOOR);
        line.Add<EdgeCollider>().SetPoints({{0, 0}, {60, 0}});
        line.Add<ZDPlacementCollider>();
        line.SetActive(true);
        Step(3);
        ZDCameraManager::Instance()->GoToRoom("Play", 0, 0);
    }

    void TearDown() override {
        Fingers::CancelAll();
        Step(2);
        DestroyNow(root);
        Step(1);
    }

    static void Step(int frames = 1) { FrameLoop::Step(frames); }

    SceneObject& Asleep(const char* name, SceneObject* parent = nullptr) {
        SceneObject& object = SceneObject::Create(name, parent ? parent : root);
        object.SetActive(false);
        return object;
    }

    template <class T> T& Manager() {
        auto& manager = static_cast<T&>(Assets::Create(TypeOf<T>()));
        Assets::Finish(manager);
        game->managers.push_back(&manager);
        return manager;
    }

    SceneObject& Surface(const char* name, int layer) {
        SceneObject& surface = Asleep(name);
        surface.SetLayer(layer);
        return surface;
    }

    SceneObject& Shelf(const char* name, float left, float right, float y) {
        SceneObject& shelf = Surface(name, PhysicsLayer::L_SHELF);
        shelf.Place().SetPosition({left, y});
        shelf.Add<EdgeCollider>().SetPoints({{0, 0}, {right - left, 0}});
        shelf.Add<ZDPlacementCollider>();
        shelf.SetActive(true);
        return shelf;
    }

    /// A box of a thing that stands with its lower edge at `y`. Filled further before `SetActive(true)`.
    ZDDraggableObject& SleepingThing(const char* name, float x, float y, Vec2 size = {1, 1},
                                     SceneObject* parent = nullptr) {
        SceneObject& object = Asleep(name, parent);
        object.SetLayer(PhysicsLayer::L_INTERACTIVE);
        object.Place().SetWorldPosition({x, y});
        for (bool trigger : {true, false}) {
            auto& box = object.Add<BoxCollider>();
            box.SetSize(size);
            box.SetOffset({0, size.y / 2});
            box.SetTrigger(trigger);
        }
        auto& physics = object.Add<ZDPhysics>();
        physics.placementLayers = LayerMask::Of(PhysicsLayer::L_FLOOR) | LayerMask::Of(PhysicsLayer::L_SHELF);
        physics.sweepType = ZDPhysics::SweepType::RaycastFromMouse;
        object.Add<ZDIdentifier>().ID = 100 + nextNumber++;

        SceneObject& sprites = SceneObject::Create("Sprites", &object);
        static Texture* white = Texture::Create(Color{1, 1, 1, 1});
        sprites.Add<SpriteRenderer>().sprite =
            Sprite::Create(white, {0, 0, size.x * 100, size.y * 100}, {size.x * 50, 0});
        sprites.Add<ZDSprites>();
        return object.Add<ZDDraggableObject>();
    }

    ZDDraggableObject& Thing(const char* name, float x, float y, Vec2 size = {1, 1}, SceneObject* parent = nullptr) {
        ZDDraggableObject& thing = SleepingThing(name, x, y, size, parent);
        thing.SetActive(true);
        return thing;
    }

    ZDSocket& SleepingSocket(const char* name, Vec2 center, Vec2 size = {2, 2}, const char* tag = "Toys\\Box") {
        SceneObject& object = Asleep(name);
        object.SetLayer(PhysicsLayer::L_SOCKET);
        object.Place().SetPosition({center, 0});
        auto& box = object.Add<BoxCollider>();
        box.SetSize(size);
        box.SetTrigger(true);
        object.Add<ZDIdentifier>().ID = 100 + nextNumber++;
        auto& socket = object.Add<ZDSocket>();
        socket.socketTag.name = tag;
        return socket;
    }

    static Vec2 OnScreen(Vec2 world) { return ZDCameraManager::Instance()->GameCamera().WorldToScreen({world, 0}); }
    static void Press(Vec2 at, int finger = 0) {
        Fingers::Feed({finger, FingerAction::Down, at, true});
        Step();
    }
    static void Lift(Vec2 at, int finger = 0) {
        Fingers::Feed({finger, FingerAction::Up, at, true});
        Step();
    }
    /// Half a unit a frame, as a hand moves.
    static void Move(Vec2 from, Vec2 to, int finger = 0) {
        int steps = static_cast<int>((to - from).Length() / 0.5f) + 1;
        for (int i = 1; i <= steps; ++i) {
            Fingers::Feed({finger, FingerAction::Move,
                           from + (to - from) * (static_cast<float>(i) / static_cast<float>(steps)), true});
            Step();
        }
    }
    static void Carry(Vec2 from, Vec2 to, int finger = 0) {
        Press(from, finger);
        Step(18);
        Move(from, to, finger);
        Step(10);
        Lift(to, finger);
        Step(120);
    }

private:
    int nextNumber = 1;
};
