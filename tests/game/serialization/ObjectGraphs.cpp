#include <gtest/gtest.h>
#include "Hex.h"
#include "engine/animation/StateMachine.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/TexturePicture.h"
#include "engine/ui/UIRectangle.h"
#include "game/core/objects/SaveFlags.h"
#include "game/serialization/SharingSerializationHelper.h"
#include "game/serialization/assets/RuntimeAssetDatabase.h"
#include "game/serialization/graph/DeserializationTree.h"
#include "game/serialization/graph/ResourcesContainerTarget.h"
#include "game/serialization/graph/SerializationTree.h"
#include "game/serialization/graph/StateVariableSerializers.h"

class GraphDoor : public Component {
public:
    Ref<GraphDoor> partner;
    Ref<Transform> handle;
    int opened = 0;
    std::string seen;  // what it could read when it woke
    Event<> OnOpened;
    void Open() { ++opened; }

protected:
    void Wake() override { seen = partner ? partner->Owner().name : "nobody"; }

private:
    static void Describe(TypeBuilder<GraphDoor>& type) {
        type.Name("Tests", "GraphDoor");
        type.Base<Component>();
        type.Field("partner", &GraphDoor::partner);
        type.Field("handle", &GraphDoor::handle);
        type.Field("opened", &GraphDoor::opened);
        type.Event("OnOpened", &GraphDoor::OnOpened);
        type.Method("Open", &GraphDoor::Open);
    }
    friend TypeAccess;
};

class GraphSecret : public Component {  // never saved
    static void Describe(TypeBuilder<GraphSecret>& type) {
        type.Name("Tests", "GraphSecret");
        type.Base<Component>();
        type.NeverSaved();
    }
    friend TypeAccess;
};

class GraphLock : public Component {  // wants a door beside it
    static void Describe(TypeBuilder<GraphLock>& type) {
        type.Name("Tests", "GraphLock");
        type.Base<Component>();
        type.Requires<GraphDoor>();
    }
    friend TypeAccess;
};

template struct Registered<GraphDoor>;
template struct Registered<GraphSecret>;
template struct Registered<GraphLock>;

class ObjectGraphs : public testing::Test {
protected:
    SharingSerializationHelper tools;
    RuntimeAssetDatabase assets{"", ""};  // knows no asset

    void SetUp() override { tools.InitializeSerializer(); }

    Bytes Write(std::vector<SceneObject*> roots) {
        MemoryStream stream;
        SerializerOutput output(256, &stream);
        tools.SerializationTree().WriteObjects(assets, output, roots);
        output.Flush();
        return stream.bytes;
    }
    DeserializationTree::Roots Read(const Bytes& bytes, Transform* parent = nullptr) {
        MemoryStream stream(bytes);
        SerializerInput input(256, &stream);
        auto roots = tools.DeserializationTree().LoadObjects(assets, input, parent);
        EXPECT_EQ(input.Left(), 0);
        return roots;
    }
    /// Writes, destroys and reads back.
    SceneObject& Restored(SceneObject& root) {
        Bytes bytes = Write({&root});
        DestroyNow(&root);
        return *Read(bytes).at(0);
    }
};

TEST_F(ObjectGraphs, NoRootsAreFiveBytes) {
    EXPECT_EQ(ToHex(Write({})), "00 00 00 00 00");
    EXPECT_TRUE(Read(FromHex("00 00 00 00 00")).empty());
}

TEST_F(ObjectGraphs, OneObjectByteByByte) {
    SceneObject& object = SceneObject::Create("ab");
    object.SetLayer(5);
    object.Place().SetPosition({1, 2, 0.001f});
    const std::string id = "01 00 00 00 ", place = "02 00 00 00 ", sceneObject = "F2 AF BC EF ",
                      transform = "33 A2 8E B9 ";
    EXPECT_EQ(ToHex(Write({&object})) + " ", "01 " + id + "31 00 00 00 " + id + sceneObject + "0B 00 00 00 " +
                                                 "00 03 61 00 62 00 05 " + place + place + transform + "0E 00 00 00 " +
                                                 "00 " + id + "00 00 00 80 3F 00 00 00 40 ");
    DestroyNow(&object);
}

TEST_F(ObjectGraphs, NamesakesAndMisspeltClassesComeBackAsThemselves) {
    const std::string castle = "Zandrel.Custom.Castle.";
    const std::string names[] = {"ZDCCastelLivingRoomTV",
                                 castle + "ZDCCastelLivingRoomTV",
                                 "ZDCCastleLivingRoomBird",
                                 castle + "ZDCCastleLivingRoomBird",
                                 "ZDCCastleLivingRoomRadio",
                                 castle + "ZDCCastleLivingRoomRadio",
                                 castle + castle + "ZDCCastleLivingRoomEntranceDoors",
                                 castle + "DZCCastleFlagGroup",
                                 castle + "ZDcCastleEntrenceFlag",
                                 castle + "ZDCcastleEntrenceOpenBouthDoors",
                                 castle + "ZDCCassleVelmiraRoomHearthClickable",
                                 castle + "ZDCStairsRooomButterfly"};
    for (const std::string& name : names) {
        const Type* type = Type::Find(name);
        ASSERT_TRUE(type) << name;
        SceneObject& object = SceneObject::Create("Prop");
        object.SetActive(false);  // there is no game for it to wake in
        object.Add(*type);
        SceneObject& read = Restored(object);
        EXPECT_EQ(TypeOf(*read.Components().back()).fullName, name);
        DestroyNow(&read);
    }
}

