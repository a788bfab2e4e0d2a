#include "game/village/rides/ZDCVillageChairsLookAt.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/kit/Objects.h"

void ZDCVillageChairsLookAt::Start() { SetDepthByHeight(); }

// Among gondolas of one draw order the lower is in front, so that no gondola covers the face of the rider below it.
void ZDCVillageChairsLookAt::SetDepthByHeight() {
    Vec3 at = Place().Position();
    Place().SetPosition({at.x, at.y, Place().WorldPosition().y * 0.01f});
}

void ZDCVillageChairsLookAt::StartLookAt() {
    StopLookAt();
    StartRoutine(ChairLookAt());
}

void ZDCVillageChairsLookAt::StopLookAt() { StopRoutines(); }

Routine ZDCVillageChairsLookAt::ChairLookAt() {
    for (;;) {
        Place().SetWorldAngles({});
        SetDepthByHeight();
        Kit::EachBelow<ZDECharacterController>(&Owner(), Inactive::Skip,
                                               [](ZDECharacterController& doll) { doll.Place().SetAngles({}); });
        co_await NextFrame();
    }
}

void ZDCVillageChairsLookAt::Describe(TypeBuilder<ZDCVillageChairsLookAt>& type) {
    type.Name("Game", "Zandrel.Custom.Village.ZDCVillageChairsLookAt");
    type.Base<Component>();
    type.Method("StopLookAt", &ZDCVillageChairsLookAt::StopLookAt);
}
template struct Registered<ZDCVillageChairsLookAt>;
