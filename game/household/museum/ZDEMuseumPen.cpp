#include "game/household/museum/ZDEMuseumPen.h"
#include "engine/audio/AudioClip.h"
#include "engine/content/ContentName.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/kit/Holders.h"
#include "game/kit/Work.h"

static const ContentName<ZDEMuseumPen> StandingBook("BookMuseumStanding");

void ZDEMuseumPen::Start() {
    if (!scriblingSound) Log::Info("Ac is null, please contact me.", this);
}

bool ZDEMuseumPen::IsOverBook() {
    constexpr float Word = 1;  // seconds
    auto isBook = [](const SceneObject& object) {
        return object.name == StandingBook && object.Get<ZDClickableObject>();
    };
    return Kit::FindWork(*Draggable(), WorldPosition(), LayerMask::Of(PhysicsLayer::L_INTERACTIVE), isBook, Word);
}

void ZDEMuseumPen::OnPointerHold(Object*, Vec2) {
    const bool writes = IsOverBook();
    if (writes == soundIsPlaying) return;
    soundIsPlaying = writes;
    if (writes) ac.Loop(*this, scriblingSound);
    else ac.Stop();
    Place().SetAngles({0, 0, writes ? 90.f : 0});
}

void ZDEMuseumPen::OnPointerUp(Object*, Vec2) {
    FallSilent();
    if (!Kit::SocketOf(*this)) Place().SetAngles({});
}

void ZDEMuseumPen::FallSilent() {
    soundIsPlaying = false;
    ac.Stop();
}

void ZDEMuseumPen::Describe(TypeBuilder<ZDEMuseumPen>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEMuseumPen");
    type.Base<ZDInteractive>();
    type.Field("scriblingSound", &ZDEMuseumPen::scriblingSound);
    type.Field("soundIsPlaying", &ZDEMuseumPen::soundIsPlaying);
}
template struct Registered<ZDEMuseumPen>;
