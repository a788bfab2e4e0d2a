#include <gtest/gtest.h>
#include <unistd.h>
#include "engine/device/Device.h"
#include "engine/device/FileError.h"
#include "engine/device/Files.h"
#include "engine/device/Settings.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"
#include "engine/scene/frame/FrameLoop.h"
#include "engine/scene/frame/Steps.h"
#include "engine/scene/tasks/CancelSource.h"
#include "engine/ui/Button.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/runtime/texts/TranslationManager.h"
#include "game/saving/slots/boot/AssignSlotControllersBehaviour.h"
#include "game/saving/slots/boot/ContinueGameBehaviour.h"
#include "game/saving/slots/cloud/CloudSlotControllerVar.h"
#include "game/saving/slots/cloud/StringExtensions.h"
#include "game/saving/slots/local/FamilyNames.h"
#include "game/saving/slots/local/SaveSlotControllerVar.h"
#include "game/saving/slots/local/SaveSlotExtensions.h"
#include "game/saving/slots/local/SaveSlotVar.h"
#include "game/saving/slots/previews/ProfileData.h"
#include "game/saving/slots/previews/SlotTimeText.h"
#include "game/saving/slots/savers/DailyState.h"
#include "game/saving/slots/screens/ReconciliationPanel.h"
#include "game/saving/slots/screens/SlotReconciliationElement.h"
#include "game/saving/slots/sync/SyncSaveBehaviour.h"
#include "game/saving/slots/widgets/AsyncButtonClickListener.h"
#include "game/serialization/files/AppFileInterface.h"
#include "game/serialization/files/SimpleFileInterface.h"
#include "tests/FullDisk.h"
#include "tests/game/Heard.h"

// The screens and the real server are played in tests/play/slots.

namespace {
struct SlotInMemory : ICloudSaveSlot {
    std::string name, tag;
    Date date;
    SlotBlocks blocks;
    bool takesUploads = true, losesAnswer = false;

    const std::string& SlotName() const override { return name; }
    Date ModificationDate() const override { return date; }
    const SlotBlocks& Data() const override { return blocks; }
    const std::string& ChangeTag() const override { return tag; }
    void Set(const std::string& key, const Bytes& bytes) override { blocks[key] = bytes; }
    void Delete(const std::string& key) override { blocks.erase(key); }
    Task<> DeleteSelfAsync() override { co_return; }
    Task<bool> SaveDataAsync() override {
        co_await NextFrame();
        if (!takesUploads) co_return false;
        tag += "+";
        date = date + Date::Second;
        if (std::exchange(losesAnswer, false)) throw NetworkException();
        co_return true;
    }
};

struct CloudInMemory : ICloudSlotController {
    std::map<std::string, std::shared_ptr<SlotInMemory>> slots;
    std::exception_ptr trouble;

    SlotInMemory& Add(const std::string& name) {
        slots[name] = std::make_shared<SlotInMemory>();
        slots[name]->name = name;
        return *slots[name];
    }
    Task<CloudSlotList> GetSlotsAsync(CancelToken) override {
        CloudSlotList list;
        for (const auto& [name, slot] : slots) list.push_back(slot);
        co_return list;
    }
    Task<int> CountSlotsAsync(CancelToken) override { co_return static_cast<int>(slots.size()); }
    Task<std::shared_ptr<ICloudSaveSlot>> CreateSlotAsync(std::string name, CancelToken) override {
        Add(name);
        co_return slots[name];
    }
    Task<std::shared_ptr<ICloudSaveSlot>> GetSlotAsync(std::string name, CancelToken) override {
        if (trouble) std::rethrow_exception(trouble);
        if (!slots.contains(name)) co_return nullptr;
        co_return slots[name];
    }
};
}

class Slots : public testing::Test {
protected:
    using Status = SyncSaveBehaviour::SyncStatus;

