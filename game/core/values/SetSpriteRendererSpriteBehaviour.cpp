#include "game/core/values/SetSpriteRendererSpriteBehaviour.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/Texture.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/TexturePicture.h"

void SetSpriteRendererSpriteBehaviour::Show(const Ref<Sprite>& sprite) { target->sprite = sprite; }
void SetSpriteRendererSpriteBehaviour::Describe(TypeBuilder<SetSpriteRendererSpriteBehaviour>& type) {
    DescribeBinder(type, "SetSpriteRendererSpriteBehaviour", "_renderer");
}
template struct Registered<SetSpriteRendererSpriteBehaviour>;
