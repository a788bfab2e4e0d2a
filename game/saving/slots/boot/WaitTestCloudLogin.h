#pragma once
#include <string>
#include "game/runtime/boot/BootStepBase.h"

class CloudSlotControllerVar;
class ContinueGameBehaviour;
class FamilyQuestion;
struct IParentalControl;

/// The boot step that asks for the family's name, connects to a slot server and picks the slot. Its object is the login
/// form. Without a server's address it shows nothing, and the slots stay on the device.
///
/// A name that this device has used goes on at once. Any other is a grown-up's: a gate comes first, then the question
/// who would go there and who would come.
class WaitTestCloudLogin : public BootStepBase {
public:
    int Order() const override { return _order; }
    Task<> RunAsync(Ref<BootRunner> runner) override;
    void Leave();  // as the cross, while there is one; for the back key

private:
    int _order = 0;
    Ref<InputField> _input;
    Ref<Button> _ready;
    Ref<Button>
        _leave;  // plays without the cloud; only where no name was ever used, or nobody could play before a login
    Ref<Button> _passed;  // nobody sees it: pressed by whoever has passed the gate
    Ref<IParentalControl> _gate;
    Ref<FamilyQuestion> _question;
    Ref<CloudSlotControllerVar> _slotControllerVar;
    std::string _localIp;   // scheme, host and port; PLAYHOUSE_SLOT_SERVER in the environment replaces it
    std::string _password;  // PLAYHOUSE_SLOT_PASSWORD replaces it
    Ref<ContinueGameBehaviour> _continueGameBehaviour;

    Task<bool> LogInAsync(std::string address);  // false: the game plays without the cloud
    void Connect(const std::string& address, const std::string& family);
    void KeepLetters(std::string typed);  // at once, so that one sees the name that counts

    static void Describe(TypeBuilder<WaitTestCloudLogin>& type);
    friend TypeAccess;
};
