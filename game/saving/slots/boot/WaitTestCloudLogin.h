#pragma once
#include <string>
#include "game/runtime/boot/BootStepBase.h"

class CloudSlotControllerVar;
class ContinueGameBehaviour;

/// The boot step that asks for a user name, connects to a slot server and picks the slot. Its object is the login
/// form. Without a server's address it shows nothing, and the slots stay on the device.
class WaitTestCloudLogin : public BootStepBase {
public:
    int Order() const override { return _order; }
    Task<> RunAsync(Ref<BootRunner> runner) override;

private:
    int _order = 0;
    Ref<InputField> _input;
    Ref<Button> _ready;
    Ref<CloudSlotControllerVar> _slotControllerVar;
    std::string _localIp;   // scheme, host and port; PLAYHOUSE_SLOT_SERVER in the environment replaces it
    std::string _password;  // PLAYHOUSE_SLOT_PASSWORD replaces it
    Ref<ContinueGameBehaviour> _continueGameBehaviour;

    Task<std::string> AskForUserName();
    void DropSpaces(std::string typed);  // at once, so that one sees the name that counts

    static void Describe(TypeBuilder<WaitTestCloudLogin>& type);
    friend TypeAccess;
};
