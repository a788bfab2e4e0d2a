#pragma once
#include <string>
#include "game/runtime/boot/BootStepBase.h"

class CloudSlotControllerVar;
class ContinueGameBehaviour;

/// The boot step for a platform's own cloud, which this build lacks: it says so and picks the slot without a back end.
class WaitCloudKitLogin : public BootStepBase {
public:
    int Order() const override { return _order; }
    Task<> RunAsync(Ref<BootRunner> runner) override;

protected:
    void Wake() override;

private:
    int _order = 0;
    Ref<CloudSlotControllerVar> _slotControllerVar;
    Ref<ContinueGameBehaviour> _continueGameBehaviour;
    std::string _containerIdentifier, _localAddress, _userId;  // settings of that cloud; not read

    static void Describe(TypeBuilder<WaitCloudKitLogin>& type);
    friend TypeAccess;
};