TEST_F(ObjectGraphs, TreesComeBack) {
    SceneObject& root = SceneObject::Create("Kitchen");
    SceneObject& door = SceneObject::Create("Door", &root);
    SceneObject& handle = SceneObject::Create("Handle", &door);
    SceneObject& other = SceneObject::Create("Other", &root);
    root.Place().SetPosition({3, 0, 7});
    handle.Place().SetPosition({-0.1f, 0.3f, 0});
    handle.Place().SetAngles({0, 180, 30.5f});
    handle.Place().SetScale({-1, 1.5f, 1.005f});
    other.tag = "Exit";
    other.hideFlags = 16;
    other.isStatic = true;
    other.SetActive(false);
    auto &first = door.Add<GraphDoor>(), &second = other.Add<GraphDoor>();
    first.partner = &second;
    first.handle = &handle.Place();
    second.partner = &first;
    second.SetEnabled(false);
    first.OnOpened.bound.Change() = {{&second, "Open", {}}};
    second.opened = 4;

    Ref<SceneObject> read = &Restored(root);
    EXPECT_EQ(read->name, "Kitchen");
    EXPECT_EQ(read->Place().Position(), Vec3(3, 0, 7));
    ASSERT_EQ(read->Place().Children().size(), 2u);
    GraphDoor* readFirst = read->Below<GraphDoor>();
    GraphDoor* readSecond = readFirst->partner;
    EXPECT_EQ(readFirst->seen, "Other");  // all was there when it woke
    EXPECT_EQ(readFirst->handle->Owner().name, "Handle");
    EXPECT_EQ(readFirst->handle->Position(), Vec3(-0.1f, 0.3f, 0));
    EXPECT_EQ(readFirst->handle->Angles(), Vec3(0, 180, 30.5f));
    EXPECT_EQ(readFirst->handle->Scale(), Vec3(-1, 1.5f, 1));
    EXPECT_EQ(readSecond->partner.Get(), readFirst);
    EXPECT_FALSE(readSecond->IsEnabled());
    EXPECT_EQ(readSecond->seen, "");  // still asleep
    const SceneObject& exit = readSecond->Owner();
    EXPECT_EQ(exit.tag, "Exit");
    EXPECT_EQ(exit.hideFlags, 16);
    EXPECT_TRUE(exit.isStatic);
    EXPECT_FALSE(exit.IsActive());
    readFirst->OnOpened.Raise();
    EXPECT_EQ(readSecond->opened, 5);
    DestroyNow(read);
}

TEST_F(ObjectGraphs, AnglesAndScalesThatNobodySees) {
    struct Case {
        float angle, expected;
    } cases[] = {{-0.01f, 359.99f}, {-0.001f, 0}, {0.02f, 0.02f}, {90, 90}};
    for (const Case& c : cases) {
        SceneObject& object = SceneObject::Create("x");
        object.Place().SetAngles({0, 0, c.angle});
        SceneObject& read = Restored(object);
        EXPECT_FLOAT_EQ(read.Place().Angles().z, c.expected) << c.angle;
        DestroyNow(&read);
    }
}

TEST_F(ObjectGraphs, BytesStayTheSame) {
    SceneObject& root = SceneObject::Create("Room");
    for (int i = 0; i < 20; ++i) {
        SceneObject& object = SceneObject::Create("Object " + std::to_string(i),
                                                  i % 3 ? &root.Place().Children().back()->Owner() : &root);
        object.Place().SetPosition({0.1f * i, 1.f / (i + 1), -0.3f * i});
        object.Place().SetAngles({0, 0, 17.77f * i});
        object.Place().SetScale({1 + 0.3f * i, 1 / 1.1f, 1});
        object.Add<GraphDoor>().opened = i;
        object.Add<BoxCollider>().SetSize({0.7f, 0.1f * i});
        object.Add<BoxCollider>().SetTrigger(true);
        object.Add<SpriteRenderer>().color = {1.5f, 0.1f, 0, 1};
    }
    SceneObject* now = &Restored(root);
    Bytes second = Write({now});
    for (int i = 0; i < 100; ++i) now = &Restored(*now);
    EXPECT_TRUE(Write({now}) == second);
    DestroyNow(now);
}

