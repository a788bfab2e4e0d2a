#pragma once
#include <string>
#include "game/core/objects/ZDBehaviour.h"

/// Holds the slices in the sockets below it for 5 seconds and then plays its animation, which must call `ChangeStates`
/// when they are done. Each new slice begins the wait anew.
class ZDEToaster : public ZDBehaviour {
public:
    Ref<AudioClip> toasterOn;
    std::string animName;
    Delegate OnStarted;  // the wait begins

    void StartAnimation();
    void CancelAnimation();  // not while a slice waits inside: it would stay locked
    void PlayAnimation();
    void ChangeStates();
    void PlayOffSound() {}  // animations may call it

private:
    static void Describe(TypeBuilder<ZDEToaster>& type);
    friend TypeAccess;
};
