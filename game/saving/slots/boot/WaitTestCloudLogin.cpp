#include "game/saving/slots/boot/WaitTestCloudLogin.h"
#include <cstdlib>
#include "engine/core/TypeBuilder.h"
#include "engine/device/Settings.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "game/runtime/boot/BootRunner.h"
#include "game/saving/slots/boot/ContinueGameBehaviour.h"
#include "game/saving/slots/cloud/BasicAuthorizer.h"
#include "game/saving/slots/cloud/CloudSlotControllerVar.h"
#include "game/saving/slots/cloud/WebSlotController.h"
#include "game/saving/slots/widgets/AsyncButtonClickListener.h"

namespace {
// The form offers the last name again: under a mistyped one, every slot would look deleted in the cloud.
constexpr const char* lastUserNameKey = "SlotServerUserName";

std::string FromEnvironment(const char* variable, const std::string& otherwise) {
    const char* value = std::getenv(variable);
    return value ? value : otherwise;
}
}

Task<> WaitTestCloudLogin::RunAsync(Ref<BootRunner>) {
    std::string address = FromEnvironment("PLAYHOUSE_SLOT_SERVER", _localIp);
    _slotControllerVar->isLocalOnly = address.empty();
    if (!address.empty()) {
        std::string user = co_await AskForUserName();
        auto login = std::make_shared<BasicAuthorizer>(user, FromEnvironment("PLAYHOUSE_SLOT_PASSWORD", _password));
        _slotControllerVar->SetValue(std::make_shared<WebSlotController>(address, login));
    }
    Owner().SetActive(false);
    co_await _continueGameBehaviour->ContinueGameAsync();
}

Task<std::string> WaitTestCloudLogin::AskForUserName() {
    Owner().SetActive(true);
    _input->OnValueChanged.Add(this, &WaitTestCloudLogin::DropSpaces);
    _input->SetText(Settings::GetText(lastUserNameKey));
    do {
        co_await AsyncButtonClickListener::WaitClickAsync(_ready, CancelToken());
    } while (_input->Text().empty());
    Settings::Set(lastUserNameKey, _input->Text());
    co_return _input->Text();
}

void WaitTestCloudLogin::DropSpaces(std::string typed) {
    std::erase(typed, ' ');
    _input->SetText(typed);
}

void WaitTestCloudLogin::Describe(TypeBuilder<WaitTestCloudLogin>& type) {
    type.Name("Game", "SaveSystem.Client.WaitTestCloudLogin");
    type.Base<BootStepBase>();
    type.Field("_order", &WaitTestCloudLogin::_order);
    type.Field("_input", &WaitTestCloudLogin::_input);
    type.Field("_ready", &WaitTestCloudLogin::_ready);
    type.Field("_slotControllerVar", &WaitTestCloudLogin::_slotControllerVar);
    type.Field("_localIp", &WaitTestCloudLogin::_localIp);
    type.Field("_password", &WaitTestCloudLogin::_password);
    type.Field("_continueGameBehaviour", &WaitTestCloudLogin::_continueGameBehaviour);
}
template struct Registered<WaitTestCloudLogin>;
