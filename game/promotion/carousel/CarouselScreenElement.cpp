#include "game/promotion/carousel/CarouselScreenElement.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/TexturePicture.h"
#include "engine/ui/layout/AspectFitter.h"
#include "game/promotion/client/FileClientExtensions.h"
#include "game/promotion/data/GameInfoExtensions.h"
#include "game/promotion/widgets/UIExtensions.h"

void CarouselScreenElement::Start() { _button->OnClick.Add(this, &CarouselScreenElement::Click); }

void CarouselScreenElement::OnDestroyed() {
    _tokenSource.Cancel();
    UIExtensions::ReleaseTexture(_rawImage);
}

Task<> CarouselScreenElement::Setup(Ref<IFileClient> client, ResolvedGameInfo gameInfo, bool syncLoad) {
    const GameInfo& game = *gameInfo.Info;
    Owner().name = game.BundleIdentifier;
    TargetGame = gameInfo;
    std::exchange(_tokenSource, CancelSource()).Cancel();
    const CancelToken token = _tokenSource.Token();
    const auto chosen = GameInfoExtensions::TryGetAbTexture(game, _abTextureProperty);
    if (!chosen) co_return Log::Warning("Game " + game.PublicName + " have no " + _abTextureProperty);

    Ref<Texture> texture;
    try {
        texture = co_await FileClientExtensions::CreateTextureFromKeyAsync(client, chosen->key, true, token, syncLoad);
    } catch (const InternetNotReachableException&) {
        co_return;
    }
    if (token.IsCancelled()) co_return DestroyNow(texture);
    if (!texture) {
        if (!syncLoad) Log::Error("Failed to load " + chosen->key + "! for " + game.BundleIdentifier);
        co_return;
    }
    UIExtensions::ReplaceTexture(_rawImage, texture);
    UpdateRatio(*texture);
}

void CarouselScreenElement::UpdateRatio(const Texture& texture) {
    _ratioFitter->SetRatio(static_cast<float>(texture.Width()) / static_cast<float>(texture.Height()));
}

Customizer CarouselScreenElement::GetCusomizer(const GameInfo& game) const {
    return GameInfoExtensions::CustomizerOf("carouselscreenelement", game, _abTextureProperty);
}

void CarouselScreenElement::Describe(TypeBuilder<CarouselScreenElement>& type) {
    type.Name("Game", "CrossPromo.CarouselScreenElement");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("_abTextureProperty", &CarouselScreenElement::_abTextureProperty);
    type.Field("_button", &CarouselScreenElement::_button);
    type.Field("_rawImage", &CarouselScreenElement::_rawImage);
    type.Field("_ratioFitter", &CarouselScreenElement::_ratioFitter);
}
template struct Registered<CarouselScreenElement>;
