#pragma once
#include <string>
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

class ZDEClickObjectAnimation;

/// Sends events to state machines when its object's click animation has reached its end: a door has opened.
class ZDCOnOpenClickObjAnimSendFSMEvent : public ZDBehaviour {
public:
    struct FSMWithEvent {
        Ref<StateMachine> scFsm;
        std::string eventName;

        static void Describe(TypeBuilder<FSMWithEvent>& type);
    };
    std::vector<FSMWithEvent> FSMWithEvents;

    void CloseDoor();  // for a door of two frames; nothing while it is shut

protected:
    void Start() override;

private:
    Ref<ZDEClickObjectAnimation> ca;

    void HandleEndReached(Object* sender);

    static void Describe(TypeBuilder<ZDCOnOpenClickObjAnimSendFSMEvent>& type);
    friend TypeAccess;
};
