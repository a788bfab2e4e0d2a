#pragma once
#include <string>
#include "engine/animation/fwd.h"
#include "engine/core/Object.h"
#include "engine/scene/fwd.h"

namespace engine {

/// Something that a state does. There is one for each use in each machine, described like a component; its
/// fields may be variables of the machine, see `Var`. What it subscribes to in `Enter`, it leaves in `Exit`,
/// which also comes when it has finished. When the machine is destroyed, subscriptions end by themselves.
class StateAction : public Object {
public:
    StateMachine& Machine() const { return *machine; }
    SceneObject& Owner() const;  // the machine's

protected:
    virtual void Wake() {}  // with the machine
    virtual void Enter() {}
    virtual void Frame() { hasFrame = false; }  // from the frame after entering until it finishes
    virtual void LateFrame() { hasLateFrame = false; }
    virtual void Exit() {}

    /// Nothing more to do. When all actions of a state say so, it may be left for the next one.
    void Finish();
    /// To its own machine, which may change its state before this returns.
    void SendEvent(const std::string& event);

    // Log lines under the machine's name.
    void Warn(const std::string& text) const;
    void Fail(const std::string& text) const;

private:
    StateMachine* machine = nullptr;
    bool isEntered = false, isFinished = false;
    bool hasFrame = true, hasLateFrame = true;  // until the machine has found out that they do nothing

    static void Describe(TypeBuilder<StateAction>& type);
    friend TypeAccess;
    friend StateMachine;
};

}
