#include "game/runtime/boot/FadeImageBootStep.h"
#include <algorithm>
#include <cmath>
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/VideoClip.h"
#include "engine/audio/VideoPlayer.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"
#include "engine/render/Camera.h"
#include "engine/render/Texture.h"
#include "engine/ui/Picture.h"
#include "engine/ui/TexturePicture.h"
#include "engine/ui/UIRectangle.h"
#include "game/runtime/boot/ActivateSceneBootStep.h"
#include "game/runtime/boot/BootRunner.h"
#include "game/runtime/boot/CloudAnimationBootStep.h"
#include "game/runtime/boot/LoadSceneBootStep.h"
#include "game/runtime/boot/PlayVideoBootStep.h"
#include "game/runtime/boot/SplashAnimation.h"

void FadeImageBootStep::Wake() { Image->SetEnabled(false); }
Task<> FadeImageBootStep::RunAsync(Ref<BootRunner>) {
    Image->SetEnabled(true);
    co_await Seconds(static_cast<float>(DelayMilliseconds) / 1000);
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
