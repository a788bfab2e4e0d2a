#include "engine/audio/AudioSource.h"
#include "engine/render/RenderTarget.h"
#include "engine/render/Sprite.h"
#include "engine/ui/TexturePicture.h"
#include "game/characters/wearables/ZDECharacterMannequin.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/spawners/ZDPoolManager.h"
#include "game/household/drinks/ZDEWaterSpriteController.h"
#include "game/household/lab/ZDEBurner.h"
#include "game/household/lab/ZDEChemicalFlaskDoor.h"
#include "game/household/lab/ZDEChemicalMachine.h"
#include "game/household/lab/ZDEStand.h"
#include "game/household/sewing/ZDESewingMachine.h"
#include "game/toys/carpentry/ZDECarpentryLog.h"
#include "game/toys/chalk/ZDEChalk.h"
#include "game/toys/music/ZDEDrum.h"
#include "game/toys/music/ZDEInstrument.h"
#include "tests/game/characters/DressingRoom.h"

/// The school's own blueprints in an empty room.
class SchoolProps : public DressingRoom {
protected:
    template <class T> static Ref<T> Named(const Component& root, std::string_view name) {
        std::vector<Ref<T>> all;
        root.Owner().AllBelow(all, Inactive::Include);
        return *std::ranges::find_if(all, [&](const Ref<T>& each) { return each->Owner().name == name; });
    }
    static void Tap(Vec2 at) {
        Touch(FingerAction::Down, at);
        Touch(FingerAction::Up, at);
    }
    static void Swipe(Vec2 from, Vec2 to) {
        Touch(FingerAction::Down, from);
        for (float share : {0.1f, 0.4f, 0.7f, 1.f}) Touch(FingerAction::Move, from + (to - from) * share);
        Touch(FingerAction::Up, to);
    }
    /// How red the drawing is at a point of the room, for a board whose middle is at 55, 5.
    static float ChalkAt(const ZDEBlackboard& board, Vec2 point) {
        Texture* pixels = As<RenderTarget>(board.board->texture)->Read();
        Color color = pixels->PixelAt(static_cast<int>((point.x - 52) / 6 * board.texwidth),
                                      static_cast<int>((point.y - 3.4f) / 3.2f * board.texheight));
        Destroy(pixels);
        return color.r;
    }
    static Ref<ZDEBlackboard> Board() {
        return Put<Transform>("SchoolBlackboard", {55, 5})->Owner().Below<ZDEBlackboard>();
    }
    static ZDEWaterSpriteController& LiquidOf(const ZDDraggableObject& flask) {
        return *flask.Owner().Below<ZDEWaterSpriteController>(Inactive::Include);
    }
    static bool IsHeard(const Component& prop) {
        std::vector<Ref<AudioSource>> all;
        prop.Owner().AllBelow(all);
        return std::ranges::any_of(all, [](auto& each) { return each->loop && each->IsPlaying() && each->volume > 0; });
    }
};

TEST_F(SchoolProps, TheDrawingOutlivesAResizedWindowAndAnotherRoomUntilTheSpongeComes) {
    Ref<ZDEBlackboard> board = Board();
    Swipe({53, 5}, {57, 5});
    EXPECT_GT(ChalkAt(*board, {55, 5}), 0.9f);
    EXPECT_EQ(ChalkAt(*board, {53.2f, 5}), 0) << "a stroke begins at its first drag";
    Swipe({53, 6}, {57, 6});
    EXPECT_EQ(ChalkAt(*board, {55.2f, 5.5f}), 0) << "two strokes are not joined";

    Window::Open(500, 400, true);
    ZDCameraManager::Instance()->GoToRoom("MainMenu", 0.5f, 0);
    Step(5);
    Window::Open(320, 180, true);
    ZDCameraManager::Instance()->GoToRoom("Empty", 0.5f, 0);
    Step(20);
    EXPECT_GT(ChalkAt(*board, {55, 5}), 0.9f);

    Tap({57.3f, 2.8f});
    Swipe({53, 5}, {57, 5});
    EXPECT_EQ(ChalkAt(*board, {55, 5}), 0);
    EXPECT_GT(ChalkAt(*board, {55, 6}), 0.9f);
}

