#include "game/runtime/boot/FadeImageBootStep.h"
#include <cmath>
#include "engine/core/TypeBuilder.h"
#include "engine/ui/Picture.h"
#include "game/runtime/boot/BootRunner.h"

void FadeImageBootStep::Wake() { Image->SetEnabled(false); }
Task<> FadeImageBootStep::RunAsync(Ref<BootRunner>) {
    Image->SetEnabled(true);
    co_await Seconds(static_cast<float>(DelayMilliseconds) / 1000);
    if (!Image) co_return;  // the game was closed meanwhile
    Image->CrossFadeAlpha(0, FadeDuration);
    co_await Seconds(std::trunc(FadeDuration * 1000) / 1000);
    if (Image) Image->SetEnabled(false);
}
void FadeImageBootStep::Describe(TypeBuilder<FadeImageBootStep>& type) {
    type.Name("Game", "FadeImageBootStep");
    type.Base<BootStepBase>();
    type.Field("_order", &FadeImageBootStep::_order);
    type.Field("DelayMilliseconds", &FadeImageBootStep::DelayMilliseconds);
    type.Field("FadeDuration", &FadeImageBootStep::FadeDuration);
    type.Field("Image", &FadeImageBootStep::Image);
}
template struct Registered<FadeImageBootStep>;
