#include "game/saving/slots/boot/WaitTestCloudLogin.h"
#include <cstdlib>
#include <cstring>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "game/runtime/boot/BootRunner.h"
#include "game/saving/popups/IParentalControl.h"
#include "game/saving/slots/boot/ContinueGameBehaviour.h"
#include "game/saving/slots/cloud/BasicAuthorizer.h"
#include "game/saving/slots/cloud/CloudSlotControllerVar.h"
#include "game/saving/slots/cloud/WebSlotController.h"
#include "game/saving/slots/local/FamilyNames.h"
#include "game/saving/slots/local/SaveSlot.h"
#include "game/saving/slots/local/SaveSlotControllerVar.h"
#include "game/saving/slots/screens/FamilyQuestion.h"
#include "game/saving/slots/widgets/AsyncButtonClickListener.h"

namespace {
std::string FromEnvironment(const char* variable, const std::string& otherwise) {
    const char* value = std::getenv(variable);
    return value ? value : otherwise;
}
}

Task<> WaitTestCloudLogin::RunAsync(Ref<BootRunner>) {
    std::string address = FromEnvironment("PLAYHOUSE_SLOT_SERVER", _localIp);
    _slotControllerVar->isLocalOnly = address.empty();
    if (!address.empty()) {
        Owner().SetActive(true);
        const bool isLoggedIn = co_await LogInAsync(address);
        _slotControllerVar->isLocalOnly = !isLoggedIn;
    }
    Owner().SetActive(false);
    co_await _continueGameBehaviour->ContinueGameAsync();
}

Task<bool> WaitTestCloudLogin::LogInAsync(std::string address) {
    const SaveSlotList& slots = _continueGameBehaviour->_saveSlotController->Value()->GetSlots();
    for (const auto& slot : slots)
        if (!slot->Account.empty()) FamilyNames::Remember(slot->Account);  // earlier games kept only the last name
    const std::string last = FamilyNames::Last();
    SaveSlotList going;  // who has played here without a cloud; later the slot screen brings such children along
    if (last.empty()) going = slots;
    _leave->Owner().SetActive(last.empty());
    _input->OnValueChanged.Add(this, &WaitTestCloudLogin::KeepLetters);
    _input->SetText(last);

    const std::vector<Ref<Button>> buttons{_ready, _passed, _leave};
    std::string name;
    while (true) {
        const size_t pressed = co_await AsyncButtonClickListener::WaitAnyAsync(buttons);
        if (pressed == 2) co_return false;
        if (pressed == 1) {
            Connect(address, name);
            const bool isWanted = co_await _question->AskAsync(_slotControllerVar->Value(), going);
            if (isWanted) break;
            _input->SetText(name);  // to be corrected
        } else if (name = _input->Text(); !FamilyNames::Known(name).empty()) {
            name = FamilyNames::Known(name);
            Connect(address, name);
            break;
        } else {
            if (!last.empty()) _input->SetText(last);  // for the child who has erased it, or closes the gate
            if (!name.empty()) _gate->Show([passed = _passed] { passed->OnClick.Raise(); });
        }
    }
    FamilyNames::Use(name);
    for (const auto& slot : going) Log::Try([&] { slot->Join(name); }, this);
    co_return true;
}

void WaitTestCloudLogin::Leave() {
    if (_leave->Owner().IsActive()) _leave->OnClick.Raise();
}

void WaitTestCloudLogin::Connect(const std::string& address, const std::string& family) {
    auto login = std::make_shared<BasicAuthorizer>(family, FromEnvironment("PLAYHOUSE_SLOT_PASSWORD", _password));
    _slotControllerVar->SetValue(std::make_shared<WebSlotController>(address, login));
}

void WaitTestCloudLogin::KeepLetters(std::string typed) {
    for (const char* dropped : {" ", "\u3000", ":"})  // servers would take what follows a colon for the password
        for (size_t at; (at = typed.find(dropped)) != typed.npos;) typed.erase(at, std::strlen(dropped));
    _input->SetText(typed);
}

void WaitTestCloudLogin::Describe(TypeBuilder<WaitTestCloudLogin>& type) {
    type.Name("Game", "SaveSystem.Client.WaitTestCloudLogin");
    type.Base<BootStepBase>();
    type.Field("_order", &WaitTestCloudLogin::_order);
    type.Field("_input", &WaitTestCloudLogin::_input);
    type.Field("_ready", &WaitTestCloudLogin::_ready);
    type.Field("_leave", &WaitTestCloudLogin::_leave);
    type.Field("_passed", &WaitTestCloudLogin::_passed);
    type.Field("_gate", &WaitTestCloudLogin::_gate);
    type.Field("_question", &WaitTestCloudLogin::_question);
    type.Field("_slotControllerVar", &WaitTestCloudLogin::_slotControllerVar);
    type.Field("_localIp", &WaitTestCloudLogin::_localIp);
    type.Field("_password", &WaitTestCloudLogin::_password);
    type.Field("_continueGameBehaviour", &WaitTestCloudLogin::_continueGameBehaviour);
    type.Method("Leave", &WaitTestCloudLogin::Leave);
}
template struct Registered<WaitTestCloudLogin>;