TEST_F(SchoolProps, LinesOfAllDirectionsAreEquallyThick) {
    Ref<ZDEBlackboard> board = Board();
    Swipe({53, 4}, {57, 4});
    Swipe({54, 4.4f}, {54, 6.4f});
    auto thickness = [&](Vec2 middle, Vec2 across) {
        int count = 0;
        for (int i = -20; i <= 20; ++i) count += ChalkAt(*board, middle + across * (i * 0.01f)) > 0.9f;
        return count;
    };
    const int level = thickness({55, 4}, {0, 1}), upright = thickness({54, 5.8f}, {1, 0});
    EXPECT_GT(level, 3);
    EXPECT_NEAR(level, upright, 2);
}

TEST_F(SchoolProps, TwoFingersDrawTwoLinesAndEveryChalkFindsHome) {
    Ref<ZDEBlackboard> board = Board();
    Ref<ZDEChalk> white = board->mainChalk.obj, green = Named<ZDEChalk>(*board->Place().Parent(), "GreenChalk");
    Vec2 ledge = white->WorldPosition();
    Touch(FingerAction::Down, {53, 4}, 0);
    Touch(FingerAction::Down, {53, 6}, 1);
    for (float x = 53.5f; x < 61; x += 0.5f) {
        Touch(FingerAction::Move, {x, 4}, 0);
        Touch(FingerAction::Move, {x, 6}, 1);
    }
    EXPECT_FLOAT_EQ(white->WorldPositionX(), 58) << "it stays on the board";
    EXPECT_GT(ChalkAt(*board, {55.2f, 4}), 0.9f);
    EXPECT_GT(ChalkAt(*board, {55.2f, 6}), 0.9f);
    EXPECT_EQ(ChalkAt(*board, {55, 5}), 0);

    Touch(FingerAction::Up, {60.5f, 4}, 0);
    Tap(green->WorldPosition() + Vec2(0, 0.2f));
    EXPECT_EQ(board->mainChalk.obj, green) << "one child chooses while the other one draws";
    for (float x : {57.f, 53.5f}) Touch(FingerAction::Move, {x, 5.5f}, 1);
    EXPECT_GT(ChalkAt(*board, {55, 5.5f}), 0.9f) << "who draws keeps the white one";
    EXPECT_FLOAT_EQ(white->WorldPositionX(), 53.5f);
    Touch(FingerAction::Up, {53.5f, 5.5f}, 1);
    Swipe({54, 5}, {55, 5});  // while the white one is on its way
    Step(30);
    EXPECT_LT((white->WorldPosition() - ledge).Length(), 0.001f);
    EXPECT_NEAR(ChalkAt(*board, {54.5f, 5}), 0x6f / 255.f, 0.05f);
    EXPECT_EQ(green->LocalPosition3(), board->mainChalk.ogPos);
}

// A child takes a chalk to the board as it takes everything else.
TEST_F(SchoolProps, AToolThatIsCarriedOnToTheBoardDrawsAndIsTheChosenOne) {
    Ref<ZDEBlackboard> board = Board();
    Ref<ZDEChalk> white = board->mainChalk.obj, yellow = Named<ZDEChalk>(*board->Place().Parent(), "YellowChalk");
    EXPECT_TRUE(white->glow->IsActive());

    const Vec2 ledge = yellow->WorldPosition();
    Touch(FingerAction::Down, {53.4f, 2.9f});
    Touch(FingerAction::Move, {54, 3.2f});
    EXPECT_LT((yellow->WorldPosition() - Vec2(54, 3.2f)).Length(), 0.001f)
        << "it comes along before it reaches the board";
    for (Vec2 point : {Vec2{54, 5}, {56, 5}}) Touch(FingerAction::Move, point);
    Touch(FingerAction::Up, {56, 5});
    EXPECT_GT(ChalkAt(*board, {55, 5}), 0.9f);
    EXPECT_EQ(ChalkAt(*board, {54, 4}), 0) << "the way from the ledge is no line";
    EXPECT_EQ(board->mainChalk.obj, yellow);
    EXPECT_FALSE(board->isDrawing);
    EXPECT_TRUE(yellow->glow->IsActive());
    EXPECT_FALSE(white->glow->IsActive());

    Touch(FingerAction::Down, {53.4f, 2.9f});
    Touch(FingerAction::Move, {53, 2});
    Touch(FingerAction::Up, {53, 2});
    Step(30);
    EXPECT_LT((yellow->WorldPosition() - ledge).Length(), 0.001f) << "let go beside the board, it goes home";
}

