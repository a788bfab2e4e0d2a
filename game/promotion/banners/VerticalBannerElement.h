#pragma once
#include <optional>
#include "engine/scene/Component.h"
#include "engine/scene/tasks/CancelSource.h"
#include "game/promotion/client/IFileClient.h"
#include "game/promotion/data/ResolvedGameInfo.h"
#include "game/promotion/events/Customizer.h"

/// One game in the vertical banner. It owns its icon.
class VerticalBannerElement : public Component {
public:
    Ref<Animator> _animator;
    Ref<Button> _button;
    Ref<SceneObject> _isFreeSceneObject;
    std::string _isVisibleKey = "IsVisible";
    std::string _offsetKey = "Offset";  // set by lot, so that the elements do not sway in step
    Ref<TexturePicture> _rawTexture;
    std::string _isFreePropertyKey = "is_free";

    Event<VerticalBannerElement*, const Customizer&> Clicked, Impression;
    Event<VerticalBannerElement*> HasNoIcon;
    std::optional<::ResolvedGameInfo> ResolvedGameInfo;

    Task<> Setup(::ResolvedGameInfo game, Ref<IFileClient> fileClient);
    void UnSetup();
    void SetVisible(bool visible);
    Customizer GetCustomizer() const;
    Ref<engine::Texture> Texture() const;
    void SetTexture(engine::Texture* texture);

protected:
    void Start() override;
    void OnDestroyed() override { UnSetup(); }

private:
    CancelSource _loadTextureSource;

    void Click() { Clicked.Raise(this, GetCustomizer()); }

    static void Describe(TypeBuilder<VerticalBannerElement>& type);
    friend TypeAccess;
};
