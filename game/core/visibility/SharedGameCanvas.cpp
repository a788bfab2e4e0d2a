#include "game/core/visibility/SharedGameCanvas.h"
#include "engine/core/LentList.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "game/core/visibility/ICanHide.h"

void SharedGameCanvas::Wake() { Instance = this; }

void SharedGameCanvas::Start() {
    if (auto canvas = Owner().Get<Canvas>()) canvas->sortingOrder = 32767;
}

void SharedGameCanvas::OnPause(bool paused) {
    if (paused) HideAll();
}

void SharedGameCanvas::HideAll() {
    LentList<Ref<ICanHide>> open;
    Owner().AllBelow(*open);
    for (const Ref<ICanHide>& popup : *open)
        if (popup) popup->Hide();
}

void SharedGameCanvas::Describe(TypeBuilder<SharedGameCanvas>& type) {
    type.Name("Game", "SharedGameCanvas");
    type.Base<Component>();
    type.NeverSaved();
    type.Method("HideAll", &SharedGameCanvas::HideAll);
}
template struct Registered<SharedGameCanvas>;