TEST_F(SchoolProps, TwoChildrenDrawWithAChalkEach) {
    Ref<ZDEBlackboard> board = Board();
    Ref<ZDEChalk> white = board->mainChalk.obj, green = Named<ZDEChalk>(*board->Place().Parent(), "GreenChalk");
    const Vec2 whiteLedge = white->WorldPosition(), greenLedge = green->WorldPosition();
    Touch(FingerAction::Down, whiteLedge + Vec2(0, 0.2f), 0);
    Touch(FingerAction::Move, {53, 4}, 0);
    Touch(FingerAction::Down, greenLedge + Vec2(0, 0.2f), 1);
    for (float x = 53; x < 56.5f; ++x) {
        Touch(FingerAction::Move, {x, 4}, 0);
        Touch(FingerAction::Move, {x, 6}, 1);
    }
    EXPECT_GT(ChalkAt(*board, {55, 4}), 0.9f);
    EXPECT_NEAR(ChalkAt(*board, {55, 6}), 0x6f / 255.f, 0.05f);
    Touch(FingerAction::Move, {56, 4.1f}, 1);
    EXPECT_LT((green->WorldPosition() - Vec2(56, 4.1f)).Length(), 0.001f)
        << "each stays with its finger when they meet";

    Touch(FingerAction::Up, {56, 4}, 0);
    Touch(FingerAction::Down, {53, 5}, 0);
    for (float x : {53.2f, 54.f}) Touch(FingerAction::Move, {x, 5}, 0);
    EXPECT_GT(ChalkAt(*board, {53.5f, 5}), 0.9f) << "the first child goes on in its own colour";

    Touch(FingerAction::Up, {56, 4.1f}, 1);
    Step(30);
    EXPECT_LT((green->WorldPosition() - greenLedge).Length(), 0.001f);
    Touch(FingerAction::Up, {54, 5}, 0);
    Step(30);
    EXPECT_LT((white->WorldPosition() - whiteLedge).Length(), 0.001f);
}

TEST_F(SchoolProps, AnInstrumentTakesTheHandsAndPausesOnTheShelf) {
    Ref<Transform> band = Put<Transform>("SchoolBand", {62, 1.6f});
    Ref<ZDECharacterController> doll = Doll("Mia");
    const CharacterSocketData& body = doll->socketData;
    Ref<ZDDraggableObject> apple = Wear(body.rightHand, "Apple");
    Ref<ZDEInstrument> trumpet = Named<ZDEInstrument>(*band, "Trumpet");
    ASSERT_TRUE(body.leftHand->Receive(trumpet->Draggable()));
    EXPECT_EQ(body.leftHand->FirstChild(), trumpet->Draggable()) << "it does not drop itself";
    EXPECT_FALSE(apple->HaveASocketParent());
    EXPECT_FALSE(body.rightHand->Receive(apple));

    Step(60);
    std::vector<Ref<AudioSource>> voices;
    trumpet->Owner().AllBelow(voices);
    Ref<AudioSource> tune = *std::ranges::find_if(voices, [](auto& each) { return each->loop; });
    doll->VisibilityStatusChanged(false);
    Step(30);
    EXPECT_FALSE(IsHeard(*trumpet));
    doll->VisibilityStatusChanged(true);
    EXPECT_TRUE(IsHeard(*trumpet));
    EXPECT_NEAR(tune->Position(), 1, 0.05) << "it goes on where it paused";

    body.leftHand->DiscardAll();
    EXPECT_EQ(tune->Position(), 0);
    EXPECT_TRUE(body.rightHand->Receive(apple));

    Ref<ZDECharacterMannequin> mannequin = Put<ZDECharacterMannequin>("MannequinChild", {51, 1});
    ASSERT_TRUE(mannequin->socketData.leftHand->Receive(trumpet->Draggable()));
    EXPECT_FALSE(IsHeard(*trumpet));
    EXPECT_FALSE(mannequin->socketData.rightHand->Receive(apple));
}