TEST_F(ObjectGraphs, WhatIsLeftOut) {
    SceneObject& root = SceneObject::Create("Room");
    SceneObject& hidden = SceneObject::Create("Hidden", &root);
    hidden.hideFlags = NotSavedFlags;
    root.Add<GraphSecret>();
    root.Add<ResourcesContainerTarget>();
    GraphDoor& door = root.Add<GraphDoor>();
    door.partner = &hidden.Add<GraphDoor>();
    SceneObject& outside = SceneObject::Create("Outside");
    door.handle = &outside.Place();

    SceneObject& read = Restored(root);  // logs the component that is never saved
    EXPECT_TRUE(read.Place().Children().empty());
    EXPECT_EQ(read.Components().size(), 2u);
    EXPECT_FALSE(read.Get<GraphDoor>()->partner);
    EXPECT_FALSE(read.Get<GraphDoor>()->handle);
    DestroyNow(&read);
    DestroyNow(&outside);

    SceneObject& lost = SceneObject::Create("Lost");
    lost.hideFlags = NotSavedFlags;
    EXPECT_EQ(Read(Write({&lost})), (DeserializationTree::Roots{nullptr}));
    DestroyNow(&lost);
}

TEST_F(ObjectGraphs, StateVariablesFindTheirObjectsByNumber) {
    SceneObject &room = SceneObject::Create("Room"), &hall = SceneObject::Create("Hall");
    hall.Add<ZDIdentifier>().ID = 42;
    auto& door = hall.Add<GraphDoor>();
    auto& variables = room.Add<StateMachine>().variables;
    variables.sceneObjects = {{"R_Hall", &hall}, {"Hall", &hall}};
    variables.objects.resize(3);
    variables.objects[2].name = "R_Box", variables.objects[2].value = &hall.Add<BoxCollider>();
    variables.objects[2].type = "Collider";
    variables.objects[0].name = "R_Door", variables.objects[0].value = &door, variables.objects[0].type = "GraphDoor";
    variables.objects[1].name = "R_Room", variables.objects[1].value = &room.Place(),
    variables.objects[1].type = "Transform";

    SceneObject& read = Restored(room);
    auto& restored = read.Get<StateMachine>()->variables;
    EXPECT_FALSE(restored.sceneObjects.at(0).value);
    EXPECT_EQ(restored.objects.at(1).value.Get(), &read.Place());  // it is in the same save
    IdentifierDictionary identifiers{{42, hall.Get<ZDIdentifier>()}};
    for (const IdentifierDictionary& there : {IdentifierDictionary(), identifiers}) {  // they come later
        FsmSceneObjectSerialization::AssignAllSceneObjects(there, true);
        FsmObjectSerialization::AssignAllComponents(there, true);
    }
    EXPECT_EQ(restored.sceneObjects[0].value.Get(), &hall);
    EXPECT_FALSE(restored.sceneObjects[1].value);  // only names with "R_" are looked for
    EXPECT_EQ(restored.objects[0].value.Get(), &door);
    EXPECT_EQ(restored.objects[2].value.Get(), hall.Get<BoxCollider>().Get());
    DestroyNow(&read);
    DestroyNow(&hall);
}

TEST_F(ObjectGraphs, WhatWasSwitchedOffStaysOff) {
    for (const Type* type :
         {&TypeOf<Picture>(), &TypeOf<Label>(), &TypeOf<TexturePicture>(), &TypeOf<SpriteRenderer>()}) {
        SceneObject& object = SceneObject::Create("Sign");
        object.Add(*type).SetEnabled(false);
        SceneObject& read = Restored(object);
        EXPECT_FALSE(read.Get<Renderer>()->IsEnabled()) << type->fullName;
        DestroyNow(&read);
    }
}

TEST_F(ObjectGraphs, RequiredComponentsAreThereOnce) {
    SceneObject& root = SceneObject::Create("Room");
    root.Add<GraphLock>();
    root.Add<GraphDoor>().opened = 2;
    ASSERT_EQ(root.Components().size(), 4u);
    SceneObject& read = Restored(root);
    ASSERT_EQ(read.Components().size(), 4u);
    EXPECT_EQ(static_cast<GraphDoor*>(read.Components()[3])->opened, 2);
    DestroyNow(&read);
}

TEST_F(ObjectGraphs, RootsStandWhereTheyStood) {
    SceneObject& parent = SceneObject::Create("Parent");
    parent.Place().SetPosition({10, 0, 0});
    SceneObject& a = SceneObject::Create("a");
    a.Place().SetPosition({1, 0, 0});
    a.SetActive(false);
    Bytes bytes = Write({&a});
    SceneObject* read = Read(bytes, &parent.Place()).at(0);
    EXPECT_EQ(read->Place().Parent(), &parent.Place());
    EXPECT_EQ(read->Place().WorldPosition(), Vec3(1, 0, 0));
    EXPECT_TRUE(read->IsActiveInHierarchy());
    DestroyNow(&parent);
    DestroyNow(&a);
}
