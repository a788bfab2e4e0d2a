#include <functional>
#include <map>
#include "engine/core/Type.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSimpleSensitiveTarget.h"
#include "tests/game/Playroom.h"

namespace {

/// Writes down the events of a few objects in the order they come, and may interfere with one of them.
class SocketDiary : public Tracked {
public:
    std::vector<std::string> lines;
    std::string trigger;
    std::function<void()> prank;

    void Hear(Object& object, const std::string& as, std::initializer_list<const char*> events) {
        for (const char* event : events)
            pages.push_back(std::make_unique<Page>(*this, object, as + "." + event, event));
    }
    std::string Text() const {
        std::string text;
        for (const std::string& line : lines) text += (text.empty() ? "" : " ") + line;
        return text;
    }

private:
    struct Page : Tracked {
        Page(SocketDiary& diary, Object& object, std::string line, const char* event)
            : diary(diary), line(std::move(line)) {
            Listen(object, event, this, &Page::Hear);
        }
        void Hear(std::span<const Value>) {
            diary.lines.push_back(line);
            if (line != diary.trigger) return;
            diary.trigger.clear();
            diary.prank();
        }
        SocketDiary& diary;
        std::string line;
    };
    std::vector<std::unique_ptr<Page>> pages;
};

}

class Socket : public Playroom {
protected:
    SocketDiary diary;
    ZDSocketTag box{{"Toys\\Box"}, {0.25f, 0.5f}};

    ZDDraggableObject& Toy(const char* name, float x, float y = 0.5f) {
        ZDDraggableObject& toy = SleepingThing(name, x, y);
        toy.socketTags = {box};
        toy.SetActive(true);
        return toy;
    }
    ZDSocket& Box(const char* name, Vec2 center, std::function<void(ZDSocket&)> change = {}) {
        ZDSocket& socket = SleepingSocket(name, center);
        socket.GoToAnchorX = socket.GoToAnchorY = true;
        if (change) change(socket);
        socket.SetActive(true);
        return socket;
    }
    void HearAll(ZDSocket& socket, ZDDraggableObject& toy) {
        diary.Hear(socket, "socket",
                   {"OnBeforeReceivedObject", "OnReceivedObject", "OnRemovedObject", "OnBeforeDiscardObject",
                    "OnDiscardObject", "OnDraggableExitOverMe", "OnDraggableDropOverMe"});
        diary.Hear(toy, "toy",
                   {"OnBeforeSocketReceieve", "OnOverSocketRecieve", "OnRemovedFromSocket", "OnOverSocketUp",
                    "OnOverSocketExit", "OnPointerUp"});
    }

    static void Hold(ZDDraggableObject& toy, Vec2 over) {
        Vec2 at = toy.WorldPosition() + Vec2{0, 0.5f};
        Press(at);
        Step(18);
        Move(at, over);
        Step(10);
    }

    /// Wherever the prank has sent it: it lies in a socket that knows it, or stands on something and can be taken.
    static void ExpectSoundly(ZDDraggableObject& toy, std::initializer_list<ZDSocket*> sockets) {
        int holders = 0;
        for (ZDSocket* socket : sockets) {
            if (!socket) continue;
            const auto& held = socket->DraggablesList();
            auto times = std::count_if(held.begin(), held.end(), [&](const auto& each) { return each.Get() == &toy; });
            holders += static_cast<int>(times);
            if (times) {
                EXPECT_EQ(toy.Place().Parent(), &socket->Place());
            }
        }
        EXPECT_LE(holders, 1);
        EXPECT_EQ(toy.HaveASocketParent(), holders == 1);
        EXPECT_TRUE(toy.Physics()->DraggableCollider()->IsEnabled());
        EXPECT_NEAR(toy.Place().WorldScale().x, 1, 1e-4f);
        if (holders == 0) {
            EXPECT_LE(toy.WorldPositionY(), 2.1f) << "hangs in the air";
            EXPECT_GE(toy.WorldPositionY(), -0.1f);
        }
    }
};

TEST_F(Socket, TellsInOrder) {
    ZDSocket& socket = Box("Box", {30, 5});
    ZDDraggableObject& toy = Toy("Toy", 25);
    Step(10);
    HearAll(socket, toy);
    auto expect = [&](const char* road, const char* order) {
        EXPECT_EQ(diary.Text(), order) << road;
        diary.lines.clear();
    };
    const char* removal = "toy.OnRemovedFromSocket socket.OnRemovedObject";

    EXPECT_TRUE(socket.Receive(&toy));
    expect("at once",
           "socket.OnBeforeReceivedObject toy.OnBeforeSocketReceieve toy.OnOverSocketRecieve socket.OnReceivedObject");
    EXPECT_TRUE(socket.Remove(&toy));
    expect("removal", removal);

    socket.MoveAnimation = true;
    EXPECT_TRUE(socket.Receive(&toy));
    expect("animated", "socket.OnBeforeReceivedObject toy.OnBeforeSocketReceieve");
    Step(70);
    expect("at its end", "toy.OnOverSocketRecieve socket.OnReceivedObject");
    socket.Discard(&toy);
    expect("thrown out",
           "socket.OnBeforeDiscardObject toy.OnRemovedFromSocket socket.OnRemovedObject socket.OnDiscardObject");
    Step(200);

    socket.MoveAnimation = false;
    diary.lines.clear();
    Hold(toy, {30, 5});
    diary.lines.clear();
    Lift({30, 5});
    expect("let go over it",
           "toy.OnOverSocketUp toy.OnOverSocketExit socket.OnBeforeReceivedObject toy.OnBeforeSocketReceieve "
           "toy.OnOverSocketRecieve "
           "socket.OnReceivedObject toy.OnPointerUp socket.OnDraggableExitOverMe socket.OnDraggableDropOverMe");
}

