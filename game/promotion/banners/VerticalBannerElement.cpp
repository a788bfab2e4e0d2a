#include "game/promotion/banners/VerticalBannerElement.h"
#include "engine/animation/Animator.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Texture.h"
#include "engine/ui/Button.h"
#include "engine/ui/TexturePicture.h"
#include "game/kit/Objects.h"
#include "game/promotion/client/FileClientExtensions.h"
#include "game/promotion/data/DynamicPropertiesExtensions.h"
#include "game/promotion/data/GameInfoExtensions.h"
#include "game/promotion/widgets/UIExtensions.h"

void VerticalBannerElement::Start() { _button->OnClick.Add(this, &VerticalBannerElement::Click); }

Task<> VerticalBannerElement::Setup(::ResolvedGameInfo game, Ref<IFileClient> fileClient) {
    SetVisible(false);
    _animator->SetFloat(_offsetKey, Chance().Value());
    Kit::Show(_isFreeSceneObject, DynamicPropertiesExtensions::IsOn(*game.Info, _isFreePropertyKey));
    ResolvedGameInfo = game;
    std::exchange(_loadTextureSource, CancelSource()).Cancel();
    const CancelToken token = _loadTextureSource.Token();
    try {
        const std::string key = GameInfoExtensions::TryGetIcon(*game.Info).value().key;
        Ref<engine::Texture> icon =
            co_await FileClientExtensions::CreateTextureFromKeyAsync(fileClient, key, true, token);
        if (token.IsCancelled()) co_return DestroyNow(icon);
        SetTexture(icon);
        if (icon) co_return Impression.Raise(this, GetCustomizer());
        co_await NextFrame(token);  // the banner may still be at its other elements
        HasNoIcon.Raise(this);
    } catch (const InternetNotReachableException&) {
    }
}

void VerticalBannerElement::UnSetup() {
    _loadTextureSource.Cancel();
    SetTexture(nullptr);
}

void VerticalBannerElement::SetVisible(bool visible) { _animator->SetBool(_isVisibleKey, visible); }
Ref<Texture> VerticalBannerElement::Texture() const { return _rawTexture->texture; }
void VerticalBannerElement::SetTexture(engine::Texture* texture) { UIExtensions::ReplaceTexture(_rawTexture, texture); }

Customizer VerticalBannerElement::GetCustomizer() const {
    return GameInfoExtensions::CustomizerOf("element", *ResolvedGameInfo.value().Info, GameInfoExtensions::GameIconKey);
}

void VerticalBannerElement::Describe(TypeBuilder<VerticalBannerElement>& type) {
    type.Name("Game", "CrossPromo.VerticalBannerElement");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("_animator", &VerticalBannerElement::_animator);
    type.Field("_button", &VerticalBannerElement::_button);
    type.Field("_isFreeSceneObject", &VerticalBannerElement::_isFreeSceneObject);
    type.Field("_isVisibleKey", &VerticalBannerElement::_isVisibleKey);
    type.Field("_offsetKey", &VerticalBannerElement::_offsetKey);
    type.Field("_rawTexture", &VerticalBannerElement::_rawTexture);
    type.Field("_isFreePropertyKey", &VerticalBannerElement::_isFreePropertyKey);
}
template struct Registered<VerticalBannerElement>;
