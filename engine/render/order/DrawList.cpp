#include "engine/render/order/DrawList.h"
#include "engine/core/math/Rect.h"
#include "engine/render/RenderTarget.h"
#include "engine/render/Renderer.h"
#include "engine/render/Screen.h"
#include "engine/render/gl/Batch.h"
#include "engine/scene/SceneObject.h"

namespace engine {

void DrawList::Add(Renderer& renderer) {
    if (renderer.IsEnabled() && renderer.Owner().IsActiveInHierarchy()) renderers.push_back(&renderer);
}

void DrawList::Execute() const {
    if (!target || !Screen::IsOpen()) return;
    float width = static_cast<float>(target->Width()), height = static_cast<float>(target->Height());
    target->Clear(background, {0, 0, width, height});
    Batch batch({place, {halfHeight * width / height, halfHeight}, nearClip, farClip, height / (2 * halfHeight)},
                *target);
    for (const Ref<Renderer>& renderer : renderers)
        if (renderer) batch.Add(*renderer);
    batch.Flush();
}

}