TEST_F(Socket, IsBelowAThingOrHoldsIt) {
    ZDSocket& socket = Box("Box", {30, 5});
    ZDDraggableObject& toy = Toy("Toy", 25);
    Step(10);
    auto expect = [&](const char* where, ZDSocket* below, ZDSocket* holding) {
        EXPECT_EQ(toy.SocketBelow().Get(), below) << where;
        EXPECT_EQ(toy.HoldingSocket().Get(), holding) << where;
        EXPECT_EQ(toy.DoNotHaveASocketParent(), !below && !holding) << where;
    };
    expect("on the floor", nullptr, nullptr);
    Hold(toy, {30, 5});
    expect("in the finger", &socket, nullptr);
    Lift({30, 5});
    expect("in the socket", nullptr, &socket);
}

TEST_F(Socket, KeepsWhatIsTouchedForASingleFrame) {
    ZDSocket& socket = Box("Box", {30, 5});
    ZDDraggableObject& toy = Toy("Toy", 25);
    Step(10);
    ASSERT_TRUE(socket.Receive(&toy));
    Step(10);
    Vec2 place = toy.WorldPosition();
    Press(place + Vec2{0, 0.5f});
    Lift(place + Vec2{0, 0.5f});
    Step(60);
    ExpectSoundly(toy, {&socket});
    EXPECT_TRUE(toy.HaveASocketParent());
    EXPECT_EQ(toy.WorldPosition(), place);
}

// A hook, say, from which a mug hangs at a slant.
TEST_F(Socket, MayTurnAThingForGood) {
    Box("Hook", {30, 5}, [](ZDSocket& socket) { socket.MoveAnimation = false; });
    ZDDraggableObject& mug = Toy("Mug", 25);
    diary.Hear(mug, "mug", {"OnOverSocketRecieve"});
    diary.trigger = "mug.OnOverSocketRecieve";
    diary.prank = [&] { mug.Sprites()->SetLocalRotation(50); };
    Step(10);
    Hold(mug, {30, 5});
    Lift({30, 5});
    ZDSharing::Instance().onBeforeSave.Raise();
    EXPECT_NEAR(mug.Sprites()->LocalRotation(), 50, 0.01f) << "stored as if it were still in a finger";
}

// Whatever a listener does with the object while a socket works on it, nothing is lost or left hanging.
TEST_F(Socket, SurvivesItsListeners) {
    ZDSocket& other = Box("Other", {35, 5});
    const std::map<std::string, std::function<void(ZDSocket&, ZDDraggableObject&)>> pranks{
        {"refuse", [](ZDSocket& socket, ZDDraggableObject& toy) { socket.RemoveOnBeforeRecieveObject(&toy); }},
        {"remove and drop", [](ZDSocket& socket, ZDDraggableObject& toy) { socket.Remove(&toy), toy.BeginDrop(); }},
        {"discard", [](ZDSocket& socket, ZDDraggableObject& toy) { socket.Discard(&toy); }},
        {"hand over", [&](ZDSocket& socket, ZDDraggableObject& toy) { socket.Remove(&toy), other.Receive(&toy); }},
        {"destroy", [](ZDSocket&, ZDDraggableObject& toy) { Destroy(&toy.Owner()); }},
        {"destroy now", [](ZDSocket&, ZDDraggableObject& toy) { DestroyNow(&toy.Owner()); }},
        {"destroy socket",
         [](ZDSocket& socket, ZDDraggableObject& toy) {
             socket.Remove(&toy), toy.BeginDrop(), DestroyNow(&socket.Owner());
         }},
        {"switch off", [](ZDSocket& socket, ZDDraggableObject&) {
             socket.Owner().SetActive(false), socket.Owner().SetActive(true);
         }}};
    const char* events[] = {"socket.OnBeforeReceivedObject",
                            "toy.OnBeforeSocketReceieve",
                            "toy.OnOverSocketRecieve",
                            "socket.OnReceivedObject",
                            "toy.OnRemovedFromSocket",
                            "socket.OnRemovedObject",
                            "socket.OnBeforeDiscardObject",
                            "socket.OnDiscardObject",
                            "toy.OnOverSocketUp",
                            "toy.OnOverSocketExit",
                            "toy.OnPointerUp",
                            "socket.OnDraggableExitOverMe"};
    for (bool animated : {false, true})
        for (const char* event : events)
            for (const auto& [name, prank] : pranks) {
                if (name == "refuse" && event != events[0]) continue;
                SCOPED_TRACE(std::string(animated ? "animated, " : "at once, ") + event + ": " + name);
                Ref<ZDSocket> socket =
                    &Box("Box", {30, 5}, [&](ZDSocket& it) { it.MoveAnimation = animated, it.AnimSpeed = 10; });
                Ref<ZDDraggableObject> toy = &Toy("Toy", 25);
                Step(3);
                SocketDiary prankster;
                prankster.Hear(*socket, "socket",
                               {"OnBeforeReceivedObject", "OnReceivedObject", "OnRemovedObject",
                                "OnBeforeDiscardObject", "OnDiscardObject", "OnDraggableExitOverMe"});
                prankster.Hear(*toy, "toy",
                               {"OnBeforeSocketReceieve", "OnOverSocketRecieve", "OnRemovedFromSocket",
                                "OnOverSocketUp", "OnOverSocketExit", "OnPointerUp"});
                prankster.trigger = event;
                prankster.prank = [&] {
                    if (socket && toy) prank(*socket, *toy);
                };
                Hold(*toy, {30, 5});
                Lift({30, 5});
                Step(15);
                if (toy && toy->HaveASocketParent()) toy->CurrentSocketParent()->Discard(toy);
                Step(120);
                EXPECT_TRUE(prankster.trigger.empty()) << "never came";
                if (toy) ExpectSoundly(*toy, {&other, socket});
                if (toy) DestroyNow(&toy->Owner());
                if (socket) DestroyNow(&socket->Owner());
                other.RemoveAll();
            }
}

