#pragma once
#include "engine/physics/BoxCollider.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/core/world/ZDRoom.h"
#include "tests/game/characters/DressingRoom.h"

/// The dressing room, with furniture that is saved, and a restart.
class FurnishedRoom : public DressingRoom {
protected:
    template <class T = ZDDraggableObject> static Ref<T> Named(const std::string& name) {
        return ZDUtilities::FindComponent<T>([&](const T& each) { return each.Owner().name == name; });
    }

    /// A copy that is part of the saved room.
    template <class T = ZDDraggableObject>
    static Ref<T> Furnish(const char* blueprint, const char* name, Vec2 at,
                          const std::function<void(SceneObject&)>& fill = {}) {
        Ref<Transform> place = Put<Transform>(blueprint, at, fill);
        place->Owner().name = name;
        place->SetParent(Named<ZDRoom>("Empty")->SaveHierarchy->Place().Child("Floor"));
        return place->Owner().Below<T>();
    }

    /// A socket for one, 3 by 2. It starts after `fill`.
    static Ref<ZDSocket> Socket(const char* name, const char* type, Vec2 at,
                                const std::function<void(SceneObject&)>& fill = {}) {
        SceneObject& object = SceneObject::Create(name, Named<ZDRoom>("Empty")->SaveHierarchy);
        object.SetActive(false);
        object.SetLayer(PhysicsLayer::L_SOCKET);
        object.Place().SetWorldPosition({at, 0});
        object.Add<BoxCollider>().SetSize({3, 2});
        object.Get<BoxCollider>()->SetTrigger(true);
        ZDSocket& socket = object.Add<ZDSocket>();
        socket.socketTag.name = type;
        socket.GoToAnchorX = socket.GoToAnchorY = true;
        if (fill) fill(object);
        object.SetActive(true);
        Step(2);
        return &socket;
    }

    static Transform& Child(SceneObject& parent, const char* name, Vec2 at) {
        Transform& child = SceneObject::Create(name, &parent).Place();
        child.SetPosition({at, 0});
        return child;
    }

    static void Restart() {
        ZDSharing::Instance().Save();
        Ref<SceneLoad> load = Scenes::Load("EmptyStage");
        while (load && !load->IsDone()) Step();
        Step(10);
        ZDCameraManager::Instance()->GoToRoom("Empty", 0.5f, 0);
        Step(2);
    }
};
