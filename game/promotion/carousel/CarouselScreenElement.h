#pragma once
#include <optional>
#include "engine/scene/Component.h"
#include "engine/scene/tasks/CancelSource.h"
#include "game/promotion/client/IFileClient.h"
#include "game/promotion/data/ResolvedGameInfo.h"
#include "game/promotion/events/Customizer.h"

/// One page of the carousel. It owns its picture.
class CarouselScreenElement : public Component {
public:
    std::string _abTextureProperty = "carousel_banner";
    Ref<Button> _button;
    Ref<TexturePicture> _rawImage;
    Ref<AspectFitter> _ratioFitter;

    std::optional<ResolvedGameInfo> TargetGame;
    Event<CarouselScreenElement*, const Customizer&> DownloadClicked;

    /// `syncLoad` unpacks the picture on the main thread, so that the page is never seen without it.
    Task<> Setup(Ref<IFileClient> client, ResolvedGameInfo gameInfo, bool syncLoad);
    Customizer GetCusomizer(const GameInfo& game) const;
    void UpdateRatio(const Texture& texture);

protected:
    void Start() override;
    void OnDestroyed() override;

private:
    CancelSource _tokenSource;

    void Click() { DownloadClicked.Raise(this, GetCusomizer(*TargetGame.value().Info)); }

    static void Describe(TypeBuilder<CarouselScreenElement>& type);
    friend TypeAccess;
};
