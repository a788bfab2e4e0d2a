#include "engine/core/Type.h"
#include "engine/device/App.h"
#include "game/core/handles/HandleExecuteAction.h"
#include "game/core/handles/HandleList.h"
#include "game/core/handles/ScriptableHandle.h"
#include "game/core/handles/UniqueHandleList.h"
#include "game/core/sound/MuteSoundBehaviour.h"
#include "game/core/sound/RoomMuteBehaviour.h"
#include "game/core/visibility/RefCountedHideBehaviour.h"
#include "game/core/visibility/RefCountedVisibilityControl.h"
#include "game/core/visibility/SceneObjectVisibilityController.h"
#include "game/core/visibility/VisibilityControlBehaviour.h"
#include "game/core/world/ZDRoom.h"
#include "game/runtime/backkey/BackButtonHandler.h"
#include "tests/game/Playroom.h"

using SharedStates = Playroom;

TEST_F(SharedStates, CountShares) {
    struct Diary : Tracked {
        std::string text;
        void Changed(RefCounter*, uint32_t count) { text += std::to_string(count); }
    } diary;
    RefCounter counter;
    counter.CountChanged.Add(&diary, &Diary::Changed);
    RefCounter::Handle a = counter.GetHandle(), b = counter.GetHandle();
    a.Dispose(), a.Dispose();
    { RefCounter::Handle lost = std::move(b); }
    EXPECT_EQ(diary.text, "1210");

    UniqueHandleList unique;
    unique.Add(counter), unique.Add(counter);
    EXPECT_EQ(counter.RefCount(), 1u);
    unique.DisposeHandles();
    HandleList<std::string> named;
    for (const char* name : {"x", "y", "x", "y", "x"}) named.Add(counter.GetHandle(), name);
    named.Dispose("x");
    EXPECT_EQ(counter.RefCount(), 2u);
    named.DisposeHandles();
    EXPECT_EQ(counter.RefCount(), 0u);

    struct Grumbler : Tracked {
        void Changed(RefCounter*, uint32_t) { throw std::runtime_error("no"); }
    } grumbler;
    RefCounter::Handle lost = counter.GetHandle();
    counter.CountChanged.Add(&grumbler, &Grumbler::Changed);
    EXPECT_THROW(counter.GetHandle(), std::runtime_error);
    { RefCounter::Handle dropped = std::move(lost); }
    EXPECT_EQ(counter.RefCount(), 0u);
}

TEST_F(SharedStates, HideAndShow) {
    auto& hidden = SceneObject::Create("Hidden", root).Add<RefCountedHideBehaviour>();
    RefCounter::Handle mine, first = hidden.GetHideHandle();
    hidden.SetActive(mine, false), hidden.SetActive(mine, false);
    first.Dispose();
    EXPECT_FALSE(hidden.Owner().IsActive());
    hidden.SetActive(mine, true);
    EXPECT_TRUE(hidden.Owner().IsActive());

    SceneObject& panel = SceneObject::Create("Panel", root);
    panel.Add<SceneObjectVisibilityController>();
    auto& control = panel.Add<RefCountedVisibilityControl>();
    Step(2);
    EXPECT_FALSE(panel.IsActive());
    RefCounter::Handle showA = control.GetShowHandle(), showB = control.GetShowHandle();
    EXPECT_TRUE(panel.IsActive());
    RefCounter::Handle hide = control.GetHideHandle();
    EXPECT_FALSE(panel.IsActive()) << "one wish to hide beats all others";
    showA.Dispose(), hide.Dispose();
    EXPECT_TRUE(panel.IsActive());
}

TEST_F(SharedStates, AnActionThatIsNeitherShowNorHideIsAnError) {
    auto& wish = static_cast<ScriptableHandle&>(Assets::Create(TypeOf<ScriptableHandle>()));
    SceneObject& panel = SceneObject::Create("Panel", root);
    panel.Add<SceneObjectVisibilityController>();
    auto& bridge = panel.Add<VisibilityControlBehaviour>();  // first: the control hides the panel
    panel.Add<RefCountedVisibilityControl>();
    TypeOf(bridge).Field("_handles")->Write(&bridge, [&](void* handles) {
        static_cast<std::vector<Ref<ScriptableHandle>>*>(handles)->emplace_back(&wish);
    });
    bridge.Action = static_cast<VisAction>(7);
    Step(2);
    EXPECT_THROW(wish.GetHandle(), std::out_of_range);
}

// A room that was muted is heard again, also when the child has gone to another one meanwhile.
TEST_F(SharedStates, MuteTheRoom) {
    auto cameras = ZDCameraManager::Instance();
    std::vector<ZDRoom*> rooms;
    for (const char* name : {"Start", "Play"}) {
        SceneObject& object = Asleep(name);
        rooms.push_back(&object.Add<ZDRoom>());
        rooms.back()->RoomTag.RoomName = name;
        object.SetActive(true);
    }
    SceneObject::Create("Mute", root).Add<RoomMuteBehaviour>();
    ZDDraggableObject& ball = Thing("Ball", 25, 0);
    Step(5);
    Press({25, 0.5f}), Move({25, 0.5f}, {25, 1});
    EXPECT_TRUE(ball.isMoving);
    SceneObject& cover = Asleep("Cover");
    cover.Add<MuteSoundBehaviour>();
    cover.SetActive(true);
    EXPECT_FALSE(ball.isMoving);
    EXPECT_TRUE(rooms[1]->Mute());
    cameras->GoToRoom("Start", 0, 0);
    cover.SetActive(false);
    EXPECT_FALSE(rooms[1]->Mute() || rooms[0]->Mute());
}

TEST_F(SharedStates, OneTakesTheBackKey) {
    struct Handler : Tracked, IHandleBackButton {
        bool takes = true;
        int times = 0;
        bool HandlesBack() override { return takes; }
        void HandleBackButton() override { ++times; }
    } room, popup, newer;
    auto handler = BackButtonHandler::Handler();
    handler->AddHandler(&popup, 100), handler->AddHandler(&room, 1), handler->AddHandler(&newer, 100);
    auto press = [] { App::PressBack(), Step(2); };
    press(), newer.takes = false, press();
    handler->RemoveHandler(&popup), press();
    EXPECT_EQ((std::array{newer.times, popup.times, room.times}), (std::array{1, 1, 1}));
    handler->RemoveHandler(&newer), handler->RemoveHandler(&room);
}
