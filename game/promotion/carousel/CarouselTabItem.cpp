#include "game/promotion/carousel/CarouselTabItem.h"
#include "engine/core/TypeBuilder.h"
#include "engine/ui/Button.h"
#include "game/kit/Objects.h"

void CarouselTabItem::Start() { _button->OnClick.Add(this, &CarouselTabItem::Click); }
void CarouselTabItem::SetEnabled(bool isActivePage) { Kit::Show(_activeSceneObject, isActivePage); }

void CarouselTabItem::Describe(TypeBuilder<CarouselTabItem>& type) {
    type.Name("Game", "CrossPromo.CarouselTabItem");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("_activeSceneObject", &CarouselTabItem::_activeSceneObject);
    type.Field("_button", &CarouselTabItem::_button);
}
template struct Registered<CarouselTabItem>;
