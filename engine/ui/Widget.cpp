#include "engine/ui/Widget.h"
#include "engine/core/TypeBuilder.h"

namespace engine {

void Widget::Surround(Surroundings& element) const {
    if (!interactable) element.opacity *= 0.5f;
}

void Widget::Describe(TypeBuilder<Widget>& type) {
    type.Name("Engine", "Widget");
    type.Base<Component, ISurround>();
    type.Field("interactable", &Widget::interactable);
}

}

template struct Registered<engine::Widget>;
