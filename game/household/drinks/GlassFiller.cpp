#include "game/household/drinks/GlassFiller.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/household/drinks/ZDELiquidItem.h"
#include "game/kit/Effects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void GlassFiller::Start() {
    if (Fill(socket)) StartRoutine(YFill());
}

bool GlassFiller::Runs() const {
    if (!tap.IsAssigned()) return tap.ObjectID == 0;
    return Kit::IsEffectPlaying(tap.Target()->Below<ZDEInstantiateParticleSystem>());
}

Routine GlassFiller::YFill() {
    for (;; co_await Seconds(0.1f)) {
        if (socket->Count() == 0 || !Runs()) continue;
        Ref<ZDELiquidItem> glass = socket->DraggablesList().front()->Owner().Get<ZDELiquidItem>();
        if (glass && !glass->IsFilled()) glass->Fill(0.05f, color);
    }
}

void GlassFiller::Describe(TypeBuilder<GlassFiller>& type) {
    type.Name("Game", "GlassFiller");
    type.Base<ZDBehaviour>();
    type.Field("tap", &GlassFiller::tap);
    type.Field("color", &GlassFiller::color);
}
template struct Registered<GlassFiller>;
