#include "game/household/laundry/Suds.h"
#include <algorithm>
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/household/laundry/Laundry.h"
#include "game/kit/Objects.h"

void Suds::Update() {
    if (!drum) return;
    float share = Clock::FrameTime / std::max(seconds, Clock::FrameTime);
    Kit::EachBelow<Laundry>(&drum->Owner(), Inactive::Skip, [&](Laundry& cloth) {
        cloth.Rinse(share);
        cloth.SetLocalRotation(cloth.LocalRotation() + spin * Clock::FrameTime);
    });
}

void Suds::Describe(TypeBuilder<Suds>& type) {
    type.Name("Game", "Suds");
    type.Base<ZDBehaviour>();
    type.Field("drum", &Suds::drum);
    type.Field("seconds", &Suds::seconds);
    type.Field("spin", &Suds::spin);
}
template struct Registered<Suds>;
