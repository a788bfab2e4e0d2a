#pragma once
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// The dot of one page of the carousel.
class CarouselTabItem : public Component {
public:
    Ref<SceneObject> _activeSceneObject;
    Ref<Button> _button;
    Event<CarouselTabItem*> Clicked;

    void SetEnabled(bool isActivePage);  // switches the marker, not this component

protected:
    void Start() override;

private:
    void Click() { Clicked.Raise(this); }

    static void Describe(TypeBuilder<CarouselTabItem>& type);
    friend TypeAccess;
};
