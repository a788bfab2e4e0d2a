#pragma once
#include <string>
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// The top element of the vertical banner, which leads to the page of all games. The banner owns its picture.
class VerticalBannerWebViewElement : public Component {
public:
    Ref<TexturePicture> _rawTexture;
    Ref<Button> _button;
    Ref<Animator> _animator;
    std::string _isVisibleKey = "IsVisible", _offsetKey = "Offset";

    Event<VerticalBannerWebViewElement*> Clicked;

    void SetVisible(bool visible);
    Ref<engine::Texture> Texture() const;
    void SetTexture(engine::Texture* texture);

protected:
    void Start() override;

private:
    void Click() { Clicked.Raise(this); }

    static void Describe(TypeBuilder<VerticalBannerWebViewElement>& type);
    friend TypeAccess;
};
