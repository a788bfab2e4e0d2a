#include "game/core/values/SetTextBehaviour.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/Texture.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/TexturePicture.h"
#include "game/core/values/ScriptableValue.h"

void SetTextBehaviour::Show(const std::string& text) { target->text = text; }
void SetTextBehaviour::Describe(TypeBuilder<SetTextBehaviour>& type) {
    DescribeBinder(type, "SetTextBehaviour", "_text");
}
template struct Registered<SetTextBehaviour>;