// Side by side, whatever the bench's width; also after it was switched off while they moved up.
TEST_F(Socket, SeatsAsManyAsItHasPlaces) {
    for (float width : {3.2f, 4.f, 6.6f}) {
        SCOPED_TRACE(width);
        ZDSocket& bench = SleepingSocket("Bench", {30, 5}, {width, 2}, "Default\\CharSitArea");
        bench.maxAcceptedItems = -1, bench.objectsSplits = 3;
        bench.SetActive(true);
        std::vector<ZDDraggableObject*> dolls;
        for (float place : {-1.05f, 0.f, 1.05f}) {
            ZDDraggableObject& doll = SleepingThing("Doll", 30 + place * width / 3, 4, {0.5f, 1});
            doll.socketTags = {{{"Default\\CharSitArea"}, {}}};
            doll.SetActive(true);
            dolls.push_back(&doll);
            EXPECT_TRUE(bench.Receive(&doll));
        }
        bench.SortCharacters();
        Step(5);
        bench.SetActive(false), bench.SetActive(true);
        bench.SortCharacters();
        Step(40);
        for (int i = 0; i < 3; ++i)
            EXPECT_NEAR(dolls[i]->WorldPositionX(), 30 + static_cast<float>(i - 1) * width / 3, 1e-3f);

        bench.SortCharacters();
        bench.SetActive(false), bench.SetActive(true);
        bench.Remove(dolls[1]);
        dolls[1]->SetWorldPosition({30.3f, 8});
        bench.MoveAnimation = bench.GoToAnchorY = true;
        EXPECT_TRUE(bench.Receive(dolls[1]));
        Step(70);
        EXPECT_NEAR(dolls[1]->WorldPositionY(), 5, 1e-3f) << "not moved into place";
        for (ZDDraggableObject* doll : dolls) DestroyNow(&doll->Owner());
        DestroyNow(&bench.Owner());
    }
}

// The old thing comes back to the child, unless it is not hers to take.
TEST_F(Socket, WhatAFingerBringsGetsThePlaceForOne) {
    ZDSocket* socket = nullptr;
    ZDDraggableObject* old = nullptr;
    ColliderLock lock;
    struct Case {
        const char* what;
        std::function<void()> change;
        bool makesWay;
    };
    const Case cases[] = {
        {"a thing", [] {}, true},
        {"one at work", [&] { lock = old->Physics()->DraggableCollider()->Lock(); }, false},
        {"somebody",
         [&] {
             old->socketTags.push_back({{"Default\\CharSitArea"}, {}});
         },
         false},
        {"a newcomer that is refused",
         [&] { socket->CanReceive.Add(+[](ZDSocket*, ZDDraggableObject*) { return false; }); }, false},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.what);
        socket = &Box("Box", {30, 5}), old = &Toy("Old", 22);
        ZDDraggableObject& newcomer = Toy("New", 25);
        Step(10);
        EXPECT_TRUE(socket->Receive(old));
        EXPECT_FALSE(socket->Receive(&newcomer)) << "no finger has brought it";
        each.change();
        Hold(newcomer, {30, 5});
        Lift({30, 5});
        Step(120);
        EXPECT_EQ(socket->Holds(&newcomer), each.makesWay);
        EXPECT_EQ(socket->Holds(old), !each.makesWay);
        lock = {};
        for (ZDDraggableObject* toy : {old, &newcomer}) {
            ExpectSoundly(*toy, {socket});
            DestroyNow(&toy->Owner());
        }
        DestroyNow(&socket->Owner());
    }
}
