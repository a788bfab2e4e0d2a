#include <algorithm>
#include <cmath>
#include <gtest/gtest.h>
#include <optional>
#include <unistd.h>
#include "engine/core/Allocations.h"
#include "engine/core/math/Box.h"
#include "engine/device/Files.h"
#include "engine/device/Fingers.h"
#include "engine/device/Window.h"
#include "engine/physics/Collider.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneLoad.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Stages.h"
#include "engine/scene/Transform.h"
#include "engine/scene/frame/FrameLoop.h"
#include "engine/scene/frame/Steps.h"
#include "engine/scene/tasks/Task.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/IInput.h"
#include "game/core/objects/PhysicsLayer.h"

namespace {
/// What the size is about: what a finger can touch, what is seen, both, or neither.
enum class Sized { Touch, Sight, Both, Not };
using enum Sized;

struct Row {
    const char* path;  // the end of it
    Vec2 place, size;
    Sized sized = Both;
};

// Scripts and testers find things by these names and places.
const Row Rows[] = {
    {"Start/Floor", {8.89f, 0}, {17.78f, 2}},
    {"Start/FloorLine", {8.89f, 0}, {17.78f, 0}, Touch},
    {"Start/BackArrow", {13.4f, 3.2f}, {2.6f, 2.6f}},
    {"Start/ArrowRight", {16.4f, 5}, {1.2f, 1.2f}},
    {"Start/PopupButton", {2.2f, 7}, {1.2f, 1.2f}},
    {"Start/OverlayButton", {4, 7}, {1.2f, 1.2f}},
    {"Start/ShowButtonA", {5.8f, 7}, {1.2f, 1.2f}, Touch},
    {"Start/ShowButtonB", {7.6f, 7}, {1.2f, 1.2f}, Touch},
    {"Start/HideButton", {9.4f, 7}, {1.2f, 1.2f}, Touch},
    {"Canvas/Popup", {8.89f, 2.2f}, {}, Not},
    {"Canvas/Popup/Close", {12.4f, 5.7f}, {}, Not},
    {"Canvas/Panel", {8.89f, 0.3f}, {}, Not},
    {"Canvas/FreeSpaceWarning", {8.89f, 8.4f}, {}, Not},
    {"GameCamera", {8.89f, 5}, {}, Not},

    {"Living/Floor", {34, 0}, {28, 2}},
    {"Living/FloorLine", {34, 0}, {28, 0}, Touch},
    {"Living/ArrowLeft", {21.2f, 5}, {1.2f, 1.2f}},
    {"Living/Door", {22.9f, 2}, {2, 3.7f}},
    {"Living/WallShelf", {27, 4}, {6, 0}, Touch},
    {"Living/WallShelf/Cup", {24.9f, 4}, {0.6f, 0.9f}},
    {"Living/WallShelf/Hat", {26.4f, 4}, {1.2f, 1}},
    {"Living/WallShelf/WobbleToy", {28.2f, 4}, {1.1f, 1.3f}},
    {"Living/ToyChest", {24.8f, 0.8f}, {1.8f, 1.3f}},
    {"Living/Floor/Ball", {26.2f, 0.6f}, {0.9f, 0.9f}},
    {"Living/Floor/HeavyBox", {27.6f, 0.3f}, {1.7f, 1.8f}},
    {"Living/Floor/Figure", {30.1f, 0.3f}, {2.6f, 4.3f}},
    {"Floor/Figure/LeftHand", {28.9f, 1.3f}, {0.6f, 0.7f}, Touch},
    {"Floor/Figure/RightHand", {31.3f, 1.3f}, {0.6f, 0.7f}, Touch},
    {"Floor/Figure/Head", {30.1f, 3.9f}, {1.4f, 0.9f}, Touch},
    {"Floor/Figure/Mouth", {30.1f, 2.9f}, {0.7f, 0.5f}, Touch},
    {"Living/Sofa", {35, 1.2f}, {6, 2.6f}},
    {"Living/Sofa/FigureB", {33, 1.9f}, {2.6f, 4.3f}},
    {"Living/Sofa/FigureC", {37, 1.9f}, {2.6f, 4.3f}},
    {"Living/Window", {35, 6.6f}, {2.9f, 2.9f}, Sight},
    {"Living/LowShelf", {41, 2.5f}, {6, 0}, Touch},
    {"Living/LowShelf/Bear", {39.2f, 2.5f}, {1.2f, 1.4f}},
    {"Living/LowShelf/Pillow", {41, 2.5f}, {1.5f, 0.9f}},
    {"Living/LowShelf/Gift", {42.8f, 2.5f}, {1.1f, 1.2f}},
    {"Living/LetterBox", {39.7f, 0.1f}, {1.6f, 2.3f}},
    {"Living/Drum", {42.5f, 0.3f}, {1.6f, 1.7f}},
    {"Living/BackgroundPicture", {41, 6.2f}, {2.6f, 2.6f}},
    {"Living/Table", {45.4f, 0.4f}, {2.4f, 1.6f}, Sight},
    {"Living/Table/Spoon", {45.4f, 2}, {1.3f, 0.4f}},
    {"Table/Spoon/Tip", {44.9f, 2.2f}, {}, Not},
    {"Living/ArrowRight", {46.8f, 5}, {1.2f, 1.2f}},

    {"Kitchen/Floor", {62, 0}, {24, 2}},
    {"Kitchen/FloorLine", {62, 0}, {24, 0}, Touch},
    {"Kitchen/ArrowLeft", {51.2f, 5}, {1.2f, 1.2f}},
    {"Kitchen/Counter", {55, 0.6f}, {6, 2}, Sight},
    {"Kitchen/CookieJar", {53.4f, 2.6f}, {1.3f, 1.8f}},
    {"CookieJar/Pool/Cookie1", {53.4f, 2.6f}, {0.6f, 0.6f}},
    {"CookieJar/Pool/Cookie2", {53.4f, 2.6f}, {0.6f, 0.6f}},
    {"CookieJar/Pool/Cookie3", {53.4f, 2.6f}, {0.6f, 0.6f}},
    {"Kitchen/Plate", {56.4f, 2.6f}, {2.2f, 0.8f}},
    {"Plate/LeftSpot", {55.9f, 2.6f}, {}, Not},
    {"Plate/RightSpot", {56.9f, 2.6f}, {}, Not},
    {"Kitchen/AppleTree", {61, 2}, {5, 5.6f}, Sight},
    {"AppleTree/Spot1/Apple1", {59.8f, 4.6f}, {0.65f, 0.7f}},
    {"AppleTree/Spot2/Apple2", {61, 6}, {0.65f, 0.7f}},
    {"AppleTree/Spot3/Apple3", {62.2f, 4.6f}, {0.65f, 0.7f}},
    {"Kitchen/Basket", {61, 0.1f}, {2.4f, 2.2f}, Sight},
    {"Basket/Inside", {61, 0.4f}, {2.4f, 1.6f}, Touch},
    {"Kitchen/Bin", {65, 0.3f}, {1.4f, 1.6f}},
    {"Kitchen/FoldingShelf", {68.6f, 3.2f}, {4, 0}, Touch},
    {"Kitchen/FoldingShelf/Cake", {67.8f, 3.2f}, {1, 1.3f}},
    {"Kitchen/ShelfLever", {71.2f, 3}, {0.6f, 1}},
    {"Kitchen/ArrowRight", {72.8f, 5}, {1.2f, 1.2f}},

    {"Cellar/Floor", {83, 0}, {14, 2}},
    {"Cellar/FloorLine", {83, 0}, {14, 0}, Touch},
    {"Cellar/ArrowLeft", {77.2f, 5}, {1.2f, 1.2f}},
    {"Cellar/Lamp", {83, 7}, {1.6f, 1.8f}, Sight},
    {"Lamp/Switch", {79.4f, 4.2f}, {0.6f, 0.9f}},
    {"Cellar/OneItemSpawner", {86, 0.5f}, {1.6f, 1.2f}, Sight},
    {"OneItemSpawner/Spot/Duck", {86, 1}, {0.9f, 1}},
};

bool EndsWith(const std::string& path, std::string_view end) {
    return path.ends_with(end) && (path.size() == end.size() || path[path.size() - end.size() - 1] == '/');
}

/// Around all pictures of the object itself, not those of what it holds.
Box SeenOf(const SceneObject& object) {
    std::vector<Ref<SpriteRenderer>> pictures;
    object.AllBelow(pictures, Inactive::Include);
    std::optional<Box> seen;
    for (const Ref<SpriteRenderer>& picture : pictures) {
        if (picture->Owner().Layer() == PhysicsLayer::Light) continue;
        auto* owner = dynamic_cast<Component*>(picture->Owner().Above<IInput>().Get());
        if (owner && &owner->Owner() != &object && owner->Owner().Path().starts_with(object.Path())) continue;
        Box box = picture->WorldBounds();
        seen = seen ? seen->Joined(box) : box;
    }
    return seen.value_or(Box{});
}
}

