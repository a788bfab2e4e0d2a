#include "game/saving/popups/UIObject.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Picture.h"

bool UIObject::Active() const { return Owner().IsActive(); }
void UIObject::SetActive(bool active) { Owner().SetActive(active); }
Ref<Picture> UIObject::ObjectImage() const { return Owner().Get<Picture>(); }
void UIObject::SetObjectImage(Picture* image) { ObjectImage()->sprite = Ref<Picture>(image)->sprite; }

void UIObject::Describe(TypeBuilder<UIObject>& type) {
    type.Name("Game", "UIObject");
    type.Base<Component>();
    type.Field("uniqueID", &UIObject::uniqueID);
    type.Method("Show", &UIObject::Show);
    type.Method("Hide", &UIObject::Hide);
}
template struct Registered<UIObject>;
