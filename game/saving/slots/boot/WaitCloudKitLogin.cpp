#include "game/saving/slots/boot/WaitCloudKitLogin.h"
#include <stdexcept>
#include "engine/core/TypeBuilder.h"
#include "game/runtime/boot/BootRunner.h"
#include "game/saving/slots/boot/ContinueGameBehaviour.h"
#include "game/saving/slots/cloud/CloudSlotControllerVar.h"

void WaitCloudKitLogin::Wake() { throw std::runtime_error("Cloud kit not enabled!"); }

Task<> WaitCloudKitLogin::RunAsync(Ref<BootRunner>) { return _continueGameBehaviour->ContinueGameAsync(); }

void WaitCloudKitLogin::Describe(TypeBuilder<WaitCloudKitLogin>& type) {
    type.Name("Game", "SaveSystem.Client.WaitCloudKitLogin");
    type.Base<BootStepBase>();
    type.Field("_order", &WaitCloudKitLogin::_order);
    type.Field("_slotControllerVar", &WaitCloudKitLogin::_slotControllerVar);
    type.Field("_continueGameBehaviour", &WaitCloudKitLogin::_continueGameBehaviour);
    type.Field("_containerIdentifier", &WaitCloudKitLogin::_containerIdentifier);
    type.Field("_localAddress", &WaitCloudKitLogin::_localAddress);
    type.Field("_userId", &WaitCloudKitLogin::_userId);
}
template struct Registered<WaitCloudKitLogin>;
