#include "game/behaviours/photos/ZDEPhotograf.h"
#include <algorithm>
#include "engine/core/math/Box.h"
#include "engine/render/Camera.h"
#include "engine/render/MeasureSprites.h"
#include "engine/render/RenderTarget.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/order/DrawList.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace {
constexpr Vec3 PhotoStudio{-999, -999, -1};  // far from every room
}

Rectangle ZDEPhotograf::CalculateSpritesView(const SceneObject& object) {
    Box box;
    auto hasPicture = [](const SpriteRenderer& renderer) { return renderer.sprite != nullptr; };
    if (!MeasureSprites(object, hasPicture, engine::MeasureScale::AsShown, box)) return {};
    return {box.center.x, box.center.y, box.Size().x, box.Size().y};
}

Texture* ZDEPhotograf::TakePhotograf(int width, int height, const SceneObject& object, bool autoResize, float size,
                                     float offsetX, float offsetY) {
    return TakePhotograf(width, height, object, {0, 0, 0, 0}, autoResize, size, offsetX, offsetY);
}

Texture* ZDEPhotograf::TakePhotograf(int width, int height, const SceneObject& object, const Color& background,
                                     bool autoResize, float size, float offsetX, float offsetY) {
    if (!photoCamera) {
        photoCamera = &SceneObject::Create("PhotoCamera").Add<engine::Camera>();
        photoCamera->SetEnabled(false);
        photoCamera->depth = -999;
        photoCamera->nearClip = 0.001f;
        photoCamera->Place().SetPosition(PhotoStudio);
    }
    RenderTarget* target = RenderTarget::Create(width, height);
    photoCamera->background = background;
    photoCamera->SetTarget(target);

    Vec3 place = object.Place().WorldPosition();
    Vec2 middle{place.x - offsetX, place.y - offsetY};
    if (autoResize) {
        Rectangle area = CalculateSpritesView(object);
        middle = area.center();
        if (area.width != 0 && area.height != 0)
            photoCamera->SetOrthographicSize(std::max(area.height, area.width / photoCamera->Aspect()) / 2);
    } else {
        photoCamera->SetOrthographicSize(size);
    }
    photoCamera->RenderOnly(object, PhotoStudio - Vec3{middle.x, middle.y, place.z - 2});
    photoCamera->SetTarget(nullptr);

    Texture* picture = target->Read();
    picture->name = "photograph of" + object.name;
    DestroyNow(target);
    return picture;
}

Sprite* ZDEPhotograf::CreatePreviewSprite(int width, int height, const SceneObject& object) {
    Texture* picture = TakePhotograf(width, height, object, true, 4, 0, 0);
    Vec2 pixels{static_cast<float>(width), static_cast<float>(height)};
    return Sprite::Create(picture, {0, 0, pixels.x, pixels.y}, pixels * 0.5f,
                          pixels.y / (2 * photoCamera->OrthographicSize()));
}

RenderTarget* ZDEPhotograf::CmdRender(int width, int height, const SceneObject& object,
                                      const std::vector<Ref<Renderer>>& renderers, const Color& background,
                                      DrawList& commands, float size, float offsetX, float offsetY) {
    RenderTarget* target = RenderTarget::Create(width, height);
    commands.target = target;
    commands.background = background;
    commands.place = object.Place().WorldPosition() - Vec3{offsetX, offsetY, 5};
    commands.halfHeight = size;
    for (const Ref<Renderer>& renderer : renderers)
        if (renderer) commands.Add(*renderer);
    return target;
}
