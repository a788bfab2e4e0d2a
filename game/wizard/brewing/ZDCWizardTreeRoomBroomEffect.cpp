#include "game/wizard/brewing/ZDCWizardTreeRoomBroomEffect.h"
#include <algorithm>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDDraggableObject.h"

void ZDCWizardTreeRoomBroomEffect::Start() {
    clickable = Owner().Get<ZDClickableObject>();
    clickable->OnPointerDown.Add(this, &ZDCWizardTreeRoomBroomEffect::HandlePointerDown);
    clickable->OnPointerHold.Add(this, &ZDCWizardTreeRoomBroomEffect::HandlePointerHold);
    clickable->OnPointerUp.Add(this, &ZDCWizardTreeRoomBroomEffect::HandlePointerUp);
    ac.Loop(*this, broomLoopSound, 0);
}

void ZDCWizardTreeRoomBroomEffect::HandlePointerDown(Object*, Vec2 position) {
    finger = position;
    grip = Place().WorldPosition() - position;
    if (Owner().Below<ZDDraggableObject>()) ac.SetVolume(1);
}

void ZDCWizardTreeRoomBroomEffect::HandlePointerHold(Object*, Vec2 position) {
    // Only a finger that moves turns it: else every pause on a flight to the right would flip it round.
    if (finger.x != position.x) Place().SetScale({position.x > finger.x ? 1.f : -1.f, 1, 1});
    finger = position;
    const Vec2 target = position + grip;
    float x = std::max(left->WorldPosition().x, std::min(target.x, right->WorldPosition().x));
    float y = std::max(bot->WorldPosition().y, std::min(target.y, top->WorldPosition().y));
    Place().SetWorldPosition({x, y, 0});
}

void ZDCWizardTreeRoomBroomEffect::HandlePointerUp(Object*, Vec2) { ac.SetVolume(0); }

void ZDCWizardTreeRoomBroomEffect::Describe(TypeBuilder<ZDCWizardTreeRoomBroomEffect>& type) {
    using Self = ZDCWizardTreeRoomBroomEffect;
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardTreeRoomBroomEffect");
    type.Base<Component>();
    type.Field("left", &Self::left);
    type.Field("right", &Self::right);
    type.Field("bot", &Self::bot);
    type.Field("top", &Self::top);
    type.Field("broomLoopSound", &Self::broomLoopSound);
    type.Field("socket", &Self::socket);
}
template struct Registered<ZDCWizardTreeRoomBroomEffect>;
