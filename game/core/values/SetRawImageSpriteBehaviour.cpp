#include "game/core/values/SetRawImageSpriteBehaviour.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/Texture.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/TexturePicture.h"

void SetRawImageSpriteBehaviour::Show(const Ref<Sprite>& sprite) {
    target->texture = sprite ? sprite->texture : nullptr;
}
void SetRawImageSpriteBehaviour::Describe(TypeBuilder<SetRawImageSpriteBehaviour>& type) {
    DescribeBinder(type, "SetRawImageSpriteBehaviour", "_rawImage");
}
template struct Registered<SetRawImageSpriteBehaviour>;
