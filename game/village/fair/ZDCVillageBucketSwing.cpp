#include "game/village/fair/ZDCVillageBucketSwing.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Body.h"
#include "engine/scene/SceneObject.h"
#include "game/kit/Taps.h"

void ZDCVillageBucketSwing::Start() {
    if (Fill(rgbd)) Kit::OnTap(this, &ZDCVillageBucketSwing::HandlePointerDown);
}

void ZDCVillageBucketSwing::HandlePointerDown(Object*, Vec2) {
    lock = Kit::TapLock(Owner());
    rgbd->SetAngularVelocity(Chance().Below(0, 2) == 1 ? force : -force);
    CallLater(&ZDCVillageBucketSwing::EnableBc2d, 1.5f);
}

void ZDCVillageBucketSwing::EnableBc2d() { lock = {}; }

void ZDCVillageBucketSwing::Describe(TypeBuilder<ZDCVillageBucketSwing>& type) {
    type.Name("Game", "Zandrel.Custom.Village.ZDCVillageBucketSwing");
    type.Base<ZDBehaviour>();
    type.Field("force", &ZDCVillageBucketSwing::force);
    type.Method("EnableBc2d", &ZDCVillageBucketSwing::EnableBc2d);
}
template struct Registered<ZDCVillageBucketSwing>;
