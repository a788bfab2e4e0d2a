#include "game/core/world/ScriptableValue.h"
#include "game/core/world/ValueBinders.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/Texture.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/TexturePicture.h"

template <class Asset, class T, class Target> void ValueBinder<Asset, T, Target>::OnEnabled() {
    _scriptableValue->ValueChanged.Add(this, &ValueBinder::ValueChanged);
    Show(_scriptableValue->Value());
}
template <class Asset, class T, class Target> void ValueBinder<Asset, T, Target>::OnDisabled() {
    if (_scriptableValue) _scriptableValue->ValueChanged.Remove(this, &ValueBinder::ValueChanged);
}
template <class Asset, class T, class Target>
template <class B> void ValueBinder<Asset, T, Target>::DescribeBinder(TypeBuilder<B>& type, const char* name, const char* targetName) {
    type.Name("Game", name);
    type.template Base<Component>();
    type.Field("_scriptableValue", &B::_scriptableValue);
    type.Field(targetName, &B::target);
}

void SetImageSpriteBehaviour::Show(const Ref<Sprite>& sprite) { target->sprite = sprite; }
void SetImageSpriteBehaviour::Describe(TypeBuilder<SetImageSpriteBehaviour>& type) { DescribeBinder(type, "SetImageSpriteBehaviour", "_image"); }
template struct Registered<SetImageSpriteBehaviour>;

void SetRawImageSpriteBehaviour::Show(const Ref<Sprite>& sprite) { target->texture = sprite ? sprite->texture : nullptr; }
void SetRawImageSpriteBehaviour::Describe(TypeBuilder<SetRawImageSpriteBehaviour>& type) { DescribeBinder(type, "SetRawImageSpriteBehaviour", "_rawImage"); }
template struct Registered<SetRawImageSpriteBehaviour>;

void SetSpriteRendererSpriteBehaviour::Show(const Ref<Sprite>& sprite) { target->sprite = sprite; }
void SetSpriteRendererSpriteBehaviour::Describe(TypeBuilder<SetSpriteRendererSpriteBehaviour>& type) { DescribeBinder(type, "SetSpriteRendererSpriteBehaviour", "_renderer"); }
template struct Registered<SetSpriteRendererSpriteBehaviour>;

void SetTextBehaviour::Show(const std::string& text) { target->text = text; }
void SetTextBehaviour::Describe(TypeBuilder<SetTextBehaviour>& type) { DescribeBinder(type, "SetTextBehaviour", "_text"); }
template struct Registered<SetTextBehaviour>;
