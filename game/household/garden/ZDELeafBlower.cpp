#include "game/household/garden/ZDELeafBlower.h"
#include <cmath>
#include <string>
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Rect.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/Routine.h"
#include "engine/scene/TaggedRoutines.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraBounds.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sockets/ISensitive.h"
#include "game/kit/Effects.h"
#include "game/kit/FlipBook.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

static const ContentName<ZDELeafBlower> LeafPile("leafpile", NameOf::PartOfObject);

namespace {
int StageOf(const Transform& pile) {  // -1 when it is gone
    int stage = Kit::Count(pile.Children()) - 1;
    while (stage >= 0 && !Kit::At(pile.Children(), stage)->Owner().IsActive()) --stage;
    return stage;
}

void ShowStage(const Transform& pile, int stage) {
    if (stage < 0) Kit::FlipBook(&pile).HideAll();
    else Kit::FlipBook(&pile).Show(stage);
}

std::string RegrowthTag(Ref<Transform> pile) { return "regrow" + std::to_string(pile.Id()); }
}

void ZDELeafBlower::Start() {
    ApplyInHand(false);
    Kit::StopEffect(leafPart);
}

void ZDELeafBlower::ApplyInHand(bool active) {
    Kit::Show(working, active);
    if (active) {
        audioController.Loop(*this, audioClip);
        audioController.SetPitch(1);
        Kit::PlayEffect(airPart);
    } else {
        audioController.Stop();
        Kit::StopEffect(airPart);
    }
}

void ZDELeafBlower::Mirror(Transform& part, bool mirror) {
    Vec3 scale = part.Scale();
    part.SetScale({mirror ? -std::abs(scale.x) : std::abs(scale.x), scale.y, 1});
}

void ZDELeafBlower::FaceMiddle() {
    bool mirrored = ZDCameraBounds::Instance()->Rect().x > WorldPositionX();
    if (mirrored == (Scale().x < 0)) return;
    Mirror(Place(), mirrored);
    for (ZDEInstantiateParticleSystem* effect : {airPart, leafPart})
        if (effect && effect->ParticleSystem()) Mirror(effect->ParticleSystem()->Place(), mirrored);
}

/// At the nozzle, or else right under the blower.
Ref<ISensitive> ZDELeafBlower::FindPile() {
    auto pileAt = [this](Vec2 place, float radius) {
        Ref<ISensitive> region = Draggable()->Physics()->GetSensitiveUnderMe(Draggable(), place, true, radius);
        return region && Kit::NameContains(region->Owner().name, LeafPile) ? region : nullptr;
    };
    Ref<ISensitive> pile = pileAt(targetPoint->Place().WorldPosition(), castRadius);
    return pile ? pile : pileAt(WorldPosition(), 0);
}

void ZDELeafBlower::OnPointerHold(Object*, Vec2) {
    FaceMiddle();
    if (!targetPoint) return;
    Ref<ISensitive> pile = FindPile();
    if (pile && StageOf(pile->Place()) >= 0) Draggable()->NoteWorkBeside(ZDDraggableObject::MostWorkTime);
    Ref<Transform> place = pile ? &pile->Place() : nullptr;
    if (leafpile && leafpile != place) ApplyOver(nullptr);
    if (pile && !leafpile) ApplyOver(pile);
}

// Tagged routines, because a pile must also grow back while the blower is out of play.
void ZDELeafBlower::ApplyOver(ISensitive* pile) {
    audioController.SetPitch(pile ? 1.2f : 1);
    if (pile) {
        Kit::PlayEffect(leafPart);
        leafpile = &pile->Place();
        TaggedRoutines::Stop(*this, RegrowthTag(leafpile));
        TaggedRoutines::Run(*this, "blow", IE_HoldingOver());
        return;
    }
    Kit::StopEffect(leafPart);
    if (Ref<Transform> left = std::exchange(leafpile, nullptr))
        TaggedRoutines::Run(*this, RegrowthTag(left), RegeneratePile(left));
}

Routine ZDELeafBlower::IE_HoldingOver() {
    for (int stage = StageOf(*leafpile); stage >= 0;) {
        co_await Seconds(blowAwayLeafpile);
        if (!leafpile) co_return;
        ShowStage(*leafpile, --stage);
    }
    // Let go at the pile, it finishes that off; then no finger would ever move it away.
    Kit::StopEffect(leafPart);
    while (leafpile && Draggable()->isMoving) co_await NextFrame();
    if (leafpile) ApplyOver(nullptr);
}

Routine ZDELeafBlower::RegeneratePile(Ref<Transform> pile) {
    while (pile && StageOf(*pile) < Kit::Count(pile->Children()) - 1) {
        co_await Seconds(regenerateLeafpile);
        if (pile) ShowStage(*pile, StageOf(*pile) + 1);
    }
}

void ZDELeafBlower::Describe(TypeBuilder<ZDELeafBlower>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDELeafBlower");
    type.Base<ZDInteractive>();
    type.Field("targetPoint", &ZDELeafBlower::targetPoint);
    type.Field("castRadius", &ZDELeafBlower::castRadius);
    type.Field("working", &ZDELeafBlower::working);
    type.Field("audioClip", &ZDELeafBlower::audioClip);
    type.Field("airPart", &ZDELeafBlower::airPart);
    type.Field("leafPart", &ZDELeafBlower::leafPart);
    type.Field("blowAwayLeafpile", &ZDELeafBlower::blowAwayLeafpile);
    type.Field("regenerateLeafpile", &ZDELeafBlower::regenerateLeafpile);
    type.Method("ApplyInHand", &ZDELeafBlower::ApplyInHand);
}
template struct Registered<ZDELeafBlower>;