    std::string home = testing::TempDir() + "Slots" + std::to_string(getpid());
    std::shared_ptr<CloudInMemory> cloud = std::make_shared<CloudInMemory>();
    SaveSlotControllerVar& device = Made<SaveSlotControllerVar>();
    CloudSlotControllerVar& backEnd = Made<CloudSlotControllerVar>();
    SyncSaveBehaviour& sync = Made<SyncSaveBehaviour>();
    Complaints complaints;

    template <class T> static T& Made() { return static_cast<T&>(Assets::Create(TypeOf<T>())); }

    void SetUp() override {
        Files::UseRoot(home, "game");
        AppFileInterface::SetFileInterface(std::make_shared<SimpleFileInterface>(Files::AppFiles()));
        Restart();
        backEnd.SetValue(cloud);
        sync._slotControllerVar = &backEnd;
        sync._saveSlotController = &device;
    }
    void TearDown() override {
        EXPECT_EQ(complaints.Take(), "");
        Device::Current().network = "local";
        Steps::DestroyEverything();
        Files::DeleteFolder(home);
    }

    SaveSlotController& Restart() {
        AssignSlotControllersBehaviour::Assign(device);
        return *device.Value();
    }
    std::string FolderOf(const SaveSlot& slot) { return Files::Persistent() + "/LocalSaves/" + slot.SlotId; }

    /// A slot that holds the block "a" and is in step with the cloud's slot "one".
    std::shared_ptr<SaveSlot> Synced() {
        cloud->Add("one").blocks["a"] = ToBytes("old");
        return device.Value()->CreateFrom(*cloud->slots["one"]);
    }
    Status Sync(std::shared_ptr<SaveSlot> slot) {
        Task<Status> task = sync.TrySync(slot);
        FrameLoop::Step(3);
        return task.Result();
    }
    std::shared_ptr<SaveSlot> Continue() {
        auto& boot = SceneObject::Create("Boot").Add<ContinueGameBehaviour>();
        boot._slotVar = &Made<SaveSlotVar>();
        boot._slotControllerVar = &backEnd;
        boot._saveSlotController = &device;
        boot._syncSaveBehaviour = &sync;
        Task<> task = boot.ContinueGameAsync();
        FrameLoop::Step(3);
        task.Result();
        return boot._slotVar->Value();
    }
};

TEST_F(Slots, OnlyADirtyWriteMakesASlotLast) {
    auto slot = device.Value()->CreateNew();
    slot->Set("with.dots", ToBytes("x"), false);
    slot->Set("with.dots", ToBytes("x"), true);
    EXPECT_FALSE(slot->Delete("missing", true));
    EXPECT_TRUE(Restart().GetSlots().empty());

    SaveSlotExtensions::SetJson(*slot, "DailyState", DailyState{3, 200});
    std::shared_ptr<SaveSlot> found;
    ASSERT_TRUE(Restart().TryGetSlot(slot->SlotId, found));
    EXPECT_TRUE(found->IsDirty);
    EXPECT_EQ(found->LastWrite, slot->LastWrite);
    EXPECT_EQ(found->LoadAll(), (SlotBlocks{{"DailyState", ToBytes(R"({"CurrentDay":3,"CurrentYearDay":200})")},
                                            {"with.dots", ToBytes("x")}}));

    found->Reset();
    EXPECT_TRUE(found->LoadAll().empty());
    EXPECT_FALSE(device.Value()->Delete(slot)) << "it is not the listed object";
    EXPECT_TRUE(device.Value()->Delete(found));
    EXPECT_TRUE(Restart().GetSlots().empty());
}

TEST_F(Slots, ADeletionThatWasKilledIsFinishedAtTheNextStart) {
    auto slot = device.Value()->CreateNew();
    slot->Set("a", ToBytes("x"), true);
    const std::string folder = FolderOf(*slot);
    const std::string rooms = ZDSharing::Instance().ShareFolderDirectory() + "-children/" + slot->SlotId;
    Files::CreateFolder(rooms + "/Home");
    Files::Move(folder + "/" + SaveSlot::RecordFileName, folder + "/" + SaveSlot::DeletedFileName);
    EXPECT_TRUE(Restart().GetSlots().empty());
    EXPECT_FALSE(Files::FolderExists(folder));
    EXPECT_FALSE(Files::FolderExists(rooms)) << "no game has opened the shared folder yet";
}

