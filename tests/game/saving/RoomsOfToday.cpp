#include "engine/device/Settings.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/AssetMemory.h"
#include "game/core/objects/ZDSprites.h"
#include "game/saving/slots/boot/ContinueGameBehaviour.h"
#include "tests/game/saving/SiblingGames.h"

/// Between two versions of the game the hall is built otherwise.
class RoomsOfToday : public SiblingGames {
protected:
    struct Change {
        std::string line, instead;
    };
    const std::vector<std::string> folders = Files::ContentFolders();
    const std::string north = Files::ReadText(Files::FindContent("North.json"));

    void StartWith(const std::vector<Change>& changes, int frames = 10) {
        std::string text = north;
        for (const auto& [line, instead] : changes) {
            ASSERT_NE(text.find(line), text.npos) << line;
            text.replace(text.find(line), line.size(), instead);
        }
        const std::string today = home + "/content" + std::to_string(++versions);
        Files::CreateFolder(today);
        Files::Replace(today + "/North.json", text);
        std::vector<std::string> more = folders;
        more.insert(more.begin(), today);
        Files::UseContentFolders(more);
        Start("North", frames);
    }
    void TearDown() override {
        SiblingGames::TearDown();
        Files::UseContentFolders(folders);
    }

    static std::string PictureOf(const std::string& name) {
        return Thing(name).Sprites()->MainSprite()->sprite->name;
    }
    std::vector<std::string> KeptForms() const { return Files::ListFiles(home + "/shared/v4-built"); }

    const std::string bear = R"({"blueprint": "StageToy", "name": "Bear", "position": [2, 1]})",
                      stone = R"({"blueprint": "StageToy", "name": "Stone", "position": [3.5, 1], "picture": "stage-stone", "travels": false},)",
                      teddy = R"({"blueprint": "StageToy", "name": "Teddy", "position": [33, 1]})";
    /// One toy is moved, one taken away, one drawn anew, which also fits another place, and one is new.
    const std::vector<Change> changes{
        {bear, R"({"blueprint": "StageToy", "name": "Bear", "position": [9, 1]})"},
        {stone, R"({"blueprint": "StageToy", "name": "Drum", "position": [14, 1]},)"},
        {teddy, R"({"blueprint": "StageToy", "name": "Teddy", "position": [33, 1], "picture": "stage-ball", "set": {"ZDDraggableObject.socketTags": [{"socketTag": ["Toys\\Shelf"]}]}})"}};

private:
    int versions = 0;
};

TEST_F(RoomsOfToday, WhatTheChildHasLeftAloneIsAsItIsBuiltToday) {
    Start("North", 60);
    sharing.Save();
    StartWith(changes);
    EXPECT_NEAR(X("Bear"), 57, 0.01);
    EXPECT_EQ(Count("Stone"), 0u);
    EXPECT_EQ(Count("Drum"), 1u);
    EXPECT_EQ(PictureOf("Teddy"), "stage-ball");
    EXPECT_TRUE(Thing("Teddy").ContainsTagType("Toys\\Shelf"));
    EXPECT_EQ(KeptForms().size(), 2u);
    sharing.Save();
    EXPECT_EQ(KeptForms().size(), 1u);
}

TEST_F(RoomsOfToday, WhatTheChildHasChangedStays) {
    Put("Bear", 55), Put("Stone", 56), Put("Teddy", 105);  // the last one lies in the other room
    sharing.Save();
    StartWith(changes);
    EXPECT_EQ(X("Bear"), 55);
    EXPECT_EQ(X("Stone"), 56);
    EXPECT_EQ(X("Teddy"), 105);
    EXPECT_TRUE(IsIn("Teddy", "Yard"));
    EXPECT_EQ(PictureOf("Teddy"), "stage-ball");
    EXPECT_TRUE(Thing("Teddy").ContainsTagType("Toys\\Shelf"));

    DestroyNow(&The("Drum"));
    sharing.Save();
    StartWith(changes);
    EXPECT_EQ(Count("Drum"), 0u);
    StartWith({{bear, bear + "\n"}});
    EXPECT_EQ(Count("Drum"), 0u);
}
