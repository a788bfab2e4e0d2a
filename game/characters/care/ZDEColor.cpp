#include "game/characters/care/ZDEColor.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/face/ZDEEmotions.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/kit/Colors.h"
#include "game/kit/Sounds.h"

void ZDEColor::OnOverHoverHold(Object*, ZDHovering* hover) {
    if (lingering.IsEnough(*Draggable(), *hover)) Paint(hover);
}

void ZDEColor::Paint(ZDHovering* hover) {
    Ref<ZDECharacterController> doll = hover->Owner().Above<ZDECharacterController>();
    if (!doll || hover->hoverTag != socket.hoverTag) return;
    Draggable()->NoteUse();  // also in a colour that is there already
    auto differs = [this](const SpriteRenderer* part) { return part && !Kit::IsSameColor(part->color, color); };

    if (component == Component::Lipstick) {
        Ref<ZDEEmotions> emotions = doll->Owner().Below<ZDEEmotions>();
        if (!emotions || !differs(emotions->exterior)) return;
        doll->visualData.isLipsColorChanged = true;
        emotions->exterior->color = color;
    } else {
        if (component != Component::Hair || !differs(doll->visualData.hairRenderer)) return;
        doll->visualData.isHairColorChanged = true;
        doll->DyeHair(color);
    }
    Kit::PlaySound(sound);
}

void Describe(TypeBuilder<ZDEColor::Component>& type) {
    using enum ZDEColor::Component;
    type.Name("Game", "Zandrel.Extensions.ZDEColor+Component");
    type.Choice("Lipstick", Lipstick);
    type.Choice("Hair", Hair);
}
template struct Registered<ZDEColor::Component>;

void ZDEColor::Describe(TypeBuilder<ZDEColor>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEColor");
    type.Base<ZDInteractive>();
    type.Field("component", &ZDEColor::component);
    type.Field("HitPoint", &ZDEColor::HitPoint);
    type.Field("color", &ZDEColor::color);
    type.Field("socket", &ZDEColor::socket);
    type.Field("sound", &ZDEColor::sound);
}
template struct Registered<ZDEColor>;