TEST_F(Slots, WhoIsHiddenStaysSoAndIsNotPickedByItself) {
    auto older = device.Value()->CreateNew(), hidden = device.Value()->CreateNew();
    older->Set("a", ToBytes("x"), true);
    hidden->Set("a", ToBytes("y"), true);
    hidden->LastWrite = older->LastWrite + Date::Second;
    hidden->Hide();
    backEnd.SetValue(nullptr);
    std::shared_ptr<SaveSlot> found;
    ASSERT_TRUE(Restart().TryGetSlot(hidden->SlotId, found));
    EXPECT_TRUE(found->IsHidden);
    EXPECT_EQ(found->LoadAll(), hidden->LoadAll());
    Device::Current().network = "none";
    EXPECT_EQ(Continue()->SlotId, older->SlotId);
}

TEST_F(Slots, ADamagedRecordOrBlockCostsOnlyItself) {
    for (int i = 0; i < 3; ++i) device.Value()->CreateNew()->Set("DailyState", ToBytes("{\"Curr"), true);
    Files::Replace(FolderOf(*Restart().GetSlots().front()) + "/SlotData.json", "{\"SlotN");
    ASSERT_EQ(Restart().GetSlots().size(), 3u);
    EXPECT_NE(complaints.Take(), "");
    ASSERT_EQ(Restart().GetSlots().size(), 3u);
    EXPECT_EQ(complaints.Take(), "");

    SlotBlocks blocks = device.Value()->GetSlots().front()->LoadAll();
    EXPECT_EQ(SaveSlotExtensions::ReadOr(blocks, "DailyState", DailyState{0, -1}).CurrentYearDay, -1);
    EXPECT_NE(complaints.Take(), "");
}

TEST_F(Slots, AChildWhoseRecordIsDamagedKeepsItsNameInTheCloud) {
    const std::string folder = FolderOf(*Synced()) + "/";
    Files::DeleteFile(folder + SaveSlot::SecondRecordFileName);  // as an earlier game has left it
    Restart().GetSlots();
    for (const char* damaged : {SaveSlot::RecordFileName, SaveSlot::SecondRecordFileName}) {
        Files::Replace(folder + damaged, "{\"SlotN");
        EXPECT_EQ(Sync(Restart().GetSlots().at(0)), Status::AlreadySynced) << damaged;
        EXPECT_EQ(cloud->slots.size(), 1u) << damaged;
    }
    EXPECT_NE(complaints.Take().find("is damaged"), std::string::npos);
}

TEST_F(Slots, AChildWhoseRecordIsLostIsFoundByWhatIsLeft) {
    auto one = device.Value()->CreateNew(), other = device.Value()->CreateNew();
    for (const auto& slot : {one, other}) {
        slot->Set("a", ToBytes("x"), true);
        Files::DeleteFile(FolderOf(*slot) + "/" + SaveSlot::RecordFileName);
    }
    Files::DeleteFile(FolderOf(*other) + "/" + SaveSlot::SecondRecordFileName);  // as an earlier game has left it
    const std::string rooms = ZDSharing::Instance().ShareFolderDirectory() + "-children/" + other->SlotId + "/Home/";
    Files::CreateFolder(rooms);
    Files::Replace(rooms + "Hall.roominfo", "x");
    ASSERT_EQ(Restart().GetSlots().size(), 2u);
    EXPECT_NE(complaints.Take(), "");
    ASSERT_EQ(Restart().GetSlots().size(), 2u);
    EXPECT_TRUE(device.Value()->Delete(device.Value()->GetSlots().front()));
    ASSERT_EQ(Restart().GetSlots().size(), 1u);
}

