#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Keeps a gondola of the big wheel, and the doll in it, upright while the wheel turns.
class ZDCVillageChairsLookAt : public Component {
public:
    void StartLookAt();
    void StopLookAt();

protected:
    void Start() override;

private:
    void SetDepthByHeight();
    Routine ChairLookAt();

    static void Describe(TypeBuilder<ZDCVillageChairsLookAt>& type);
    friend TypeAccess;
};
