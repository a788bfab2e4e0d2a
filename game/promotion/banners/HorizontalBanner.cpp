#include "game/promotion/banners/HorizontalBanner.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Picture.h"
#include "engine/ui/TexturePicture.h"
#include "game/promotion/data/GameInfoExtensions.h"
#include "game/promotion/widgets/UIExtensions.h"

void HorizontalBanner::Start() {
    smallBannerButton->OnClick.Add(this, &HorizontalBanner::Clicked);
    ShowImages(false);
    RotatingBanner::Start();
}

void HorizontalBanner::OnDestroyed() {
    RotatingBanner::OnDestroyed();
    DisposeOldBannerData();
}

void HorizontalBanner::ShowImages(bool shown) {
    rawImageBanner->Owner().SetActive(shown);
    backgroundImage->Owner().SetActive(shown);
}

bool HorizontalBanner::ShouldShowGame(const GameInfoReference& reference, const GameInfo& info) {
    if (GameInfoExtensions::TryGetHorizontalBanner(info)) return RotatingBanner::ShouldShowGame(reference, info);
    Log::Warning("Option " + std::string(GameInfoExtensions::HorizontalBannerKey) + " not defined on game " +
                 info.PublicName + "!");
    Deactivate();
    return false;
}

void HorizontalBanner::UseShownGames() {
    _activeGameIndex = 0;
    RotatingBanner::UseShownGames();
}

void HorizontalBanner::Activate() {
    if (!ShownGames().empty()) {
        ShowImages(true);
        BeginIteration();
    }
    SendDisplayEvent(!ShownGames().empty());
}

void HorizontalBanner::Deactivate() {
    CancelIteration();
    DisposeOldBannerData();
    ShowImages(false);
}

std::string HorizontalBanner::PictureKey(const GameInfo& game) const {
    return GameInfoExtensions::TryGetHorizontalBanner(game).value().key;
}

void HorizontalBanner::ProgressEntry(Texture* texture) { UIExtensions::ReplaceTexture(rawImageBanner, texture); }

void HorizontalBanner::Clicked() {
    auto game = ActiveGame();
    if (!game) return;
    ClickedGame.Raise(Group, *game, GetCusomizer(*game->Info));
    OpenBehindGate(Group, *game, GetCusomizer(*game->Info));
}

Customizer HorizontalBanner::GetCusomizer(const GameInfo& game) const {
    return GameInfoExtensions::CustomizerOf("horizontalbanner", game, GameInfoExtensions::HorizontalBannerKey);
}

void HorizontalBanner::Describe(TypeBuilder<HorizontalBanner>& type) {
    type.Name("Game", "CrossPromo.HorizontalBanner");
    type.Base<RotatingBanner>();
    type.NeverSaved();
    type.Field("rawImageBanner", &HorizontalBanner::rawImageBanner);
    type.Field("backgroundImage", &HorizontalBanner::backgroundImage);
    type.Field("smallBannerButton", &HorizontalBanner::smallBannerButton);
}
template struct Registered<HorizontalBanner>;