TEST_F(Slots, ALostBlockIsToldAndComesBackAlthoughTheChildHasPlayedOn) {
    auto before = Synced();
    for (const char* key : {"kept", "deleted"}) before->Set(key, ToBytes("x"), true);
    ASSERT_EQ(Sync(before), Status::Uploaded);
    const std::string lost = FolderOf(*before) + "/a" + SaveSlot::DataExtension;
    Files::DeleteFile(lost);

    auto slot = Restart().GetSlots().at(0);
    EXPECT_NE(complaints.Take().find("/a.data is missing"), std::string::npos);
    slot->Delete("deleted", true);
    slot->Set("new", ToBytes("x"), true);
    const SlotBlocks all{{"a", ToBytes("old")}, {"kept", ToBytes("x")}, {"new", ToBytes("x")}};
    SlotInMemory sent = *cloud->slots["one"];
    slot->CopyTo(sent);
    EXPECT_EQ(sent.blocks, all) << "also where a grown-up decides that this device is right";
    EXPECT_EQ(Sync(slot), Status::Downloaded);
    EXPECT_EQ(Sync(slot), Status::Uploaded);
    EXPECT_EQ(cloud->slots["one"]->blocks, all);
    EXPECT_EQ(slot->LoadAll(), all);
    EXPECT_NE(complaints.Take(), "");

    Files::DeleteFile(lost);
    slot = Restart().GetSlots().at(0);
    EXPECT_NE(complaints.Take(), "");
    slot->Reset();
    Restart().GetSlots();
    EXPECT_EQ(complaints.Take(), "") << "what was deleted is not missed";
}

TEST_F(Slots, ADownloadThatWasKilledIsNoOtherChildThanTheClouds) {
    struct CutOff : SlotInMemory {
        const std::string& ChangeTag() const override { throw NetworkException(); }  // asked for when all is written
    } half;
    SlotInMemory& ida = cloud->Add("one");
    ida.tag = "new";
    half.name = ida.name;
    half.blocks = ida.blocks = {{"ProfileData", ToBytes("{}")}};
    EXPECT_THROW(device.Value()->CreateNew()->CopyFrom(half), NetworkException);
    ASSERT_EQ(Restart().GetSlots().size(), 1u);
    EXPECT_EQ(device.Value()->GetSlots().front()->CloudName(), "one");
    EXPECT_EQ(Sync(device.Value()->GetSlots().front()), Status::Downloaded);
}

TEST_F(Slots, ANameIsOneThatCouldHaveBeenTyped) {
    auto nameIn = [](const std::string& block) {
        return ProfileData::ReadOr({{"ProfileData", ToBytes(block)}}, "ProfileData", {"User", ""}).UserName;
    };
    EXPECT_EQ(nameIn(R"({"UserName": "Zoë-Wilhelmina"})"), "Zoë-Wilhelmina");
    EXPECT_EQ(nameIn(R"({"UserName": "Zoë\n-Wilhelmina )" + std::string(100000, 'x') + "\"}"), "Zoë-Wilhelmina");
    EXPECT_EQ(nameIn("{"), "User");
    EXPECT_EQ(complaints.Take().substr(0, 9), "The block");
}

TEST_F(Slots, WhatWasEarnedOnAFullDiskIsWrittenOnceThereIsRoom) {
    auto slot = device.Value()->CreateNew();
    slot->Set("DailyState", ToBytes("2"), true);
    {
        FullDisk full;
        slot->Keep("DailyState", ToBytes("3"));
        EXPECT_THROW(slot->WriteWaiting(), FileError);
        EXPECT_THROW(slot->Set("RoomState", ToBytes("Kitchen"), false), FileError);
        EXPECT_THROW(slot->Hide(), FileError);
    }
    EXPECT_NE(complaints.Take().find("waits for room"), std::string::npos);
    EXPECT_EQ(slot->LoadAll(), (SlotBlocks{{"DailyState", ToBytes("3")}}));
    EXPECT_EQ(Restart().GetSlots().at(0)->LoadAll().at("DailyState"), ToBytes("2"));

    slot->WriteWaiting();
    const auto found = Restart().GetSlots().at(0);
    EXPECT_EQ(found->LoadAll().at("DailyState"), ToBytes("3"));
    EXPECT_TRUE(found->IsHidden);
}