class Showcase : public testing::Test {
protected:
    std::string folder = testing::TempDir() + "showcase-" + std::to_string(getpid());

    void SetUp() override {
        Files::UseRoot(folder, "game");
        Stages::Use("showcase");
        ASSERT_TRUE(Scenes::Load("Showcase"));
        FrameLoop::Step(60);
    }
    void TearDown() override {
        Steps::DestroyEverything();
        Files::DeleteFolder(folder);
    }
};

TEST_F(Showcase, EverythingStandsWhereItIsLookedFor) {
    std::vector<Ref<Transform>> all;
    Scenes::All(all, Where::ActiveScene, Inactive::Include);
    for (const Row& row : Rows) {
        SCOPED_TRACE(row.path);
        std::vector<SceneObject*> found;
        for (const Ref<Transform>& place : all)
            if (EndsWith(place->Owner().Path(), row.path)) found.push_back(&place->Owner());
        ASSERT_EQ(found.size(), 1u);

        Vec3 place = found[0]->Place().WorldPosition();
        EXPECT_NEAR(place.x, row.place.x, 0.02f);
        EXPECT_NEAR(place.y, row.place.y, 0.02f);
        auto expectSize = [&](const Box& box, const char* what) {
            SCOPED_TRACE(what);
            EXPECT_NEAR(box.Size().x, row.size.x, 0.05f);
            EXPECT_NEAR(box.Size().y, row.size.y, 0.05f);
            EXPECT_NEAR(box.center.x, row.place.x, 0.05f);
            EXPECT_NEAR(box.Min().y, row.place.y, 0.05f);
        };
        if (row.sized == Touch || row.sized == Both) {
            ASSERT_TRUE(found[0]->Get<Collider>());
            expectSize(found[0]->Get<Collider>()->Bounds(), "to the touch");
        }
        if (row.sized == Sight || row.sized == Both) expectSize(SeenOf(*found[0]), "to the eye");
    }
}

