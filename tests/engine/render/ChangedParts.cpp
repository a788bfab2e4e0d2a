#include <cstring>
#include "engine/render/Liquid.h"
#include "engine/render/SpriteMask.h"
#include "engine/render/gl/DrawQueue.h"
#include "tests/engine/render/Stage.h"

namespace engine::tests {

/// The last picture, after some change, is drawn only in parts. It looks like one that is drawn whole.
class ChangedParts : public Stage {
protected:
    static void Expect(const char* change, bool isInParts = true) {
        Phases::Draw(true);
        EXPECT_EQ(DrawQueue::DrawnParts().Area() < 200 * 100 * 3 / 4, isInParts) << change;
        std::unique_ptr<Texture> inParts(Screen::Capture());
        DrawQueue::Distrust();
        Phases::Draw(true);
        std::unique_ptr<Texture> whole(Screen::Capture());
        EXPECT_EQ(std::memcmp(inParts->Bytes().data(), whole->Bytes().data(), whole->Bytes().size()), 0) << change;
    }

    static SpriteMask& PutMask(Vec3 place, Vec2 size) {
        SceneObject& object = SceneObject::Create("Mask");
        object.Place().SetPosition(place);
        auto& mask = object.Add<SpriteMask>();
        mask.sprite = Block({1, 1, 1, 1}, size);
        return mask;
    }
};

TEST_F(ChangedParts, LookLikeAWholePicture) {
    Put({1, 1, 1, 1}, {0, 0}, {20, 10});
    SpriteRenderer& red = Put({1, 0, 0, 0.5f}, {-5, 0});
    SpriteRenderer& blue = Put({0, 0, 1, 0.5f}, {-4, 1});
    SpriteRenderer& glass = Put({0, 1, 0, 0.5f}, {5, 0});
    Phases::Draw(true);

    red.Place().SetPosition({-6.03f, 0.51f, 0});
    Expect("moved");
    SpriteRenderer& added = Put({1, 1, 0, 0.5f}, {-5.5f, 0.5f});
    added.sprite = red.sprite;  // a new picture would have everything drawn anew
    added.sortingOrder = -1;
    Expect("added behind all others");
    added.sortingOrder = 1;
    Expect("brought to the front");
    blue.SetEnabled(false);
    red.Place().SetAngles({0, 0, 30});
    Expect("one taken away from the middle, and one turned");
    glass.liquid = Liquid{.level = 0.6f, .roundness = 10};
    Expect("filled");
    glass.liquid->level = 0.3f;
    Expect("poured out");
    camera.Place().SetPosition({0.1f, 0, -32000});
    Expect("everything moved", false);
}

/// A new shape takes away the old one everywhere, not only where it lies itself.
TEST_F(ChangedParts, KnowWhatMasksCut) {
    SpriteMask& mask = PutMask({-6, 0, 0}, {3, 3});
    SpriteRenderer &inside = Put({1, 0, 0, 1}, {-5, 0}, {3, 3}), &outside = Put({0, 0, 1, 1}, {-7, 1}, {3, 3});
    inside.maskInteraction = MaskInteraction::VisibleInside;
    outside.maskInteraction = MaskInteraction::VisibleOutside;
    Phases::Draw(true);
    mask.Place().SetPosition({-5.5f, 0.5f, 0});
    Expect("the mask moved");
    SpriteMask& second = PutMask({6, 0, 0}, {2, 2});
    second.sprite = mask.sprite;
    Expect("a second one");
    second.customRange = true;  // reaches nobody
    Expect("which reaches nobody any more");
    mask.sprite = nullptr;
    Expect("no mask");
}

/// On a screen wider than the room, half of the picture is most of the room.
TEST_F(ChangedParts, AreFoundBesideBars) {
    camera.SetViewport({0.2f, 0, 0.6f, 1});
    SpriteRenderer& left = Put({1, 0, 0, 1}, {-1, 0.5f}, {10, 9});
    SpriteRenderer& right = Put({0, 0, 1, 1}, {5.2f, -4}, {0.6f, 1});
    Phases::Draw(true);
    left.Place().SetPosition({-1, 0, 0});
    right.Place().SetPosition({5.2f, 4, 0});
    Expect("both moved");
}

TEST_F(ChangedParts, SeeWhatIsDrawnElsewhereFirst) {
    RenderTarget* page = RenderTarget::Create(20, 20);
    auto& second = SceneObject::Create("Second").Add<Camera>();
    second.SetTarget(page);
    second.depth = -1;
    second.Place().SetPosition({100, 0, -32000});
    second.farClip = 64000;
    SpriteRenderer& seen = Put({1, 0, 0, 1}, {100, 0});
    SpriteRenderer& screen = Put({1, 1, 1, 1}, {3, 0}, {4, 4});
    screen.sprite = Sprite::Create(page, {0, 0, 20, 20}, {10, 10}, 5);
    Phases::Draw(true);
    seen.Place().SetPosition({101, 0, 0});
    Expect("what a second camera shows on a screen in the room");
    Destroy(page);
}

}