TEST_F(Slots, WhatWasEarnedOnAFullDiskReachesTheCloudAtOnce) {
    auto slot = Synced();
    Files::DeleteFile(FolderOf(*slot) + "/a" + SaveSlot::DataExtension);
    {
        FullDisk full;
        slot->Keep("DailyState", ToBytes("3"));
        Sync(slot);
    }
    EXPECT_EQ(cloud->slots["one"]->blocks, (SlotBlocks{{"a", ToBytes("old")}, {"DailyState", ToBytes("3")}}));
    EXPECT_NE(complaints.Take(), "");
}

TEST_F(Slots, AKeyThatIsNoPlainNameStopsADownloadBeforeItWrites) {
    auto slot = Synced();
    for (std::string key : {std::string("z/../../x"), home + "/x", std::string("z\\x"), std::string("z\0x", 3)}) {
        SlotInMemory& copy = *cloud->slots["one"];
        copy.tag += "+";
        copy.blocks = {{"a", ToBytes("new")}, {key, ToBytes("evil")}};
        EXPECT_EQ(Sync(slot), Status::Exception) << key;
        EXPECT_EQ(slot->LoadAll(), (SlotBlocks{{"a", ToBytes("old")}}));
        EXPECT_NE(complaints.Take(), "");
    }
}

TEST_F(Slots, TheSideThatChangedWins) {
    struct Case {
        bool changesHere, changesThere, isDeletedThere;
        Status status;
        const char* key;  // of the one block that both hold afterwards
    };
    for (Case row :
         {Case{false, false, false, Status::AlreadySynced, "a"}, Case{true, false, false, Status::Uploaded, "here"},
          Case{false, true, false, Status::Downloaded, "there"}, Case{false, false, true, Status::Uploaded, "a"}}) {
        auto slot = Synced();
        if (row.changesHere) slot->Delete("a", true), slot->Set("here", {}, true);
        if (row.changesThere) cloud->slots["one"]->blocks = {{"there", {}}}, cloud->slots["one"]->tag = "other";
        if (row.isDeletedThere) cloud->slots.clear();

        EXPECT_EQ(Sync(slot), row.status) << row.key;
        const SlotInMemory& copy = *cloud->slots.at("one");
        EXPECT_EQ(slot->LoadAll(), copy.blocks);
        EXPECT_TRUE(copy.blocks.size() == 1 && copy.blocks.contains(row.key)) << row.key;
        EXPECT_EQ(slot->LastSynchronizedChangeTag, copy.tag);
        EXPECT_FALSE(slot->IsDirty);
    }
}

TEST_F(Slots, AFailedSynchronisationLeavesTheSlotDirty) {
    auto slot = Synced();
    slot->Set("a", ToBytes("new"), true);
    auto endsAs = [&](Status status, bool isLogged) {
        EXPECT_EQ(Sync(slot), status);
        EXPECT_EQ(!complaints.Take().empty(), isLogged);
        EXPECT_TRUE(slot->IsDirty);
    };
    cloud->slots["one"]->takesUploads = false;
    endsAs(Status::Exception, true);
    cloud->trouble = std::make_exception_ptr(NetworkException());
    endsAs(Status::NoInternet, false);
    cloud->trouble = std::make_exception_ptr(AuthenticationException());
    endsAs(Status::NotAuthenticated, false);
    backEnd.SetValue(nullptr);
    endsAs(Status::Exception, true);
    Device::Current().network = "none";
    endsAs(Status::NoInternet, false);
}

