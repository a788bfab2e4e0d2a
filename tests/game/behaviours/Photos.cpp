#include "engine/render/order/DrawList.h"
#include "game/behaviours/photos/ZDEPhotograf.h"
#include "tests/engine/render/Stage.h"

class Photos : public engine::tests::Stage {
protected:
    static constexpr Color Red{1, 0, 0}, Green{0, 1, 0}, Nothing{0, 0, 0, 0};
};

TEST_F(Photos, AFittedPictureIsFilledByTheLongerSide) {
    for (Vec2 size : {Vec2{6, 2}, Vec2{2, 6}}) {
        SceneObject& gift = SceneObject::Create("Gift");
        gift.Place().SetPosition({40, 3, 7});
        Put(Red, {5, 1, 0}, size, &gift);
        Put(Green, {45, 4, 0}, {20, 20});  // in front of it, and no part of it
        Sprite* preview = ZDEPhotograf::CreatePreviewSprite(60, 60, gift);
        EXPECT_FLOAT_EQ(preview->pixelsPerUnit, 10);
        EXPECT_EQ(preview->texture->name, "photograph ofGift");
        ExpectNear(preview->texture->PixelAt(1, 30), size.x > size.y ? Red : Nothing);
        ExpectNear(preview->texture->PixelAt(30, 58), size.x > size.y ? Nothing : Red);
    }
}

TEST_F(Photos, OffsetsSayWhereTheObjectStands) {
    SpriteRenderer& block = Put(Red, {40, 3, 0});
    DrawList commands;
    RenderTarget* recorded = ZDEPhotograf::CmdRender(40, 80, block.Owner(), {&block}, Green, commands, 4, 0, -3);
    commands.Execute();
    for (Texture* picture :
         {ZDEPhotograf::TakePhotograf(40, 80, block.Owner(), Green, false, 4, 0, -3), recorded->Read()}) {
        ExpectNear(picture->PixelAt(20, 10), Red);
        ExpectNear(picture->PixelAt(20, 40), Green);
    }
}
