#include "game/saving/hub/LoadGamePrepareFileInterface.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/utilities/TovrinUtils.h"
#include "game/runtime/boot/BootRunner.h"
#include "game/saving/CoreAppUtils.h"
#include "game/serialization/files/AppFileInterface.h"

std::string LoadGamePrepareFileInterface::GetSharingPathInternal() { return TovrinUtils::GetAndroidDirectory(); }

Task<> LoadGamePrepareFileInterface::RunAsync(Ref<BootRunner>) {
    while (!AppFileInterface::FileInterface() && !CoreAppUtils::applicationLoaded) co_await NextFrame();
}
void LoadGamePrepareFileInterface::Describe(TypeBuilder<LoadGamePrepareFileInterface>& type) {
    type.Name("Game", "Zandrel.Core.LoadGamePrepareFileInterface");
    type.Base<BootStepBase>();
    type.Field("_order", &LoadGamePrepareFileInterface::_order);
    type.Field("_iosAppGroup", &LoadGamePrepareFileInterface::_iosAppGroup);
}
template struct Registered<LoadGamePrepareFileInterface>;