TEST_F(SchoolProps, TheDrumSoundsUntilTheLastStickIsGone) {
    Ref<ZDEDrum> drum = Put<Transform>("SchoolBand", {62, 1.6f})->Owner().Below<ZDEDrum>();
    Ref<ZDECharacterController> doll = Doll("Mia");
    const CharacterSocketData& body = doll->socketData;
    Wear(body.leftHand, "SchoolDrumstick");
    EXPECT_FALSE(IsHeard(*drum));
    body.accesory->Receive(drum->Draggable());
    EXPECT_TRUE(IsHeard(*drum));
    Wear(body.rightHand, "SchoolDrumstick");
    body.leftHand->DiscardAll();
    EXPECT_TRUE(IsHeard(*drum));
    body.rightHand->DiscardAll();
    EXPECT_FALSE(IsHeard(*drum));

    Wear(body.rightHand, "SchoolDrumstick");
    body.accesory->DiscardAll();
    doll->VisibilityStatusChanged(false);
    doll->VisibilityStatusChanged(true);
    EXPECT_FALSE(IsHeard(*drum)) << "it no longer follows its drummer";
}

TEST_F(SchoolProps, TheFlutePointsAtTheMouthFromEitherHand) {
    Ref<ZDDraggableObject> flute = Named<ZDDraggableObject>(*Put<Transform>("SchoolBand", {62, 1.6f}), "Flute");
    const CharacterSocketData& body = Doll("Sam")->socketData;
    for (ZDSocket* hand : {body.leftHand, body.rightHand}) {
        hand->Receive(flute);
        Step(2);
        Vec2 toMouth = body.mouth->WorldPosition() - flute->WorldPosition();
        Vec3 tip = flute->Place().ToWorld({0, toMouth.Length(), 0});
        EXPECT_LT((Vec2{tip.x, tip.y} - body.mouth->WorldPosition()).Length(), 0.01f);
    }
    body.rightHand->DiscardAll();
    Step(2);
    EXPECT_EQ(flute->LocalRotation(), 0);
}

TEST_F(SchoolProps, AToolThatIsTakenAwayInMidStrokeLeavesTheLogAndLetGoItEndsTheStroke) {
    Ref<Transform> bench = Put<Transform>("SchoolWorkbench", {56, 1.5f});
    Ref<ZDECarpentryLog> log = Wear(Named<ZDSocket>(*bench, "Vice"), "SchoolLog")->Owner().Get<ZDECarpentryLog>();
    Ref<ZDDraggableObject> screwdriver = Named<ZDDraggableObject>(*bench, "Screwdriver");
    Ref<SpriteRenderer> wood = log->Owner().Below<SpriteRenderer>();

    Vec2 finger = HoldAt(*screwdriver, {56.5f, 3.3f});
    Step(90);
    Touch(FingerAction::Move, {52, 1});
    Step(10);
    Touch(FingerAction::Up, {52, 1});
    Step(200);
    EXPECT_EQ(wood->sprite, log->inSocketSprite);
    EXPECT_EQ(screwdriver->LocalRotation(), 0);

    finger = HoldAt(*screwdriver, {56.5f, 3.3f});
    Step(90);
    Touch(FingerAction::Up, finger);
    Step(200);
    EXPECT_EQ(wood->sprite, log->treatedSprite);
    EXPECT_NEAR(screwdriver->WorldPositionX(), 56, 1);
    EXPECT_EQ(screwdriver->LocalRotation(), 0);

    log->WorkingOnTheLog(ZDECarpentry::Tools::hammer);
    log->WorkingOnTheLog(ZDECarpentry::Tools::handsaw);  // as from a second finger, a moment too late
    EXPECT_EQ(wood->sprite->name, "school-aeroplane");
}

