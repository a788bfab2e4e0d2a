#include "game/runtime/boot/TransitionBootStep.h"
#include "engine/core/TypeBuilder.h"
#include "engine/ui/Graphic.h"
#include "game/runtime/boot/BootRunner.h"

Task<> TransitionBootStep::RunAsync(Ref<BootRunner>) {
    std::vector<Ref<Graphic>> graphics;
    if (_splashAnimation) _splashAnimation->AllBelow(graphics);
    for (const Ref<Graphic>& graphic : graphics) SetAlpha(*graphic, 0);
    co_return;
}
void TransitionBootStep::SetAlpha(Graphic& graphic, float value) { graphic.color.a = value; }
void TransitionBootStep::Describe(TypeBuilder<TransitionBootStep>& type) {
    type.Name("Game", "Zandrel.Core.TransitionBootStep");
    type.Base<BootStepBase>();
    type.Field("_order", &TransitionBootStep::_order);
    type.Field("_splashAnimation", &TransitionBootStep::_splashAnimation);
}
template struct Registered<TransitionBootStep>;
