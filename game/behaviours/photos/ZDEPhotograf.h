#pragma once
#include <vector>
#include "engine/core/Ref.h"
#include "engine/core/math/Color.h"
#include "game/core/Engine.h"
#include "game/core/utilities/Rectangle.h"

namespace engine {
class DrawList;
}

/// Turns an object into a picture, by one hidden camera. The caller owns what is returned: destroy it, or hand it to
/// `AssetMemory`. Sizes are half the height of the view; offsets say where the object stands in it.
class ZDEPhotograf {
public:
    static Ref<engine::Camera> Camera() { return photoCamera; }  // none before the scene's first photograph

    static Rectangle CalculateSpritesView(const SceneObject& object);
    // With `autoResize` the object's sprites fill the picture, and size and offsets do not count.
    static Texture* TakePhotograf(int width, int height, const SceneObject& object, const Color& background,
                                  bool autoResize, float size, float offsetX, float offsetY);
    static Texture* TakePhotograf(int width, int height, const SceneObject& object, bool autoResize, float size,
                                  float offsetX, float offsetY);
    static Sprite* CreatePreviewSprite(int width, int height, const SceneObject& object);  // as large as the object
    /// Only prepares `commands`: the picture is empty until they are executed.
    static RenderTarget* CmdRender(int width, int height, const SceneObject& object,
                                   const std::vector<Ref<Renderer>>& renderers, const Color& background,
                                   DrawList& commands, float size, float offsetX, float offsetY);

private:
    static inline Ref<engine::Camera> photoCamera;
};
