#pragma once
#include "game/promotion/banners/RotatingBanner.h"

/// A wide strip with one game's picture at a time. Each new list begins with its second game.
class HorizontalBanner : public RotatingBanner {
public:
    Ref<TexturePicture> rawImageBanner;
    Ref<Picture> backgroundImage;
    Ref<Button> smallBannerButton;

    Customizer GetCusomizer(const GameInfo& game) const override;
    void ProgressEntry(Texture* texture) override;

protected:
    void Start() override;
    void OnDestroyed() override;
    bool ShouldShowGame(const GameInfoReference& reference, const GameInfo& info) override;
    void UseShownGames() override;
    void Activate() override;
    void Deactivate() override;
    std::string PictureKey(const GameInfo& game) const override;

private:
    void ShowImages(bool shown);
    void DisposeOldBannerData() { ProgressEntry(nullptr); }
    void Clicked();

    static void Describe(TypeBuilder<HorizontalBanner>& type);
    friend TypeAccess;
};