TEST_F(SchoolProps, TakingAnythingAwayOrSwitchingOffSavesTheFlask) {
    Ref<ZDEStand> stand = Put<ZDEStand>("SchoolTripod", {55, 3});
    Ref<ZDEBurner> burner = stand->burner;
    Ref<ZDDraggableObject> burnerThing = stand->underSocket->FirstChild(), flask = Put("SchoolFlask", {62, 1});
    auto flip = [&] { burner->burnerSwitch->SimulatePointerDown({}); };
    const std::function<void()> rescues[] = {flip, [&] { stand->underSocket->DiscardAll(); },
                                             [&] { burnerThing->DestroyMe(); }};
    for (const auto& rescue : rescues) {
        stand->underSocket->DiscardAll();
        if (!burner->isOn) flip();
        stand->underSocket->Receive(burnerThing);
        stand->overSocket->Receive(flask);
        Step(280);
        rescue();
        Step(200);
        EXPECT_TRUE(flask->HaveASocketParent());
        EXPECT_EQ(IsHeard(*stand), burner->isOn && burner->Owner().Above<ZDEStand>()) << "it bubbles on";
    }
    EXPECT_FALSE(burner->isOn) << "it goes out when it is thrown away";

    ZDPoolManager::Instance()->BeforeSave();  // brings it home at once, which is under the flask
    LiquidOf(*flask).fill = 1;
    flip();
    Step(178);
    EXPECT_TRUE(flask->HaveASocketParent());
    Step(5);
    EXPECT_FALSE(flask->HaveASocketParent()) << "lit under the flask, it needs 3 seconds";
    EXPECT_EQ(LiquidOf(*flask).fill, 0.25f);
}

TEST_F(SchoolProps, AFlaskTakenFromTheSpoutKeepsItsLevelAndAFullOneItsColour) {
    Ref<ZDEChemicalMachine> machine = Put<ZDEChemicalMachine>("SchoolColourMachine", {55, 3});
    Ref<ZDDraggableObject> flask = Wear(machine->flaskSocket, "SchoolFlask"), pot = Put("SchoolPaint", {62, 1});
    Step(90);
    const Color green{0, 1, 0, 1};
    pot->Owner().Below<SpriteRenderer>()->color = green;
    machine->potSocket->Receive(pot);
    machine->flaskSocket->DiscardAll();
    Step(120);
    EXPECT_NEAR(LiquidOf(*flask).fill, 0.625f, 0.02f);
    EXPECT_EQ(machine->liquidParent->Owner().Below<SpriteRenderer>()->color, green);

    machine->flaskSocket->Receive(flask);
    Step(185);
    EXPECT_EQ(LiquidOf(*flask).fill, 1);
    Ref<ZDDraggableObject> next = Put("SchoolPaint", {62, 1});
    Carry(*next, machine->potSocket->WorldPosition());
    EXPECT_EQ(machine->potSocket->FirstChild(), next) << "a finger exchanges the pots";
    EXPECT_NE(machine->liquidParent->Owner().Below<SpriteRenderer>()->color, green);
    EXPECT_EQ(LiquidOf(*flask).color(), green);
}

