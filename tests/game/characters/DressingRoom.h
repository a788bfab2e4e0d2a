#pragma once
#include <algorithm>
#include <functional>
#include <gtest/gtest.h>
#include "engine/core/Log.h"
#include "engine/core/math/Box.h"
#include "engine/device/App.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/Fingers.h"
#include "engine/device/Window.h"
#include "engine/physics/Collider.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneLoad.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Stages.h"
#include "engine/scene/Transform.h"
#include "engine/scene/frame/FrameLoop.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/wearables/Previews.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sharing/SaveFolderNameBehaviour.h"
#include "game/core/sharing/ZDShareItem.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/serialization/files/AppFileInterface.h"
#include "game/serialization/files/SimpleFileInterface.h"

/// An empty room from x 48 to 66, all in view, to put the game's own dolls and clothes in. A test fails when
/// anything logs a warning.
class DressingRoom : public testing::Test, public Tracked {
protected:
    static inline std::string lastHome;
    std::string home = testing::TempDir() + "DressingRoom" + std::to_string(getpid()) + "-" +
                       testing::UnitTest::GetInstance()->current_test_info()->name();

    static void SetUpTestSuite() {
        static bool isOpen = false;
        if (std::exchange(isOpen, true)) return;
        Stages::Use("dolls");
        App::isDriven = true;
        Window::Open(320, 180, true);
        Device::Current().ShowOn({320, 180});
    }

    void SetUp() override {
        Files::UseRoot(home, "game");
        AppFileInterface::SetFileInterface(std::make_shared<SimpleFileInterface>(Files::AppFiles()));
        Ref<SceneLoad> load = Scenes::Load("EmptyStage");
        while (load && !load->IsDone()) Step();
        Files::DeleteFolder(std::exchange(lastHome, home));  // until now the last test's scene may have written there
        Log::OnLine.Add(this, &DressingRoom::Hear);
        Step(10);
        ZDCameraManager::Instance()->GoToRoom("Empty", 0.5f, 0);
        Step(2);
    }

    void TearDown() override {
        Fingers::CancelAll();
        Step(2);
        SaveFolderNameBehaviour::SaveFolderName.clear();  // the scene ends in the next test, and must save nothing
    }

    static void TearDownTestSuite() { Files::DeleteFolder(std::exchange(lastHome, {})); }

    void Hear(const LogLine& line) { EXPECT_EQ(line.level, LogLine::Level::Info) << line.text << " " << line.context; }
    static void Step(int frames = 1) { FrameLoop::Step(frames); }

    /// `fill` runs before it wakes.
    template <class T = ZDDraggableObject>
    static Ref<T> Put(const char* blueprint, Vec2 at, const std::function<void(SceneObject&)>& fill = {}) {
        SceneObject& holder = SceneObject::Create("Asleep");
        holder.SetActive(false);
        SceneObject& object = Copy(*Assets::Load<SceneObject>(blueprint), Vec3{at, 0}, {}, &holder);
        if (Ref<ZDShareItem> item = object.Get<ZDShareItem>())  // only a scene gives its things a home
            item->shareInformations.originGame = item->shareInformations.currentGame =
                SaveFolderNameBehaviour::SaveFolderName;
        if (fill) fill(object);
        object.Place().SetParent(nullptr);
        DestroyNow(&holder);
        Step(3);
        return object.Get<T>();
    }
    static Ref<ZDECharacterController> Doll(const char* blueprint, float x = 55) {
        return Put<ZDECharacterController>(blueprint, {x, 2});
    }
    static Ref<ZDDraggableObject> Wear(ZDSocket* socket, const char* blueprint) {
        Ref<ZDDraggableObject> item = Put(blueprint, {64, 1});
        EXPECT_TRUE(socket->Receive(item)) << blueprint;
        return item;
    }

    static void Touch(FingerAction action, Vec2 at, int finger = 0) {
        Fingers::Feed({finger, action, at, true});
        Step();
    }
    /// Takes what is there, and lifts it a little: a finger that does not move would only tap it.
    static void PickUp(Vec2 at, int finger = 0) {
        Touch(FingerAction::Down, at, finger);
        Step(17);
        Touch(FingerAction::Move, at + Vec2{0, 0.4f}, finger);
        Step(8);
    }
    static Vec2 Grip(ZDDraggableObject& thing) { return thing.Physics()->DraggableCollider()->Bounds().center; }
    /// Picks it up and holds its pivot still at `place`. Answers where the finger is.
    static Vec2 HoldAt(ZDDraggableObject& thing, Vec2 place, int finger = 0) {
        PickUp(Grip(thing), finger);
        return MoveTo(thing, place, finger);
    }
    static Vec2 MoveTo(ZDDraggableObject& thing, Vec2 place, int finger = 0) {
        Vec2 at = place - thing.pointerOffset;
        Touch(FingerAction::Move, at, finger);
        Step(25);
        return at;
    }
    static void Carry(ZDDraggableObject& thing, Vec2 place) {
        Touch(FingerAction::Up, HoldAt(thing, place));
        Step(30);
    }

    static int PreviewCount() {
        std::vector<Ref<ZDDraggableObject>> all;
        Scenes::All(all, Where::ActiveScene, Inactive::Include);
        return static_cast<int>(
            std::ranges::count_if(all, [](auto& each) { return Previews::IsPreview(each->Owner()); }));
    }
    /// That of its palest picture; 0 when one is switched off.
    static float Alpha(const ZDDraggableObject& thing) {
        float alpha = 1;
        for (const Ref<SpriteRenderer>& each : Previews::AllRenderers(thing.Owner()))
            alpha = std::min(alpha, each->IsEnabled() ? each->color.a : 0);
        return alpha;
    }
};
