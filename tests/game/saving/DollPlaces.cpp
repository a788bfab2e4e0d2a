#include "engine/physics/BoxCollider.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/saving/slots/savers/ShareablesStateSaver.h"
#include "tests/game/saving/SiblingGames.h"

/// What a save slot remembers of the dolls. Seats and floors are played in tests/play/slots.
class DollPlaces : public SiblingGames {
protected:
    static constexpr int32_t sam = 1001, noSuchPlace = 7;

    static bool IsSamRecorded() {
        return std::ranges::any_of(ShareablesStateSaver::GetState().ObjectStates,
                                   [](const auto& entry) { return entry.ID == sam; });
    }

    ZDSocket& SeatAt60(bool isAnchored) {
        SceneObject& seat = SceneObject::Create("Seat", &The("Hall"));
        seat.SetActive(false);
        seat.Place().SetWorldPosition({60, 4, 0});
        seat.Add<BoxCollider>().SetTrigger(true);
        auto& socket = seat.Add<ZDSocket>();
        socket.socketTag = {"Default\\CharSitArea"};
        socket.GoToAnchorX = socket.GoToAnchorY = isAnchored;
        seat.Add<ZDIdentifier>().ID = 4711;
        seat.SetActive(true);
        FrameLoop::Step(2);
        return socket;
    }
};

TEST_F(DollPlaces, ADollWhosePlaceIsGoneFallsToTheFloorThere) {
    ShareablesStateSaver::LoadState({{{noSuchPlace, sam, {60, 5}}, {noSuchPlace, 4711, {62, 5}}}});
    FrameLoop::Step(50);
    EXPECT_NEAR(X("Sam"), 60, 0.1);
    EXPECT_LT(The("Sam").Place().WorldPosition().y, 3.5);
    EXPECT_TRUE(IsIn("Sam", "Hall"));
}

// Rebuilt furniture has new identifiers, and its seats stand a little differently.
TEST_F(DollPlaces, ADollSitsWhereItSatAlthoughTheSeatHasANewIdentifier) {
    SceneObject& seat = SceneObject::Create("Seat", &The("Hall"));
    seat.SetActive(false);
    seat.SetLayer(PhysicsLayer::L_SOCKET);
    seat.Place().SetWorldPosition({60, 4, 0});
    auto& area = seat.Add<BoxCollider>();
    area.SetSize({2, 2});
    area.SetTrigger(true);
    seat.Add<ZDSocket>().socketTag = {"Default\\CharSitArea"};
    seat.SetActive(true);
    FrameLoop::Step(2);
    for (auto [x, sits] : {std::pair{60.2f, true}, {60.8f, false}}) {
        ShareablesStateSaver::LoadState({{{noSuchPlace, sam, {x, 4}}}});
        FrameLoop::Step(50);
        EXPECT_EQ(IsIn("Sam", "Seat"), sits) << x;
    }
}

// The shelf puts it back below the seat, which no longer holds it.
TEST_F(DollPlaces, ADollThatFellOffItsSeatWhileItWasParkedSitsThereAgain) {
    ZDSocket& socket = SeatAt60(false);
    auto& doll = *The("Sam").Get<ZDDraggableObject>();
    ASSERT_TRUE(socket.Receive(&doll));
    The("Sam").Get<ZDECharacterController>()->VisibilityStatusChanged(false);
    socket.Discard(&doll);
    ShareablesStateSaver::LoadState({{{4711, sam, {60, 4}}}});
    EXPECT_TRUE(IsIn("Sam", "Seat"));
    EXPECT_EQ(doll.HoldingSocket().Get(), &socket);
    EXPECT_EQ(socket.Count(), 1);
}

// On another device the swing, which was recorded in mid-air, hangs still.
TEST_F(DollPlaces, ADollSitsStraightOnASwing) {
    SeatAt60(true);
    ShareablesStateSaver::LoadState({{{4711, sam, {60.5f, 4.2f}, 9}}});
    EXPECT_TRUE(IsIn("Sam", "Seat"));
    EXPECT_NEAR(X("Sam"), 60, 0.01);
    EXPECT_NEAR(The("Sam").Place().WorldAngles().z, 0, 0.01);
}

// So is the balloon on its field, although it was high above that.
TEST_F(DollPlaces, ADollStandsInTheBasketOfABalloonThatHasFlownAway) {
    SeatAt60(false).GoToAnchorY = true;
    ShareablesStateSaver::LoadState({{{4711, sam, {60.5f, 12}}}});
    EXPECT_TRUE(IsIn("Sam", "Seat"));
    EXPECT_NEAR(X("Sam"), 60.5, 0.01);
    EXPECT_LT(The("Sam").Place().WorldPosition().y, 6);
}

TEST_F(DollPlaces, AVisitorStaysOnTheShelf) {
    TravelTo("South");
    ShareablesStateSaver::LoadState({{{noSuchPlace, sam, {60, 5}}}});
    FrameLoop::Step(5);
    EXPECT_TRUE(The("Sam").Get<ZDECharacterController>()->OwnedByMenu());
    EXPECT_GT(std::abs(X("Sam") - 60), 1);
    EXPECT_FALSE(IsSamRecorded());
}

TEST_F(DollPlaces, AHiddenDollIsNotRecorded) {
    EXPECT_TRUE(IsSamRecorded());
    The("Sam").Get<ZDECharacterController>()->HideCharacter();
    EXPECT_FALSE(IsSamRecorded());
}
