#pragma once
#include <string>
#include "game/core/identifiers/RSceneObject.h"
#include "game/core/objects/ZDInteractive.h"

/// A press sends an event to the state machine of another object.
class ZDCOnClickSendFSMEvent : public ZDInteractive {
public:
    RSceneObject FSMRsceneObject;
    std::string eventName;

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    static void Describe(TypeBuilder<ZDCOnClickSendFSMEvent>& type);
    friend TypeAccess;
};
