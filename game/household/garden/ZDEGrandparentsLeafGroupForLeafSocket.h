#pragma once
#include "game/core/identifiers/RComponent.h"
#include "game/core/objects/ZDBehaviour.h"

class ZDCGrandparentsLeavesForLeafblower;

/// Links a socket to scattered leaves, for the state machine that blows them away while a blower is held over it.
class ZDEGrandparentsLeafGroupForLeafSocket : public ZDBehaviour {
public:
    RComponent leafGroup;  // on the object of the leaves
    bool canBeBlown = true;

    void BlowingLeaf();
    void HandleRefresh(Object* sender);

protected:
    void Start() override;

private:
    Ref<ZDCGrandparentsLeavesForLeafblower> leavesBlowing;

    static void Describe(TypeBuilder<ZDEGrandparentsLeafGroupForLeafSocket>& type);
    friend TypeAccess;
};