// Each request for memory in a frame is a hitch on a small phone, sooner or later.
TEST_F(Showcase, DraggingAsksForNoMemory) {
    static bool isOpen = (Window::Open(480, 270, true), true);  // small: thousands of pictures are drawn
    ASSERT_TRUE(isOpen);
    auto cameras = ZDCameraManager::Instance();
    cameras->GoToRoom("Living", 0, 0);
    for (const char* path : {"Living/Floor/Ball", "Living/WallShelf/Cup", "Living/Floor/Figure"}) {
        SCOPED_TRACE(path);
        std::vector<Ref<Transform>> all;
        Scenes::All(all, Where::ActiveScene);
        auto toy =
            std::ranges::find_if(all, [&](const Ref<Transform>& place) { return place->Owner().Path() == path; });
        ASSERT_NE(toy, all.end());
        Vec2 place = Vec2((*toy)->WorldPosition()) + Vec2{0, 0.3f};
        auto feed = [&](FingerAction action) {
            Fingers::Feed({0, action, place, true});
            FrameLoop::Step(1);
        };
        feed(FingerAction::Down);
        FrameLoop::Step(30);
        ASSERT_EQ(cameras->GetNumberOfInputs(), 1);
        int64_t before = 0;
        for (int i = 0; i < 1200; ++i) {  // past everything in sight, and that way once more
            if (i == 600) before = Allocations();
            float way = 2 * 3.14159265f * static_cast<float>(i) / 600;
            place = {28.9f + 7 * std::sin(way), 4.5f + 3.5f * std::sin(5 * way)};
            Fingers::Feed({0, FingerAction::Move, place, true});
            if (i % 30 == 29) FrameLoop::Step(30);  // each takes a frame, and the last one draws
        }
        EXPECT_EQ(Allocations(), before);
        place = {29, 1};
        feed(FingerAction::Up);
        FrameLoop::Step(60);
    }
}
