#include "game/castle/dungeon/ZDCStairsRoomBats.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/SceneObject.h"
#include "game/kit/Objects.h"

void ZDCStairsRoomBats::Start() {
    restingBats.CountChanged.Add(this, &ZDCStairsRoomBats::TakeTouches);
    TakeTouches(&restingBats, restingBats.RefCount());
}

void ZDCStairsRoomBats::TakeTouches(RefCounter*, uint32_t count) { Kit::Enable(Owner().Get<BoxCollider>(), count > 0); }

void ZDCStairsRoomBats::bats1() { ac.Loop(*this, flyingBatsSound); }

void ZDCStairsRoomBats::Describe(TypeBuilder<ZDCStairsRoomBats>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCStairsRoomBats");
    type.Base<Component>();
    type.Field("flyingBatsSound", &ZDCStairsRoomBats::flyingBatsSound);
    type.Method("bats1", &ZDCStairsRoomBats::bats1);
}
template struct Registered<ZDCStairsRoomBats>;