TEST_F(Slots, AnUploadWithoutAnAnswerIsKnownAgain) {
    struct Case {
        bool arrives, isChangedElsewhere, isFirst;
    };
    for (Case row : {Case{true, false, true}, Case{true, true, true}, Case{false, false, true},
                     Case{true, false, false}, Case{true, true, false}}) {
        SCOPED_TRACE(testing::Message() << row.arrives << row.isChangedElsewhere << row.isFirst);
        cloud->slots.clear();
        auto slot = row.isFirst ? device.Value()->CreateNew() : Synced();
        slot->Set("a", ToBytes("sent"), true);
        Task<Status> upload = sync.TrySync(slot);
        const std::shared_ptr<SlotInMemory> copy = cloud->slots.begin()->second;
        copy->losesAnswer = true;
        FrameLoop::Step(3);
        EXPECT_EQ(upload.Result(), Status::NoInternet);
        EXPECT_EQ(slot->WasSynced(), !row.isFirst);
        if (!row.arrives) cloud->slots.clear();
        if (row.isChangedElsewhere) copy->blocks["a"] = ToBytes("other"), copy->tag = "other";

        ASSERT_TRUE(Restart().TryGetSlot(slot->SlotId, slot));
        slot->Set("a", ToBytes("newer"), true);
        if (row.arrives) {
            slot->SetFound(*copy);
            EXPECT_EQ(slot->CompareWith(*copy) == SaveSlot::Newer::Both, row.isChangedElsewhere);
        }
        if (row.isChangedElsewhere) continue;
        EXPECT_EQ(Sync(slot), Status::Uploaded);
        EXPECT_EQ(cloud->slots.size(), 1u);
        EXPECT_EQ(cloud->slots[copy->name]->blocks.at("a"), ToBytes("newer"));
    }
}

TEST_F(Slots, AnAnswerCountsForTheCopiesThatWereShown) {
    SceneObject& question = *Assets::Load<SceneObject>("WhichCopyQuestion");
    sync._reconciliationPanel = question.Get<ReconciliationPanel>();
    auto sendFromElsewhere = [&](const char* what) {
        SlotInMemory& copy = cloud->Add("one");
        copy.tag = what;
        copy.blocks["a"] = ToBytes(what);
    };
    auto answer = [](bool keepsLocal) {
        Ref<ReconciliationPanel> panel = Scenes::First<ReconciliationPanel>();
        ASSERT_TRUE(panel);
        panel->Owner().AllBelow<SlotReconciliationElement>().at(keepsLocal ? 0 : 1)->Choose();
        FrameLoop::Step(6);
    };
    struct Case {
        bool keepsLocal, playsOn;
        const char* both;  // what device and cloud hold in the end
    };
    cloud->Add("two");
    auto sibling = device.Value()->CreateFrom(*cloud->slots["two"]);
    for (Case row : {Case{true, false, "here"}, Case{true, true, "newer"}, Case{false, false, "second"},
                     Case{false, true, "newer"}}) {
        SCOPED_TRACE(testing::Message() << row.keepsLocal << row.playsOn);
        auto slot = Synced();
        slot->Set("a", ToBytes("here"), true);
        sendFromElsewhere("first");
        Task<Status> task = sync.TrySync(slot);
        FrameLoop::Step(3);
        sendFromElsewhere("second");
        answer(row.keepsLocal);
        ASSERT_FALSE(task.IsDone()) << "nobody has seen the second copy";

        cloud->trouble = std::make_exception_ptr(NetworkException());
        answer(row.keepsLocal);
        EXPECT_EQ(task.Result(), Status::NoInternet);
        cloud->trouble = nullptr;
        sibling->Set("a", ToBytes(row.both), true);
        sibling->Set("b", ToBytes(row.keepsLocal ? "1" : "2"), true);
        EXPECT_EQ(Sync(sibling), Status::Uploaded) << "and the answer for the other one still counts";
        if (row.playsOn) slot->Set("a", ToBytes("newer"), true);
        task = sync.TrySync(slot);
        FrameLoop::Step(3);
        if (row.playsOn && !row.keepsLocal) answer(true);  // she would lose what is new
        EXPECT_GE(task.Result(), Status::Uploaded);
        EXPECT_EQ(slot->LoadAll().at("a"), ToBytes(row.both));
        EXPECT_EQ(cloud->slots["one"]->blocks["a"], ToBytes(row.both));

        sendFromElsewhere("third");
        cloud->slots["one"]->date = slot->LastWrite + Date::Second;
        EXPECT_EQ(Sync(slot), Status::Downloaded);
        sendFromElsewhere("second");
        task = sync.TrySync(slot);
        FrameLoop::Step(3);
        EXPECT_FALSE(task.IsDone()) << "the cloud goes back to the copy that was chosen once: that is asked anew";
        answer(true);
    }
}