TEST_F(SchoolProps, TheMonsterAnswersTheHueOfANearlyFullFlask) {
    struct Names : Tracked {
        std::string heard;
        void Hear(const LogLine& line) {
            if (std::ranges::all_of(line.text, [](char c) { return std::islower(c); })) heard += line.text;
        }
    } names;
    Ref<ZDEChemicalFlaskDoor> cabinet = Put<ZDEChemicalFlaskDoor>("SchoolMonsterCabinet", {55, 3});
    Step(30);
    Tap({55, 4});
    Step(40);
    Ref<ZDDraggableObject> flask = Put("SchoolFlask", {62, 1});
    Log::OnLine.Add(&names, &Names::Hear);
    const struct {
        Color color;
        float fill;
        const char* answer;
    } cases[] = {{{1, 0, 0}, 1, "red"},      {{1, 0.85f, 0.2f}, 1, "yellow"}, {{0, 1, 0}, 0.81f, "green"},
                 {{0, 0.35f, 1}, 1, "blue"}, {{0.7f, 0, 1}, 1, "purple"},     {{1, 0, 0.2f}, 1, ""},
                 {{1, 0, 0}, 0.8f, ""}};
    for (const auto& each : cases) {
        LiquidOf(*flask).SetColor(each.color);
        LiquidOf(*flask).fill = each.fill;
        names.heard.clear();
        cabinet->sock->Receive(flask);
        EXPECT_EQ(names.heard, each.answer);
        Step(55);
        EXPECT_EQ(LiquidOf(*flask).fill, each.fill);
        if (each.fill > 0.8f) Tap({54.1f, 5});  // the door does not shut on it
        Step(70);
        EXPECT_TRUE(flask->Owner().IsActiveInHierarchy());
        EXPECT_EQ(LiquidOf(*flask).fill, each.fill > 0.8f ? 0 : each.fill);
        cabinet->sock->DiscardAll();
    }
}

TEST_F(SchoolProps, TheMonsterRobbedInMidDrinkLeavesTheRestAndFreesItsDoor) {
    Ref<ZDEChemicalFlaskDoor> cabinet = Put<ZDEChemicalFlaskDoor>("SchoolMonsterCabinet", {55, 3});
    Step(30);
    Tap({55, 4});
    Step(40);
    Ref<ZDDraggableObject> flask = Put("SchoolFlask", {62, 1});
    LiquidOf(*flask).fill = 1;
    cabinet->sock->Receive(flask);
    Step(90);
    cabinet->sock->DiscardAll();
    Step(90);
    EXPECT_NEAR(LiquidOf(*flask).fill, 0.5f, 0.05f);
    Tap({54.1f, 5});
    Step(40);
    EXPECT_FALSE(cabinet->sock->Owner().IsActiveInHierarchy()) << "the door shuts";
}

TEST_F(SchoolProps, TheSewingMachineEmptiedInMidSeamUsesNothingUp) {
    Ref<ZDESewingMachine> machine = Put<ZDESewingMachine>("SchoolSewingMachine", {55, 3});
    const ZDSocketTag anywhere;
    Ref<ZDDraggableObject> thread = Put("SchoolThing", {60, 1}), stuffing = Put("SchoolThing", {62, 1});
    machine->stringSocket->Receive(thread, &anywhere);
    machine->stufflingSocket->Receive(stuffing, &anywhere);
    Ref<ZDDraggableObject> fabric = Wear(machine->fabricSocket, "SchoolFabric");
    Step(10);
    const Vec2 grip = Grip(*fabric);
    Touch(FingerAction::Down, grip);
    Touch(FingerAction::Move, grip + Vec2{0, 0.6f});
    Step(15);
    EXPECT_TRUE(fabric->HaveASocketParent()) << "no finger gets it from under the needle";
    machine->stringSocket->DiscardAll();
    Step(40);
    EXPECT_EQ(machine->fabricSocket->FirstChild(), fabric);

    machine->stringSocket->Receive(thread, &anywhere);
    Step(32);
    EXPECT_EQ(machine->fabricSocket->FirstChild()->Owner().name, "SoftToy");
    EXPECT_TRUE(fabric->Owner().IsActiveInHierarchy()) << "as thread and stuffing, it is there for the next one";
    EXPECT_FALSE(fabric->HaveASocketParent() || thread->HaveASocketParent());
}
