#include "game/core/values/SetImageSpriteBehaviour.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/Texture.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/TexturePicture.h"

void SetImageSpriteBehaviour::Show(const Ref<Sprite>& sprite) { target->sprite = sprite; }
void SetImageSpriteBehaviour::Describe(TypeBuilder<SetImageSpriteBehaviour>& type) {
    DescribeBinder(type, "SetImageSpriteBehaviour", "_image");
}
template struct Registered<SetImageSpriteBehaviour>;