TEST_F(Slots, OneSynchronisationRunsAtATime) {
    auto first = device.Value()->CreateNew(), second = device.Value()->CreateNew();
    sync.TrySync(first);
    EXPECT_EQ(Sync(second), Status::Uploaded);
    EXPECT_EQ(first->SyncedSlotName.size(), 32u);
    EXPECT_FALSE(second->WasSynced());
}

TEST_F(Slots, OthersAreSentInTurnAndNobodyIsAskedAboutThem) {
    auto changedElsewhere = Synced();
    cloud->Add("two");
    auto other = device.Value()->CreateFrom(*cloud->slots["two"]), playing = device.Value()->CreateNew();
    for (const auto& slot : {changedElsewhere, other, playing}) slot->Set("a", ToBytes("new"), true);
    cloud->slots["one"]->blocks["a"] = ToBytes("other");
    cloud->slots["one"]->tag = "other";
    for (int turn = 0; turn < 3; ++turn) {
        sync.SendOther(playing);
        FrameLoop::Step(3);
    }
    EXPECT_EQ(cloud->slots["two"]->blocks["a"], ToBytes("new"));
    EXPECT_EQ(cloud->slots["one"]->blocks["a"], ToBytes("other"));
    EXPECT_TRUE(changedElsewhere->IsDirty && !other->IsDirty && playing->IsDirty);
}

TEST_F(Slots, TheGameGoesOnWithTheSlotLastPlayedOrElseTheNewest) {
    for (int day : {1, 9, 5}) cloud->Add("day" + std::to_string(day)).date = Date::Of(2030, 5, day);
    EXPECT_EQ(Continue()->SyncedSlotName, "day9");
    ASSERT_EQ(device.Value()->GetSlots().size(), 3u);
    auto other = device.Value()->GetSlots().front();

    // A newer one that came from another device later.
    cloud->Add("day11").date = Date::Of(2030, 5, 11);
    device.Value()->CreateFrom(*cloud->slots["day11"]);
    Restart();
    EXPECT_EQ(Continue()->SyncedSlotName, "day9");

    SaveSlotController::SetPlaying(*other);
    Restart();
    auto chosen = Continue();
    EXPECT_EQ(chosen->SyncedSlotName, "day1");

    device.Value()->Delete(chosen);
    EXPECT_EQ(Continue()->SyncedSlotName, "day11");
}

TEST_F(Slots, WithTheSettingsDamagedTheRoomsTellWhoPlays) {
    for (int day : {1, 9}) cloud->Add("day" + std::to_string(day)).date = Date::Of(2030, 5, day);
    EXPECT_EQ(Continue()->SyncedSlotName, "day9");
    auto older = device.Value()->GetSlots().front();
    const std::string children = ZDSharing::Instance().ShareFolderDirectory() + "-children";
    AppFileInterface::FileInterface()->CreateDirectory(children);
    AppFileInterface::FileInterface()->ReplaceFile(children + "/" + older->SlotId + "." + Device::Current().app, {});
    for (const char* setting : {"", "no slot"}) {
        Settings::Set(SaveSlotController::SlotPrefsKey, setting);
        EXPECT_EQ(Continue()->SyncedSlotName, "day1") << setting;
    }
}

