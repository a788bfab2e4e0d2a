#include "game/promotion/banners/VerticalBannerWebViewElement.h"
#include "engine/animation/Animator.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Texture.h"
#include "engine/ui/Button.h"
#include "engine/ui/TexturePicture.h"
#include "game/promotion/widgets/UIExtensions.h"

void VerticalBannerWebViewElement::Start() {
    _button->OnClick.Add(this, &VerticalBannerWebViewElement::Click);
    _animator->SetFloat(_offsetKey, Chance().Value());
}

void VerticalBannerWebViewElement::SetVisible(bool visible) { _animator->SetBool(_isVisibleKey, visible); }
Ref<Texture> VerticalBannerWebViewElement::Texture() const { return _rawTexture->texture; }

void VerticalBannerWebViewElement::SetTexture(engine::Texture* texture) {
    _rawTexture->texture = texture;
    UIExtensions::SizeToParent(*_rawTexture);
}

void VerticalBannerWebViewElement::Describe(TypeBuilder<VerticalBannerWebViewElement>& type) {
    type.Name("Game", "CrossPromo.VerticalBannerWebViewElement");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("_rawTexture", &VerticalBannerWebViewElement::_rawTexture);
    type.Field("_button", &VerticalBannerWebViewElement::_button);
    type.Field("_animator", &VerticalBannerWebViewElement::_animator);
    type.Field("_isVisibleKey", &VerticalBannerWebViewElement::_isVisibleKey);
    type.Field("_offsetKey", &VerticalBannerWebViewElement::_offsetKey);
}
template struct Registered<VerticalBannerWebViewElement>;
