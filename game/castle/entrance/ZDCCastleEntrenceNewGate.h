#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class ZDCCastleEntrenceFrontGate;
class ZDCEntranceMetalGate;

/// Shows the way into the castle while both gates are open. It pops up anew whenever one of them ends a journey.
class ZDCCastleEntrenceNewGate : public Component {
public:
    Ref<ZDCCastleEntrenceFrontGate> woodGateOpen;
    Ref<ZDCEntranceMetalGate> metalGateOpen;
    Ref<SceneObject> goToEntrence;
    bool isRewarded = false;  // until both are shut again: one wheel to and fro is no new deed

protected:
    void Start() override;

private:
    void Gate1and2oppened();

    static void Describe(TypeBuilder<ZDCCastleEntrenceNewGate>& type);
    friend TypeAccess;
};