TEST_F(Slots, AFamilysNameIsKnownInLargeAndSmallLetters) {
    for (const char* name : {"Öz", "Berg", "ΣΑΣ", "山田"}) FamilyNames::Use(name);
    FamilyNames::Remember("berg");
    for (auto [typed, known] :
         {std::pair{"BERG", "Berg"}, {"öZ", "Öz"}, {"σασ", "ΣΑΣ"}, {"山田", "山田"}, {"Ber", ""}, {"", ""}})
        EXPECT_EQ(FamilyNames::Known(typed), known);
    EXPECT_EQ(FamilyNames::Last(), "山田");
}

TEST_F(Slots, AWaitForAClickAlwaysEndsAndLeavesNothingBehind) {
    auto& button = SceneObject::Create("Button").Add<Button>();
    CancelSource source;
    Task<> clicked = AsyncButtonClickListener::WaitClickAsync(&button, source.Token());
    button.OnClick.Raise();
    source.Cancel();
    EXPECT_TRUE(AsyncButtonClickListener::WaitClickAsync(&button, source.Token()).IsCancelled());
    FrameLoop::Step(2);
    EXPECT_TRUE(clicked.IsDone() && !clicked.IsCancelled());

    auto& other = SceneObject::Create("Other").Add<Button>();
    Task<bool> either = AsyncButtonClickListener::WaitEitherAsync(&button, &other);
    other.OnClick.Raise();
    FrameLoop::Step(4);
    EXPECT_FALSE(either.Result());
    EXPECT_FALSE(button.Owner().Get<AsyncButtonClickListener>());

    Task<> orphan = AsyncButtonClickListener::WaitClickAsync(&button, {});
    Destroy(&button.Owner());
    FrameLoop::Step(2);
    EXPECT_TRUE(orphan.IsCancelled());
}

TEST_F(Slots, EveryClickOnAFaceIsSeen) {
    SceneObject& face = Copy(*Assets::Load<SceneObject>("FaceChoice"));
    const Vec3 usual = face.Place().Scale();
    auto click = [&] {
        face.Get<Button>()->OnClick.Raise();
        FrameLoop::Step(4);
        return face.Place().Scale();
    };
    const Vec3 first = click();
    EXPECT_GT(first.x, usual.x);
    FrameLoop::Step(5);
    EXPECT_EQ(click(), first);
    FrameLoop::Step(40);
    EXPECT_EQ(face.Place().Scale(), usual);
    DestroyNow(&face);
}

TEST_F(Slots, Base64) {
    using namespace SaveSystem::StringExtensions;
    for (auto [text, encoded] :
         {std::pair{"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foobar", "Zm9vYmFy"}, {"ü:~", "w7w6fg=="}}) {
        EXPECT_EQ(Base64Encode(text), encoded);
        EXPECT_EQ(Base64Decode(encoded), text);
    }
    EXPECT_ANY_THROW(Base64Decode("Zg*="));
}

TEST_F(Slots, TimesAreWrittenInThePlayersLanguage) {
    Date time = Date::Of(2024, 2, 3, 14, 5, 9);
    TranslationManager::Initializer();
    TranslationManager::ChangeLanguage("German");
    EXPECT_EQ(SlotTimeText(time, "MMMM dd, yyyy HH:mm"), "3. Februar 2024\n14:05");
    EXPECT_EQ(SlotTimeText(time, "MM/dd/yyyy HH:mm:ss"), "03.02.2024\n14:05:09");
    TranslationManager::ChangeLanguage("Japanese");
    EXPECT_EQ(SlotTimeText(time, "MMMM dd, yyyy HH:mm"), "2024年2月3日\n14:05");
    TranslationManager::ChangeLanguage("English");
    EXPECT_EQ(SlotTimeText(time, "MMMM dd, yyyy HH:mm"), "February 03, 2024\n14:05");
    EXPECT_EQ(SlotTimeText(time, "MM/dd/yyyy HH:mm:ss"), "02/03/2024\n14:05:09");
}
